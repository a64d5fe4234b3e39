#pragma once

// The garden's three chests: at how many suns, won since the beginning, each opens, and what it brings.

#include <string>
#include <vector>

struct BuildEventChestConfig {
    static constexpr const char* UNLIMITED_TIME =
        "heart_unlimited_all"; // the reward that is no good: lives without end
    static constexpr int MAX_CHEST_ID = 3;

    struct Item {
        std::string bonusName; // of a good, or UNLIMITED_TIME
        int count;
    };

    int id;
    int cost;      // suns since the one before
    int totalCost; // and since the beginning
    std::vector<Item> reward;

    static const BuildEventChestConfig& getChestConfigById(int id); // throws for another than 1 to 3
};
