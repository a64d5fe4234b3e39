#pragma once

// A reward of diamonds or boosters on its way from the code that grants it to the one that shows it: either one reward of
// a show, or the counts of all products with a message.

#include "base/Geometry.hpp"

#include <array>
#include <nlohmann/json_fwd.hpp>
#include <optional>
#include <string>
#include <vector>

struct GiftBoosterData {
    enum Product { BOMBS, CROSS_BOMBS, COLOR_BOMBS, MITTENS, DIAMONDS };
    struct ProductInfo {
        const char* key;
        const char* textId;
        int economyItem;       // its code in analytics rows
        const char* bonusName; // in reward shows
        const char* pushName;  // in push messages
        const char* picture;   // a still movie
    };
    static constexpr ProductInfo PRODUCTS[] = {
        {"BOMBS", "bomb", 21, "bomb1", "bomb", "bomb1GameMenu"},
        {"CROSS_BOMBS", "cross_bomb", 22, "bomb2", "crossbomb", "bomb2GameMenu"},
        {"COLOR_BOMBS", "color_bomb", 23, "bomb3", "colorbomb", "bomb3GameMenu"},
        {"MITTENS", "mitten", 24, "mitten", "mitten", "handGameMenu"},
        {"DIAMONDS", "diamonds", 11, "diamond", "diamond", "DiamondGameMenu"},
    };

    // One reward of a show
    std::string bonusName; // of PRODUCTS, or an event's own
    int count = 0;
    Point startPos = {};       // from the show's middle, design units
    Point openBoosterPos = {}; // of its opening, stage units; set just before the show

    // A gift of several products
    std::optional<std::string> giftMessage = {}; // none: a general one
    std::array<int, std::size(PRODUCTS)> productCounts = {};

    // From {"bonusName": …, "count": …}; what is missing or of another kind stays "" and -1.
    static GiftBoosterData parseFromObject(const nlohmann::json& object);

    static int getProductIndex(const std::string& product); // by key, -1 for none
    static std::string getProductLocalizedName(const std::string& product);
    static int getProductCount(const GiftBoosterData& gift, const std::string& product); // 0 for an unknown one

    static const char* getPicture(const std::string& bonusName); // an unknown reward looks like a bomb
    static int getBooster(const std::string& bonusName);         // its number in the bank, 0 for none

    // Where the rewards of the chest event's chests show, by their number.
    static const std::vector<Point>& boosterIconPos(int rewards);
};
