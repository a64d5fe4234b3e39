#include "play/Flyers.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "base/MathUtils.hpp"
#include "board/Stock.hpp"
#include "board/TileFactory.hpp"
#include "framework/DeviceAdapt.hpp"
#include "kinora/StaticMovie.hpp"
#include "rules/TileKind.hpp"
#include "rules/Times.hpp"

using MathUtils::getRandomInt;

namespace {

constexpr int ROCKET_STEPS = inSteps(2);
constexpr double GOAL_SCALE = 114. / 152; // of a cell's picture in the goals panel

} // namespace

void Flyers::onMake() {
    _flyers.reserve(64); // no blast sends more
    Main::instance().clock().add(this);
}

void Flyers::onDestroy() {
    landedEvent.destroy();
    burstEvent.destroy();
    _flyers.clear();
}

Ref<DisplayObject> Flyers::createPicture(int kind) {
    if (kind == RABBIT_HAT) {
        const auto hat = app().gameLib().createStaticMovie("rabbit_hat");
        hat->setScale(_stock.scale());
        return hat;
    }
    if (kind == SNOWMAN_PLACE) {
        const auto butterfly = _stock.movie("buuterfly_fly");
        Main::instance().clock().add(butterfly.get());
        return butterfly;
    }
    const auto image = _stock.image(TileFactory::getTileStrByNum(kind, _stock.mode()));
    if (isSock(kind)) {
        image->setWidth(adaptSize(kind == SOCK_SMALL ? 116 : 218) * _stock.scale());
        image->setHeight(adaptSize(kind == SOCK_SMALL ? 154 : 290) * _stock.scale());
    }
    return image;
}

void Flyers::flyToGoal(const Flight& flight, Point from, Point to, const Ref<Container>& gift, bool isCovering) {
    if (flight.colorNum == SOCK_MIDDLE) from = from + Point{0.5, 0.5} * _blockSize;
    if (flight.colorNum == SOCK_BIG) from = from + Point{0.5, 1} * _blockSize;
    const Ref<DisplayObject> view = gift ? Ref<DisplayObject>(gift) : createPicture(flight.colorNum);
    view->setTouchable(false);
    const double size = std::max(view->width(), view->height());
    const bool isLarge = gift || isSock(flight.colorNum);
    const double scale = view->scaleX();
    const double end = isLarge ? scale * adaptSize(114) / size : GOAL_SCALE * scale / _stock.scale();
    _layer.addChild(view.get());
    view->setPosition(from);
    view->setVisible(!isCovering);
    _flyers.push_back({.view = view,
                       .path = FlightPath::bent(from, to),
                       .kind = flight.colorNum,
                       .steps = flight.steps,
                       .growsTo = end / scale,
                       .delay = flight.delay});
}

void Flyers::flyRocket(int kind, Point from) {
    static constexpr Cell WAYS[] = {{0, 1}, {1, 0}, {0, -1}, {-1, 0}};
    const Cell way = WAYS[kind - FIRECRACKER_RIGHT];
    const double b = _blockSize;
    const Point middle{std::round(Main::instance().stageWidth() / 2), std::round(Main::instance().stageHeight() / 2)};
    const auto near = [&](double centre, double from, double to) {
        return double(getRandomInt(int(centre + from * b), int(centre + to * b)));
    };
    // Up or down at one side, then across, and to a place around the middle.
    const int side = getRandomInt(0, 1) ? 1 : -1;
    const auto beside = [&](int side) { return side > 0 ? near(middle.x, 1, 4) : near(middle.x, -4, -1); };
    const double reach = adaptSize(600);
    const Point burst{double(getRandomInt(int(middle.x - reach), int(middle.x + reach))),
                      double(getRandomInt(int(middle.y - reach), int(middle.y + reach)))};
    const Ref<Movie> rocket = _stock.movie("Candy_rocket_right_3");
    Main::instance().clock().add(rocket.get());
    _layer.addChild(rocket);
    rocket->setPosition(from);
    rocket->setRotation(std::atan2(way.i, way.j));
    const FlightPath path{from,
                          from + Point{double(way.j), double(way.i)} * (2 * b),
                          {beside(side), beside(side)},
                          {beside(side), beside(-side)},
                          burst};
    _flyers.push_back(
        {.view = rocket, .path = path, .kind = kind, .steps = ROCKET_STEPS, .growsTo = 1.2, .isRocket = true});
}

void Flyers::advanceTime(double) {
    for (Flyer& flyer : _flyers) {
        if (flyer.delay > 0) {
            --flyer.delay;
            continue;
        }
        DisplayObject& view = *flyer.view;
        view.setVisible(true);
        const double t = double(++flyer.step) / flyer.steps;
        const Point pos = flyer.path.at(std::min(t, 1.0)), way = pos - view.position();
        if (flyer.isRocket && way.length() > 0) view.setRotation(std::atan2(way.y, way.x));
        const double size = 1 + (flyer.growsTo - 1) * (flyer.isRocket ? std::min(1.0, 4 * t) : t);
        view.setScaleX(view.scaleX() * size / flyer.grown);
        view.setScaleY(view.scaleY() * size / flyer.grown);
        flyer.grown = size;
        view.setPosition(pos);
    }
    for (size_t i = 0; i < _flyers.size() && !isDestroyed();) {
        if (_flyers[i].step < _flyers[i].steps) {
            ++i;
            continue;
        }
        Flyer landed = std::move(_flyers[i]);
        _flyers.erase(_flyers.begin() + i);
        end(landed);
    }
}

void Flyers::end(Flyer& flyer) {
    const Point pos = flyer.view->position();
    if (auto* image = dynamic_cast<Image*>(flyer.view.get()))
        _stock.putBack(Ref<Image>(image));
    else if (auto* movie = dynamic_cast<Movie*>(flyer.view.get()))
        _stock.putBack(Ref<Movie>(movie));
    else
        flyer.view->destroy();
    if (flyer.isRocket)
        burstEvent.dispatch(pos);
    else
        landedEvent.dispatch(flyer.kind);
}
