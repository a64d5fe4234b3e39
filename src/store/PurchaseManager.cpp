#include "store/PurchaseManager.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "cloud/CloudManager.hpp"
#include "cloud/Locations.hpp"
#include "cloud/ParseDB.hpp"
#include "events/SafeEventManager.hpp"
#include "platform/services/Services.hpp"
#include "play/GameLocation.hpp"
#include "play/PreLevelDialog.hpp"
#include "player/AppData.hpp"
#include "player/BonusesBank.hpp"
#include "screens/GameBlocker.hpp"
#include "screens/ScreenManager.hpp"
#include "services/Banner.hpp"
#include "sound/SoundManager.hpp"
#include "store/IAPItemData.hpp"
#include "store/OVPurchases.hpp"
#include "store/SpecialOfferSaveData.hpp"
#include "ui/InfoDialogs.hpp"
#include "ui/PopUpDialog.hpp"

#include <algorithm>
#include <nlohmann/json.hpp>

namespace {

int placeOf(const IAPItemData& item) {
    if (item.id == SafeEventManager::SAFE_IAP_ID) return Economy::SAFE;
    if (item.economyItem) return Economy::STORY_SALE;
    const int place = Locations::getLocation();
    if (place == Economy::LEVEL_MAP && app().screens().currentScreen()->isHaveDialogByClass<PreLevelDialog>())
        return Economy::PRELEVEL_MAP;
    if (!loc() || !loc()->state().isPreDefeated) return place;
    return loc()->run().mode == GameMode::BUILD_EVENT ? Economy::BUILD_PREDEFEAT : Economy::PREDEFEAT;
}

} // namespace

void PurchaseManager::tryToPurchaseProduct(const std::string& product, Action<> onBought, int place,
                                           const std::optional<SpecialOfferConfig>& offer) {
    auto& purchases = app().get<OVPurchases>();
    if (!Main::instance().services().store->isSupported()) return PopUpDialog::tellNotAvailable();
    if (purchases.isPurchaseInProgress()) return tell("", "transaction_incomplete_message");
    _wanted = product;
    _onBought = std::move(onBought);
    _place = place;
    app().data().specialOffers.order(IAPItemData::withoutSale(product), offer);
    app().data().write();
    if (purchases.purchaseProduct(product)) _block = app().get<GameBlocker>().createBlock();
}

bool PurchaseManager::itemPurchased(const std::string& productId, const std::string& purchaseId) {
    const std::string product = IAPItemData::withoutSale(productId);
    const IAPItemData* item = IAPItemData::getDataByProduct(product);
    const Rewards contents = item ? item->getContents() : Rewards();
    if (contents.empty()) return false;

    AppData& data = app().data();
    BonusesBank& bank = app().bonusesBank();
    data.grantedPurchases.push_back(purchaseId);
    if (item->isBought) data.*item->isBought = true;
    const bool isFirst = !data.wasAnyPurchase;
    if (isFirst) disableAds();
    const bool isWanted = productId == _wanted;
    const Action<> onBought = isWanted ? std::exchange(_onBought, {}) : Action<>();
    const int place = isWanted && _place ? _place : placeOf(*item);
    const bool isOffer = item->contents.empty(); // of these the statistics know the diamonds alone
    if (item->economyItem)
        bank.grantPack(contents, {Economy::BOUGHT, item->economyItem, 1, place});
    else
        for (const Reward& reward : contents)
            bank.grant({reward}, {isOffer && reward.good != DiamondId ? Economy::UNTOLD : Economy::BOUGHT, place},
                       false);
    if (!onBought) {
        for (const Reward& reward : contents)
            if (reward.count > 0) bank.updateCount(reward.good);
        tellArrival();
    }
    Errors::boundary("news of a purchase", [&] {
        itemPurchasedEvent.dispatch({*item, contents, place});
        app().get<CloudManager>().logIAP(item->getPrice(), item->code, place);
        if (isFirst) app().get<ParseDB>().updatePlayer({{"isPaid", true}});
    });
    std::erase_if(data.specialOffers.ordered, [&](auto& offer) { return offer.product == product; });
    app().snd().playSound("BuyS");
    _block.reset();
    Errors::boundary("show of a purchase", onBought);
    return true;
}

void PurchaseManager::itemPurchaseFailed(const std::string& product) {
    const Screen* screen = app().screens().currentScreen();
    const bool isTold = screen && screen->isHaveDialogByClass<OKInfoDialog>();
    tell(product, isTold ? "" : "purchase_failed_desc1");
}

void PurchaseManager::itemPurchaseCancelled(const std::string& product) {
    tell(product, "purchase_failed_desc2");
}

void PurchaseManager::itemPurchaseDelayed() {
    tell("", "transaction_incomplete_message");
}

void PurchaseManager::purchasesRestored() {
    _block.reset();
}

void PurchaseManager::tell(const std::string& product, const std::string& textId) {
    _block.reset();
    if (!textId.empty() && !std::ranges::count(_messages, textId)) _messages.push_back(textId);
    showMessages();
    if (product == SafeEventManager::SAFE_IAP_ID) safePurchaseFailedEvent.dispatch();
}

// Of what came late, or was found in the store when the game began: nobody shows it. It disturbs no play.
void PurchaseManager::tellArrival() {
    auto& changed = app().screens().onScreenChanged;
    Screen* screen = app().screens().currentScreen();
    if (!screen || app().screens().isChangingProcess() || loc()) // perhaps for several levels
        return changed.addListener<&PurchaseManager::tellArrival>(this);
    changed.removeListener<&PurchaseManager::tellArrival>(this);
    if (!_thanks) _thanks = screen->addDialog(make<OKInfoDialog>(getText("purchase_arrived"), "purchasePopupIconMc"));
}

void PurchaseManager::showMessages() {
    Screen* screen = app().screens().currentScreen();
    if (!screen || app().screens().isChangingProcess()) { // what opens on the old one goes with it
        app().screens().onScreenChanged.listenOnce<&PurchaseManager::showMessages>(this);
        return;
    }
    for (const std::string& id : std::exchange(_messages, {}))
        screen->addDialog(make<OKInfoDialog>(getText(id), "purchasePopupIconMc"));
}

void PurchaseManager::disableAds() {
    app().data().wasAnyPurchase = true;
    app().get<OVPurchases>().setPayingUser();
    Banner::disable();
    if (Screen* screen = app().screens().currentScreen()) screen->updateButtonsPos();
}
