#include "ui/OpeningBonus.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "framework/ImageUtil.hpp"
#include "framework/TextUtil.hpp"

namespace {

// The plate behind a count, as wide as needed.
Ref<Container> createCounterBack(double width) {
    constexpr double MIN_WIDTH = 66, PART_WIDTH = 64; // design units
    constexpr std::uint32_t COLOR = 0xff4800;
    const auto back = make<Container>();
    if (width < adaptSize(MIN_WIDTH)) {
        back->addChild(ImageUtil::createStaticMovie("counter_boost2_white", app().uiLib()));
        return back;
    }
    const auto left = back->addChild(ImageUtil::createStaticMovie("counter_boost2_el1", app().uiLib()));
    const auto middle = back->addChild(make<Image>(app().uiAtlas()->texture("boosr_shop_count_el2")));
    middle->setX(left->width());
    middle->setWidth(width - adaptSize(PART_WIDTH));
    middle->setHeight(adaptSize(64));
    middle->setColor(COLOR);
    const auto right = back->addChild(ImageUtil::createStaticMovie("counter_boost2_el1", app().uiLib()));
    right->setScaleX(-1);
    right->setX(width);
    return back;
}

} // namespace

void OpeningBonus::onMake() {
    createContent();
    createBonusBack();
    _bonusSprite = addChild(make<Container>());
    _icon = _bonusSprite->addChild(createBonusIcon());
    createTextCounter();

    Clock& clock = Main::instance().clock();
    _bonusSprite->setAlpha(0);
    clock.tween(_bonusSprite.get(), 0.15).fadeTo(1);
    _icon->setScale(0.2);
    _icon->setAlpha(0);
    clock.tween(_icon.get(), 0.15).delay(0.2).scaleTo(1.25).fadeTo(1);
    clock.tween(_icon.get(), 0.15).delay(0.24).scaleTo(1);
    addDelayedCall(0.6, [this] { openedEvent.dispatch(); });
}

void OpeningBonus::createBonusBack() {
    const auto burst = addChild(ImageUtil::createOnePlayMovie("prise_animation1", app().uiLib()));
    Main::instance().clock().add(burst.get());
    _burst = burst;
}

Ref<DisplayObject> OpeningBonus::createBonusIcon() {
    return ImageUtil::createStaticMovie(_bonusStr, app().uiLib());
}

void OpeningBonus::createTextCounter() {
    const auto text = TextUtil::createTxt(getCountString(), {76, -60}, {.size = 54, .vertical = "center"});
    const auto back = _bonusSprite->addChild(createCounterBack(text->width() + adaptSize(32)));
    back->alignPivot();
    back->setPosition(text->position());
    _bonusSprite->addChild(text);
}

void OpeningBonus::startRemove() {
    constexpr double TIME = 1.0 / 3;
    Clock& clock = Main::instance().clock();
    clock.tween(_bonusSprite.get(), TIME).scaleTo(0).fadeTo(0).onComplete(this, [this] { removeEvent.dispatch(); });
    if (_burst) clock.tween(_burst.get(), TIME).scaleTo(0).fadeTo(0);
}
