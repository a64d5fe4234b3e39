#include "garden/BuildHowToPlay.hpp"

#include "app/Main.hpp"
#include "cloud/ParseLog.hpp"
#include "framework/DeviceInfo.hpp"
#include "framework/ImageUtil.hpp"
#include "garden/BuildResourcesConfig.hpp"
#include "garden/Garden.hpp"
#include "ui/ButtonUtil.hpp"
#include "ui/Pulse.hpp"

namespace {
constexpr double SHOW_TIME = 0.2, ANIMATION_DELAY = 0.4; // seconds
constexpr double FRAME = 1.0 / 30;
constexpr double MIDDLE = 768, LAST_STEP_Y = 740; // design units
} // namespace

void BuildHowToPlay::onMake() {
    constexpr double ABOVE = 200, TITLE_Y = 108, LOWER = 80; // design units
    Dialog::onMake();
    const double height = Main::instance().stageHeight();
    const bool isPhone = DeviceInfo::isPhone();
    const bool isLong = DeviceInfo::isiPhoneX();
    _middle = (height - (isPhone && !isLong ? 0 : bannerHeight())) / 2 - adaptSize(isLong ? 0 : 100);
    createBlackBack(DARK);
    setSize(0, 0);
    createPanel();
    const auto close = Action<>(this, [this] { onRemove(); });
    addChild(ButtonUtil::createInvisibleButton(close))->setName("close");

    const auto title = addChild(TextUtil::createTextWithShadow(
        getText("decorating_event_rules"), {MIDDLE, 0},
        {.size = isPhone ? 128.0 : 100.0, .color = 0xfeef00, .maxWidth = 1400, .vertical = "center"}, {.alpha = 1}));
    const double place = DeviceAdapt::adaptY(adaptSize(TITLE_Y), height) + DeviceInfo::safeZoneTop() + adaptSize(LOWER);
    title->setY(place - adaptSize(ABOVE));
    title->setAlpha(0);
    clock().tween(title.get(), SHOW_TIME).to(Property::y, place).fadeTo(1);

    _firstStep = addStep("decorating_event_rules_step1", {362, 272}, 4 * FRAME, 0.25);
    addStep("florim_rules_step2", {MIDDLE, -172}, 19 * FRAME, 1.0 / 3);
    addStep("decorating_event_rules_step3", {1188, 272}, 37 * FRAME, 1.0 / 3);
    addStep("decorating_event_rules_step4", {MIDDLE, LAST_STEP_Y}, 59 * FRAME, 1.0 / 3);
    addHint();
    addDelayedCall(ANIMATION_DELAY, [this] { play("cf_tip_animation_mc", false); });
    ParseLog::logDialogsShowing(std::to_string(garden().eventData().maxDoneLevel), "DecorInfo");
    present(close);
}

// It drops to its place in the movie, when the movie has come to it.
Ref<TextField> BuildHowToPlay::addStep(const char* textId, Point place, double delay, double time) {
    constexpr double ABOVE = 100;
    const auto text = addChild(
        TextUtil::createTxt(getText(textId), {place.x, 0}, {.size = 70, .maxWidth = 590, .vertical = "center"}));
    const double y = _middle + adaptSize(place.y);
    text->setY(y - adaptSize(ABOVE));
    text->setAlpha(0);
    text->setTouchable(false);
    clock().tween(text.get(), time, Ease::inOutBack).delay(ANIMATION_DELAY + delay).to(Property::y, y).fadeTo(1);
    return text;
}

void BuildHowToPlay::addHint() {
    constexpr double ABOVE_THE_BUTTON = 1660, BELOW_IT = 1840, BELOW_THE_STEPS = 120, DELAY = 3;
    const auto hint = addChild(TextUtil::createTxt(
        getText("tap_to_continue"), {MIDDLE, 0},
        {.size = DeviceInfo::isPhone() ? 72.0 : 50.0, .color = 0x2691d7, .maxWidth = 1000, .vertical = "center"}));
    const double place = DeviceAdapt::adaptY(adaptSize(DeviceInfo::isPhone() ? ABOVE_THE_BUTTON : BELOW_IT),
                                             Main::instance().stageHeight()) -
                         bannerHeight() / 2;
    hint->setY(std::max(place, _middle + adaptSize(LAST_STEP_Y + BELOW_THE_STEPS))); // in a low window
    hint->setTouchable(false);
    pulse(*hint, DELAY);
}

void BuildHowToPlay::play(const char* movie, bool isLooped) {
    const LibraryKinora& library = BuildArt::ofScreen().library;
    if (_movie) _movie->destroy();
    _movie = isLooped
                 ? ImageUtil::createLoopPlayMovie(movie, library)
                 : ImageUtil::createOnePlayMovie(movie, library, {}, false,
                                                 Action<>(this, [this] { play("cf_tip_animation_static", true); }));
    _movie->setPosition(Main::instance().stageWidth() / 2, _middle);
    addChild(_movie);
    clock().add(_movie.get());
    content()->setChildIndex(_firstStep.get(), content()->numChildren());
}
