#include "play/ContinueEffect.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "base/MathUtils.hpp"
#include "framework/ImageUtil.hpp"
#include "framework/Transform.hpp"
#include "play/AdditionalMovesEffect.hpp"
#include "play/GameLocation.hpp"
#include "play/GameMenu.hpp"
#include "play/MoveProgress.hpp"
#include "rules/Times.hpp"
#include "screens/AppLayers.hpp"
#include "sound/SoundManager.hpp"
#include "ui/PlayOnce.hpp"
#include "ui/Shade.hpp"

using MathUtils::DEGREE;

namespace {

void playStars(Container& layer, Point pos, double scale) {
    Movie& stars = playOnce("particl_star_2", layer, Main::instance().clock()); // they may outlast the level
    stars.setPosition(pos);
    stars.setScale(scale);
    stars.setRotation(MathUtils::getRandomInt(0, 360) * DEGREE);
}

} // namespace

ContinueEffect::ContinueEffect(GameLocation& level, int moves, Owned<AdditionalMovesEffect> picture)
    : _level(level), _movesToCome(moves), _picture(std::move(picture)) {
    if (!_picture) _picture = make<AdditionalMovesEffect>(moves);
}

ContinueEffect::~ContinueEffect() = default;

void ContinueEffect::onMake() {
    const Main& main = Main::instance();
    constexpr double DUSK = 0.6; // the board is still to be seen
    createContent(app().layers().dialog.get());
    _shade = app().layers().dialog->addChild(make<Shade>(), 0); // below the panel that is leaving
    Main::instance().clock().tween(_shade.get(), 0.2).fadeTo(DUSK);
    _level.gameMenu().moveProgress().lift(content().get());

    const Ref<Container>& picture = _picture->content();
    if (picture->parent()) {
        const Matrix shown = picture->matrixTo(content().get());
        const double scale = (shown * Point{1, 0} - shown * Point{0, 0}).length();
        Transform::moveToAnotherParent(picture, *content());
        picture->setScale(scale);
    } else {
        addChild(picture);
        picture->setPosition(main.stageWidth() / 2, main.stageHeight() / 2);
        picture->setScale(0);
    }
    bounce();
}

void ContinueEffect::bounce() {
    Clock& clock = _level.gameClock();
    Container* picture = _picture->content().get();
    const double end = picture->scaleX() > 0 ? picture->scaleX() : 1;
    const auto stretch = [&](double delay, double time, double x, double y, double skewX, double skewY) {
        clock.tween(picture, time)
            .delay(delay)
            .to(Property::scaleX, end + x)
            .to(Property::scaleY, end + y)
            .to(Property::skewX, skewX * DEGREE)
            .to(Property::skewY, skewY * DEGREE);
    };
    stretch(0, 0.1, 0.29, 0.57, 0, -19);
    stretch(0.1, 0.16, 0.3, 0.74, -14, 0.3);
    stretch(0.26, 0.12, 0.22, 0.09, 0, -1.6);
    stretch(0.38, 0.16, 0, 0, 0, 0);
    clock.call(this, 0.54, [this, picture] { playStars(*content(), picture->position(), 1); });

    MoveProgress& counter = _level.gameMenu().moveProgress();
    const Point place = counter.middle();
    clock.tween(picture, 0.4, Ease::inOutSine)
        .delay(0.78)
        .moveTo(place.x, place.y)
        .scaleTo(0.5)
        .onComplete(this, [this, &counter] {
            _picture.reset();
            counter.jump();
        });
}

void ContinueEffect::onMoveAdded() {
    const Point counter = _level.gameMenu().moveProgress().middle();
    playStars(*app().layers().dialog, counter, 0.4);
    dropRing(counter);
    app().snd().playStep("AddMove", ++_movesAdded);
    if (--_movesToCome == 0) _level.gameClock().call(this, Times::CONTINUE_MOVE_GAP * STEP, [this] { fade(); });
}

// One for each move.
void ContinueEffect::dropRing(Point counter) {
    constexpr double ABOVE = 150, TIME = 0.18; // design units; seconds
    Clock& clock = _level.gameClock();
    const auto ring = addChild(ImageUtil::createStaticMovie("icon_ulock_moves_bg", app().uiLib()));
    ring->setPosition(counter - Point{0, adaptSize(ABOVE)});
    ring->setScale(0.34);
    clock.tween(ring.get(), TIME, Ease::in).moveTo(counter.x, counter.y);
    clock.tween(ring.get(), TIME / 2).delay(TIME / 2).scaleTo(0.16).fadeTo(0).onComplete(this, [ring = ring.get()] {
        ring->destroy();
    });
}

void ContinueEffect::fade() {
    Main::instance().clock().tween(_shade.get(), Times::CONTINUE_FADE * STEP).fadeTo(0).onComplete(this, [this] {
        _shade->setVisible(false); // bombs may follow, and the board is to be seen
    });
}

void ContinueEffect::onDestroy() {
    _picture.reset();
    _shade->destroy();
    _level.gameMenu().moveProgress().lift(nullptr);
    View::onDestroy();
}
