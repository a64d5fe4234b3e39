/*
 * Keeps the event's button on the map in step with the event: update() sets the sign and lets
 * showBar() swap the countdown for the event's name or back. _timer is also the memory of what the
 * bar shows, being set just while the countdown is there. A touch opens the welcome dialog until
 * its tips have been shown, and the main dialog from then on.
 */
#include "eventui/LevelsMapIconChestEvent.hpp"

#include "app/Application.hpp"
#include "events/ChestEventData.hpp"
#include "events/ChestEventManager.hpp"
#include "events/SpecialEventsManager.hpp"
#include "eventui/MainDialogChestEvent.hpp"
#include "eventui/WelcomeDialogChestEvent.hpp"
#include "framework/ImageUtil.hpp"
#include "framework/TextUtil.hpp"
#include "player/AppData.hpp"
#include "screens/MapArt.hpp"
#include "screens/ScreenManager.hpp"
#include "sound/SoundManager.hpp"
#include "ui/AnimatedButtons.hpp"
#include "ui/TimerElement.hpp"

LevelsMapIconChestEvent::~LevelsMapIconChestEvent() = default;

void LevelsMapIconChestEvent::onMake() {
    createContent();
    const auto face = make<Container>();
    face->addChild(ImageUtil::createNewImage(MapArt::atlas(), "icon_x_gift", 0, 0, 1, 1, 0, true));
    _sign = face->addChild(ImageUtil::createNewImage(MapArt::atlas(), "IconNotificationSprite", 148, 0, 1, 1, 0, true));
    _bar = face->addChild(make<Container>());
    _bar->setPosition(adaptSize(-8), adaptSize(156));
    addChild(make<DisplayContainerButton>(face, Point{}, Action<>::of<&LevelsMapIconChestEvent::onTouched>(this)))
        ->setName("chestEvent");
    update();
    addDelayedCall(
        1, [this] { update(); }, 0);
}

void LevelsMapIconChestEvent::update() {
    // CheckIteration() goes first, so that the sign and the time are read after it.
    auto& event = app().get<SpecialEventsManager>().ChestEvent();
    event.CheckIteration();
    _sign->setVisible(event.isHaveOneActiveLevel());
    const bool isTime = event.TimeLeftMs() > 0;
    // Rebuilding only on a change leaves a running countdown alone. The empty bar is asked for as
    // well, because at the first call without time left both sides are false and the name would
    // not be drawn.
    if (isTime != bool(_timer) || _bar->numChildren() == 0) showBar(isTime);
}

// Empties the bar first, so it may be called at any time, also to replace one countdown by
// another.
void LevelsMapIconChestEvent::showBar(bool isTime) {
    _timer.reset();
    _bar->destroyChildren();
    _bar->addChild(ImageUtil::createStaticMovie(isTime ? "sale_icon_pl" : "eventCounter2BgMc", MapArt::library()));
    if (!isTime) {
        _bar->addChild(TextUtil::createTxt(getText("name_adventure_icon"), {100, 33},
                                           {.size = 50, .color = 0x904602, .maxWidth = 160, .vertical = "center"}));
        return;
    }
    _timer = make<TimerElement>(160, 50, 0xffffff);
    _timer->setPosition({101, 8});
    _bar->addChild(_timer->content());
    _timer->TimerExpiredEvent.addListener(this, [this] { // after a sleep of the computer another round may be on
        // Put off by a delayed call, since showBar() destroys the timer whose event is being
        // handled here. The time is read again then, and decides between a new countdown and the
        // name.
        addDelayedCall(0, [this] { showBar(app().get<SpecialEventsManager>().ChestEvent().TimeLeftMs() > 0); });
    });
    _timer->StartTimer(app().get<SpecialEventsManager>().ChestEvent().TimeLeftMs());
}

void LevelsMapIconChestEvent::onTouched() {
    app().snd().playSound("ClickS");
    Screen& map = *app().screens().currentScreen();
    if (app().data().chestEventData.isTipsShowed)
        map.addDialog(make<MainDialogChestEvent>());
    else
        map.addDialog(make<WelcomeDialogChestEvent>());
}

void LevelsMapIconChestEvent::onDestroy() {
    // The timer goes before the base takes down the view.
    _timer.reset();
    View::onDestroy();
}
