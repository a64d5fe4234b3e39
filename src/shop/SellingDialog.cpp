#include "shop/SellingDialog.hpp"

#include "app/Application.hpp"
#include "screens/ScreenManager.hpp"
#include "shop/PurchaseFlight.hpp"
#include "ui/DiamondCounter.hpp"

void SellingDialog::createCounter() {
    DiamondCounter::showPlusButtons(false);
    if (app().screens().currentScreen()->name() == ScreenNames::LEVEL_PACK) return;
    _diamondCounter = make<DiamondCounter>(DiamondCounter::topPlace(), false);
    _diamondCounter->slideIn();
}

PurchaseFlight& SellingDialog::fly(const Rewards& contents, Point from) {
    _flight.reset(); // the counters show at once what an earlier one still had in the air
    _flight = make<PurchaseFlight>(contents, _panel->localToGlobal(from * DeviceAdapt::multiply()), false);
    return *_flight;
}

void SellingDialog::flyAndClose(const Rewards& contents, Point from) {
    constexpr double BREATH = 0.3; // seconds
    _panel->setTouchable(false);
    fly(contents, from).landedEvent.addListener(this, [this] { addDelayedCall(BREATH, [this] { startDestroy(); }); });
}

void SellingDialog::startDestroy() {
    if (_diamondCounter && !isClosing()) _diamondCounter->slideOut();
    Dialog::startDestroy();
}

void SellingDialog::onDestroy() {
    _flight.reset();
    _diamondCounter.reset();
    DiamondCounter::showPlusButtons(true);
    Dialog::onDestroy();
}
