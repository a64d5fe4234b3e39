#include "store/GiftBoostersManager.hpp"

#include "app/Application.hpp"
#include "cloud/Locations.hpp"
#include "player/BonusesBank.hpp"
#include "screens/ScreenManager.hpp"
#include "ui/InfoDialogs.hpp"

void GiftBoostersManager::onMake() {
    app().screens().onGateDestroyed.addListener<&GiftBoostersManager::showNext>(this);
}

// Diamonds speak for themselves: the counter has them.
void GiftBoostersManager::setGiftFromPush(const std::string& rewardName, int amount) {
    const Good* good = Goods::find(&Good::pushName, rewardName);
    if (!good) return;
    const bool isBooster = good->id != DiamondId;
    app().bonusesBank().grant({{good->id, amount}},
                              {isBooster ? Economy::GOT : Economy::UNTOLD, Locations::getLocation()});
    if (isBooster) rewardUserWithBonus({{good->id, amount}});
}

void GiftBoostersManager::rewardUserWithBonus(const Rewards& gifts, std::optional<std::string> message) {
    if (!_shown) _gifts.clear();
    _gifts.insert(_gifts.end(), gifts.begin(), gifts.end());
    _message = std::move(message);
    showNext();
}

void GiftBoostersManager::showNext() {
    Screen* screen = app().screens().gate() ? nullptr : app().screens().currentScreen();
    const bool isHere =
        screen && (screen->name() == ScreenNames::MAIN_MENU || screen->name() == ScreenNames::LEVEL_PACK);
    if (!isHere || _gifts.empty() || _shown) return;
    const Reward gift = _gifts.front();
    _gifts.erase(_gifts.begin());
    _shown = screen->addDialog(make<BatchDialog>(gift, _message));
    _shown->removeEvent.addListener<&GiftBoostersManager::showNext>(this);
}
