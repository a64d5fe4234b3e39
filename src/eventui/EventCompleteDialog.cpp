#include "eventui/EventCompleteDialog.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "base/MathUtils.hpp"
#include "framework/DeviceInfo.hpp"
#include "framework/ImageUtil.hpp"
#include "screens/BackKey.hpp"
#include "screens/Ways.hpp"
#include "sound/SoundManager.hpp"
#include "ui/Pulse.hpp"

namespace {

// Design units, from the middle of the screen
constexpr double KEY_Y = -300, BANNER_Y = -664, RABBIT_Y = 1010;
constexpr double RABBIT_ABOVE_EDGE = 430, TAP_ABOVE_EDGE = 345; // at least; the level's boosters are below
constexpr double APPEAR = 0.3;                                  // seconds

double phoneScale() {
    return DeviceInfo::isPhone() ? Dialog::IPHONE_SCALE : 1;
}

} // namespace

void EventCompleteDialog::onMake() {
    BaseChestEventDialog::onMake();
    createBlackBack(DARK);
    const auto goOn = Action<>::of<&EventCompleteDialog::onTapped>(this);
    createTouchButtonFullScreen(goOn);
    app().get<BackKey>().addBackButtonCurrentAction(goOn);
    createPanel();
    const Main& main = Main::instance();
    _panel->setPosition(main.stageWidth() / 2, (main.stageHeight() - bannerHeight()) / 2);
    createKey();
    createBanner();
    createRabbit();
    createTapToContinue();
    _keysCounter = make<KeysCounter>(1);
    app().snd().playSound("Complete_event_levelS");
    addDelayedCall(2 * APPEAR, [this] { onDialogShowEnd(); });
}

void EventCompleteDialog::createKey() {
    constexpr double DELAY = 0.5;
    _key = addPart(make<Container>(), {0, KEY_Y});
    for (const char* name : {"effect_key", "Key_animation2"})
        clock().add(_key->addChild(ImageUtil::createLoopPlayMovie(name, app().uiLib())).get());
    _key->setScale(0);
    clock().tween(_key.get(), APPEAR, Ease::outBack).delay(DELAY).scaleTo(phoneScale());
}

void EventCompleteDialog::createBanner() {
    constexpr double DELAY = 0.3, RISE = 0.2, MARGIN_X = 300, MARGIN_Y = 20;
    const auto banner = addPart(make<Container>(), {0, BANNER_Y});
    const auto text = TextUtil::createTextWithShadow(
        getText("congrats_eventlevel_win"), {},
        {.size = DeviceInfo::isPhone() ? 120.0 : 100.0, .color = 0xffff00, .maxWidth = 1300, .vertical = "center"});
    const auto band = banner->addChild(ImageUtil::createStaticMovie("green_el1", app().uiLib()));
    band->setWidth(text->width() + adaptSize(2 * MARGIN_X));
    band->setHeight(text->height() + adaptSize(2 * MARGIN_Y));
    band->alignPivot();
    banner->addChild(text);
    banner->setScale(0);
    clock().tween(banner.get(), RISE).delay(DELAY).scaleTo(1.12).onComplete(this, [this, banner] {
        clock().tween(banner.get(), APPEAR).scaleTo(1).onComplete(this, [this, banner] { tweenLive(banner, true); });
    });
}

void EventCompleteDialog::createRabbit() {
    constexpr double DELAY = 0.5, RISE = 1300, ON_TABLETS = 0.7;
    const double edge = Main::instance().stageHeight() - bannerHeight() - _panel->y();
    const auto rabbit = addPart(ImageUtil::createLoopPlayMovie("rabbit_for_complete", app().uiLib()), {});
    if (!DeviceInfo::isPhone()) rabbit->setScale(ON_TABLETS); // the key stays in view
    const double y = std::min(adaptSize(RABBIT_Y), edge - adaptSize(RABBIT_ABOVE_EDGE));
    rabbit->setY(y + adaptSize(RISE));
    clock().add(rabbit.get());
    clock().tween(rabbit.get(), APPEAR, Ease::outBack).delay(DELAY).to(Property::y, y);
    app().snd().playSound("FlorimCompleteS");
}

void EventCompleteDialog::createTapToContinue() {
    constexpr double BRIGHTEST = 0.7;
    const double edge = Main::instance().stageHeight() - bannerHeight() - _panel->y();
    const auto text = addPart(TextUtil::createTextWithShadow(getText("tap_to_continue"), {},
                                                             {.size = 70, .vertical = "center"}, {.alpha = 0.6}),
                              {});
    text->setY(edge - adaptSize(TAP_ABOVE_EDGE));
    pulse(*text, 0, BRIGHTEST);
}

void EventCompleteDialog::onTapped() {
    constexpr double UNTIL_FLIGHT = 0.15, UNTIL_MAP = 1.2;
    if (std::exchange(_isTapped, true)) return;
    clock().removeTweens(_key.get());
    clock().tween(_key.get(), APPEAR).fadeTo(0);
    addDelayedCall(UNTIL_FLIGHT, [this] { fly(); });
    addDelayedCall(UNTIL_FLIGHT + UNTIL_MAP, [] { Ways::toMap({.isAfterChestLevel = true}); });
}

void EventCompleteDialog::fly() {
    constexpr double SPEED = 1200, SCALE = 1.48, SMALL = 0.5, CURVINESS = 1.7, MOST_BEND = 0.06;
    const auto key = addChild(make<Container>());
    const auto movie = key->addChild(ImageUtil::createLoopPlayMovie("Key_animation2", app().uiLib()));
    movie->setScale(SCALE);
    clock().add(movie.get());
    const Point from = _panel->position() + _key->position();
    const Point to = content()->globalToLocal(_keysCounter->landingPlace());
    const double distance = (to - from).length(), seconds = distance / adaptSize(SPEED);
    const Point middle = (from + to) * 0.5 + Point{MathUtils::getRandom(-MOST_BEND, MOST_BEND) * distance, 0};
    key->setPosition(from);
    clock().tween(key.get(), seconds / 2, Ease::in).scaleTo(SMALL);
    clock().tween(key.get(), seconds).flyThrough({middle, to}, CURVINESS).onComplete(this, [this, key] {
        app().snd().playSound("Candy_enrollmentS");
        key->destroy();
        _keysCounter->land();
    });
    app().snd().playSound("Candy_break_flyS");
}
