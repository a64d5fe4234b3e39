#pragma once

// Where the game buys for money: every such button comes here, and here the store's answers become diamonds and boosters.
//
//     app().get<PurchaseManager>().tryToPurchaseProduct("fv_pack1", Action<>::of<&Shop::onBought>(this));

#include "base/Action.hpp"
#include "base/EventSender.hpp"
#include "store/SaleConfigs.hpp"

class Dialog;
class GameBlock;
struct IAPItemData;

struct BoughtProduct {
    const IAPItemData& item;
    Rewards contents; // in the player's hands
    int place;        // one of Economy's
};

class PurchaseManager : public Object {
public:
    // Who sells it may show how it comes into the player's hands: then the counters wait for updateCount() of the bank.
    // The place, one of Economy's, is said by those who don't stand for their whole screen. A special offer brings what it
    // shows.
    void tryToPurchaseProduct(const std::string& product, Action<> onBought = {}, int place = 0,
                              const std::optional<SpecialOfferConfig>& offer = {});

    // What the store has answered.
    bool itemPurchased(const std::string& product,
                       const std::string& purchaseId); // false: its contents aren't known yet
    void itemPurchaseFailed(const std::string& product);
    void itemPurchaseCancelled(const std::string& product);
    void itemPurchaseDelayed(); // it is paid, and comes later
    void purchasesRestored();   // what the player owns has been told

    void disableAds(); // the player has paid; the caller writes the save data

    // Granted, and about to be saved: what its listeners change in the saved game is saved with it, or not at all.
    EventSender<PurchaseManager, BoughtProduct> itemPurchasedEvent{this};
    EventSender<PurchaseManager> safePurchaseFailedEvent{this};

private:
    void tell(const std::string& product, const std::string& textId);
    void showMessages();
    void tellArrival();

    Owned<GameBlock> _block; // until the store has answered
    Action<> _onBought;
    int _place = 0;
    std::string _wanted;                // product that it waits for
    std::vector<std::string> _messages; // wait for the next screen
    Link<Dialog> _thanks;               // for what came late
};
