#pragma once

// What the phone's store sells of this game, and what each product brings.

#include "player/Goods.hpp"

struct IAPItemData {
    std::string id;
    double price; // in dollars: for the statistics, and shown until the store has told its own
    int code;     // of the makers' statistics
    Rewards contents = {};
    const char* titleId = "";          // of packs that have a name
    bool AppData::*isBought = nullptr; // of those that are offered once
    int economyItem = 0;               // of a pack that is one thing to the statistics; 0: each good in it

    static const std::vector<IAPItemData>& all();
    static const IAPItemData* getDataByProduct(const std::string& id); // null for another one
    static std::vector<std::string> iapids();                          // all that the store is asked for
    static std::string withoutSale(const std::string& product);        // the same one at its usual price

    // Empty as long as the game doesn't know them: what was paid then waits in the store.
    Rewards getContents() const;
    double getPrice() const;            // in dollars
    std::string formattedPrice() const; // as the store writes it
};
