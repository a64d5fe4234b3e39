/*
 * Shows the diamond counter, raises the goals above the dialog, and carries out the purchase of
 * more moves. The goals go up in onMake() and come down in leave() or, at the latest, in
 * onDestroy(). The caller of buy() hears only of a success, through onPaid.
 */
#include "play/MovesOffer.hpp"

#include "app/Application.hpp"
#include "framework/DeviceAdapt.hpp"
#include "framework/DeviceInfo.hpp"
#include "play/GameLocation.hpp"
#include "play/GameMenu.hpp"
#include "play/PreDefeatConfig.hpp"
#include "play/TaskPanel.hpp"
#include "player/AppData.hpp"
#include "sound/SoundManager.hpp"
#include "ui/DiamondCounter.hpp"

namespace {
constexpr Point COUNTER{1064, 280}; // design units
}

MovesOffer::~MovesOffer() = default;

void MovesOffer::onMake() {
    const double y = adaptSize(COUNTER.y) + DeviceInfo::safeZoneTop();
    _diamonds = make<DiamondCounter>(Point{adaptSize(COUNTER.x), y}, true);
    _diamonds->slideIn();
    _diamonds->shopEvent.addListener(this, [this](DiamondCounter*, bool isOpen) {
        TaskPanel& goals = _level->gameMenu().taskPanel();
        // The goals make way while the shop is open and come back up when it closes.
        isOpen ? goals.removeFromTopLayer() : goals.putOnTopLayer();
        app().data().seenDiamondTip2 = true;
        app().data().write();
    });
    _level->gameMenu().taskPanel().putOnTopLayer(); // what is missing is the reason to play on
}

void MovesOffer::buy(Action<> onPaid) {
    app().snd().playSound("ClickS");
    PreDefeatConfig::buy(*_level.get(), this, [this, onPaid](BonusesBank::Answer answer) {
        if (answer == BonusesBank::Answer::tooFewDiamonds) _diamonds->openShop();
        // Only a paid answer goes on; after any other the offer stands as before, so the player
        // can try again.
        if (answer != BonusesBank::Answer::paid) return;
        app().snd().playSound("ContinueS");
        onPaid();
    });
}

void MovesOffer::leave() {
    _level->gameMenu().taskPanel().removeFromTopLayer();
    _diamonds->slideOut();
}

void MovesOffer::onDestroy() {
    // The level may be gone before the offer, hence the test. After leave() this lowers the goals
    // a second time.
    if (_level) _level->gameMenu().taskPanel().removeFromTopLayer();
    _diamonds.reset();
}
