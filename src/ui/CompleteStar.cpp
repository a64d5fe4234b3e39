#include "ui/CompleteStar.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "base/MathUtils.hpp"
#include "framework/ImageUtil.hpp"
#include "sound/SoundManager.hpp"
#include "ui/PlayOnce.hpp"

CompleteStar::CompleteStar(int num, Point pos, double scale, double rotation, double delay, bool isAchieved,
                           bool animated)
    : _num(num) {
    setPosition(pos * DeviceAdapt::multiply());
    setRotation(rotation * MathUtils::DEGREE);
    addStar("dialog_star_off", scale);
    if (!isAchieved) return;
    _lit = addStar("star_e", scale);
    if (!animated) return;
    _lit->setVisible(false);
    Main::instance().clock().call(this, delay, [this] { light(); });
}

Ref<Container> CompleteStar::addStar(const char* halfName, double scale) {
    const auto star = addChild(make<Container>());
    star->addChild(ImageUtil::createNewImage(app().uiAtlas(), halfName));
    star->addChild(ImageUtil::createNewImage(app().uiAtlas(), halfName, 292, 0, -1));
    star->alignPivot();
    star->setScale(scale);
    return star;
}

void CompleteStar::light() {
    constexpr const char* SOUNDS[] = {"Star1S", "Star2S", "Star3S"};
    Clock& clock = Main::instance().clock();
    _lit->setVisible(true);
    app().snd().playSound(SOUNDS[_num]);

    const auto flash = addChild(ImageUtil::createNewImage(app().uiAtlas(), "start_part"));
    flash->alignPivot();
    const auto sized = [&](double times) { return _lit->width() * times / flash->texture()->width; };
    const double small = sized(1.06), large = sized(1.89), largest = sized(2.05);
    const double full = _lit->scaleX();
    _lit->setScale(full / 2);
    clock.tween(_lit.get(), 0.35, Ease::outBack).scaleTo(full);

    flash->setScale(small);
    clock.tween(flash.get(), 0.1).scaleTo(large);
    clock.tween(flash.get(), 7.0 / 30).delay(0.1).scaleTo(largest).fadeTo(0);

    playOnce("particl_star_2", *this, clock).setX(adaptSize(30));
}
