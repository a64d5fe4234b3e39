#include "eventui/ChestEventTipDialog.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "events/ChestEventManager.hpp"
#include "events/SpecialEventsManager.hpp"
#include "framework/DeviceInfo.hpp"
#include "framework/ImageUtil.hpp"
#include "framework/TextUtil.hpp"
#include "sound/SoundManager.hpp"

namespace {
constexpr double FIRST_LOOK = 1, ANIMATE_TIME = 0.5, WAIT_TIME = 4; // seconds
constexpr double HIDDEN_Y = -200, SHOWN_Y = 240;                    // design units
} // namespace

void ChestEventTipDialog::onMake() {
    constexpr Point MIDDLE{650, 138};
    createContent(&_layer, Point{Main::instance().stageWidth() / 2, adaptSize(HIDDEN_Y)});
    content()->setName("eventTip");
    content()->setTouchable(false);
    content()->setPivot(adaptSize(MIDDLE.x), adaptSize(MIDDLE.y));
    addChild(ImageUtil::createStaticMovie("tips_event_box_bg2Mc", app().uiLib()));
    const char* text = ChestEventManager::isFirstTry() ? "event_level_attempt1" : "event_level_attempt2";
    const auto lines = addChild(TextUtil::getTextSprite(getText(text), 6, {.size = 56, .color = 0x914603}));
    TextUtil::scaleXByMaxWidth(*lines, 788);
    lines->setPosition(MIDDLE * DeviceAdapt::multiply());

    Main::instance()
        .clock()
        .tween(content().get(), ANIMATE_TIME, Ease::out)
        .delay(FIRST_LOOK)
        .to(Property::y, adaptSize(SHOWN_Y) + DeviceInfo::safeZoneTop())
        .onComplete(this, [this] {
            app().snd().playSound("PopupOpenS");
            addDelayedCall(WAIT_TIME, [this] { leave(); });
        });
}

void ChestEventTipDialog::leave() {
    Clock& clock = Main::instance().clock();
    clock.removeTweens(content().get());
    clock.tween(content().get(), ANIMATE_TIME, Ease::in).to(Property::y, adaptSize(HIDDEN_Y));
}
