#pragma once

// Buys in the phone's store. The store keeps a purchase until it is finished and consumed, and reports it again: after a
// restart, and each time the products load. So each is handed over exactly once:
//
//     reported → checked → granted, and its id saved with the balance → finished → consumed → its id forgotten
//
// Whatever goes wrong on the way, it stays with the store, and the way begins anew.

#include "framework/Controller.hpp"
#include "platform/services/Store.hpp"

#include <deque>
#include <map>
#include <set>

class Attribution;

class OVPurchases : public Controller {
public:
    void initIAPStore();                                                    // the game can take purchases from now on
    void loadProductDetails();                                              // and takes up what the store still holds
    std::string getFormattedProductPrice(const std::string& product) const; // empty: the store hasn't told it
    double getProductPrice(const std::string& product) const;               // in the store's currency; 0: the same
    // Written as another price is, in the same currency: 18.99 like "2,99 €" gives "18,99 €".
    static std::string formatPrice(double price, std::string like);

    bool purchaseProduct(const std::string& product); // whether the store has begun; if not, the player has been told
    bool isPurchaseInProgress() const { return !_wanted.empty(); }

    bool isPayingUser() const;
    void setPayingUser();

private:
    void onMake() override;
    void handOverPending();

    void onProducts(Store*, const std::vector<StoreProduct>& products);
    void onPurchases(Store*, const std::vector<Purchase>& purchases);
    void onError(Store*, const PurchaseError& error);
    void onRestored(Store*, const std::string& problem);
    void onValidated(Attribution*, bool isValid);
    void onFinished(Store*, bool isFinished);
    void onConsumed(Store*, bool isConsumed);

    void takeUp(const Purchase& purchase);
    void check(const Purchase& purchase);
    void provide(const Purchase& purchase);
    void finish(const Purchase& purchase);
    void finishNext();
    void leave(const Purchase& purchase); // with the store, or done with
    void endPurchase(const std::string& product);

    std::map<std::string, StoreProduct> _products;
    bool _isOpen = false;
    bool _hasAskedPrices = false;     // and the store has answered, perhaps that it can't tell them
    bool _isRestoring = false;        // for the player, who owns already what they want to buy
    std::string _wanted;              // product that the player is buying; empty: none
    std::set<std::string> _underWay;  // ids of purchases
    std::vector<Purchase> _unchecked; // until the store has answered
    std::deque<Purchase> _checking;   // answers come in the order of the questions
    std::deque<Purchase> _finishing;  // one after the other: the store doesn't say which one it has finished
};
