#include "play/StarProgress.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "framework/ImageUtil.hpp"
#include "kinora/Movie.hpp"
#include "rules/Goals.hpp"
#include "sound/SoundManager.hpp"
#include "ui/PlayOnce.hpp"

namespace {

// Design units
constexpr double LENGTH = 1112;
constexpr double X = 8, Y = 6;

} // namespace

void StarProgress::onMake() {
    createContent(&_parent);
    content()->setName("starProgress");
    content()->setTouchable(false);
    const auto bar = [&](const char* name, double width) {
        const auto image = addChild(ImageUtil::createNewImage(app().commonAtlas(), name, int(X), int(Y)));
        image->setWidth(adaptSize(width));
        return image;
    };
    bar("pr1_el4", LENGTH + 4);
    _fill = bar("pr1_el5", LENGTH);
    _fill->setScaleX(0);
    addChild(ImageUtil::createStaticMovie("star_top_back", app().gameLib()));
    const auto& counts = _goals.countsForStars;
    for (size_t i = 0; i < counts.size(); ++i) {
        // Without anything to collect they stand evenly.
        const double part = counts.back() > 0 ? double(counts[i]) / counts.back() : (i + 1.) / counts.size();
        _stars.push_back(
            addChild(ImageUtil::createNewImage(app().commonAtlas(), "star_1", int(X + LENGTH * part), 20)));
        _stars.back()->alignPivot();
    }
    update();
}

void StarProgress::update() {
    Clock& clock = Main::instance().clock();
    clock.removeTweens(_fill.get());
    const double full = adaptSize(LENGTH) / _fill->texture()->width;
    clock.tween(_fill.get(), 0.5, Ease::out).to(Property::scaleX, full * _goals.progressMultiplier());
    while (_litCount < _goals.starCount) light(_litCount++);
}

void StarProgress::light(int star) {
    _stars[star]->setTexture(app().commonAtlas()->texture("star_2"));
    app().snd().playSound("StarInLevelS");
    const auto flash = addChild(make<Image>(_stars[star]->texture()));
    flash->alignPivot();
    flash->setPosition(_stars[star]->position());
    Image* image = flash.get();
    movieClock().tween(image, 0.4).scaleTo(3).fadeTo(0).onComplete(image, [image] { image->destroy(); });

    constexpr double POP = 2.2, SPARKS = 0.6;
    _stars[star]->setScale(POP);
    movieClock().tween(_stars[star].get(), 0.5, Ease::outBounce).scaleTo(1);
    Movie& sparks = playOnce("particl_star_2", *content(), movieClock());
    sparks.setPosition(_stars[star]->position());
    sparks.setScale(SPARKS);
}
