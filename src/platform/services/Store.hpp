#pragma once

// The phone's store: sells products for money. Everything it reports comes as an event of a later step. What a purchase
// brings belongs to the player once it is finished, and can be bought again once it is consumed: until then the store
// keeps it, whatever becomes of the game.

#include "base/EventSender.hpp"

#include <string>
#include <vector>

struct StoreProduct {
    std::string id;
    std::string title;
    double price = 0;
    std::string priceText; // as the store writes it
    std::string currency;  // code, such as EUR
};

enum class PurchaseState {
    purchasing,
    deferred,
    purchased,
    restored,
    refunded,
    removed,
    notAllowed,
    failed,
    cancelled
};

struct Purchase {
    std::string id; // of the store
    std::string product;
    PurchaseState state = PurchaseState::purchasing;
    std::string data;      // what the store signed
    std::string signature; // with it
};

struct PurchaseError {
    std::string code; // "1" or "-1005": the player cancelled; "7": owned already
    std::string message;
    std::vector<Purchase> purchases; // that it concerns, as far as the store knows
};

class Store : public Object {
public:
    virtual bool isSupported() const = 0;
    virtual bool canPay() const = 0; // the player may pay on this device

    virtual void open(const std::string& publicKey) = 0;                // openedEvent; also each time it opens anew
    virtual void loadProducts(const std::vector<std::string>& ids) = 0; // productsEvent
    virtual bool buy(const std::string& product) = 0; // purchasesEvent or errorEvent; false: nothing was started
    virtual std::vector<Purchase> unfinished() const = 0;
    virtual void finish(const Purchase& purchase) = 0;  // finishedEvent, which doesn't say for which
    virtual void consume(const Purchase& purchase) = 0; // consumedEvent, the same
    virtual void restore() = 0;                         // what isn't consumed, in purchasesEvent; then restoredEvent

    EventSender<Store, bool> openedEvent{this};
    EventSender<Store, std::vector<StoreProduct>> productsEvent{this}; // empty: they could not be loaded
    EventSender<Store, std::vector<Purchase>> purchasesEvent{this};    // each change of a purchase's state
    EventSender<Store, PurchaseError> errorEvent{this};
    EventSender<Store, bool> finishedEvent{this};
    EventSender<Store, bool> consumedEvent{this};
    EventSender<Store, std::string> restoredEvent{this}; // what went wrong; empty: nothing
};
