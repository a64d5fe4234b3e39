/*
 * Shows the running sale's picture with a countdown on it and opens the dialog. When the timer
 * runs out, the icon only dispatches storySaleHasExpired and stays; what becomes of it is left to
 * the listener.
 */
#include "eventui/StorySaleIcon.hpp"

#include "app/Application.hpp"
#include "events/StorySaleEventManager.hpp"
#include "eventui/StorySaleDialog.hpp"
#include "framework/ImageUtil.hpp"
#include "screens/MapArt.hpp"
#include "screens/ScreenManager.hpp"
#include "sound/SoundManager.hpp"
#include "ui/AnimatedButtons.hpp"
#include "ui/TimerElement.hpp"

void StorySaleIcon::onMake() {
    createContent();
    const auto& sale = app().get<StorySaleEventManager>();
    const auto face = make<Container>();
    face->addChild(StorySaleDialog::createPicture(sale.CurrentEvent().iconName, *sale.CurrentEvent().iconData));
    // The picture may be an empty container; this unseen square still gives the button 200 by 220
    // to touch.
    const auto area = face->addChild(ImageUtil::createSquare(MapArt::atlas(), "blackBack", 0, 0, 200, 220, true, true));
    area->setAlpha(0);
    const auto open = Action<>(this, [] {
        app().snd().playSound("ClickS");
        if (app().get<StorySaleEventManager>().IsEventReady()) // it may have ended within this second
            app().screens().currentScreen()->addDialog(make<StorySaleDialog>());
    });
    addChild(make<DisplayContainerButton>(face, Point{}, open))->setName("storySale");
    addChild(ImageUtil::createStaticMovie("sale_icon_pl", MapArt::library(), Point{-4, 164}));
    _timer = make<TimerElement>(160, 50, 0xffffff);
    _timer->TimerExpiredEvent.addListener(this, [this] { storySaleHasExpired.dispatch(); });
    _timer->setPosition({97, 172});
    addChild(_timer->content());
    _timer->StartTimer(sale.timeLeft());
}

void StorySaleIcon::onDestroy() {
    // The timer goes before the base takes down the view that its content was added to.
    _timer.reset();
    View::onDestroy();
}
