#pragma once

// What the store's answers mean for the game.

#include "base/EventSender.hpp"

#include <string>
#include <vector>

class Purchases : public Object {
public:
    void itemPurchased(const std::string& productId); // granted when the player sees the game
    void itemPurchaseFailed(const std::string& productId);
    void itemPurchaseCancelled(const std::string& productId);
    void disableAds(); // the player has paid; the caller writes the save data

    EventSender<Purchases, std::string> itemPurchasedEvent{this}; // the product
    EventSender<Purchases> safePurchaseFailedEvent{this};

private:
    void tell(const std::string& productId, const std::string& textId);
    void showMessages();

    std::vector<std::string> _messages; // wait for the next screen
};
