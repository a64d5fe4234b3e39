#pragma once

#include <string>

// What a chest of the chest event holds.
struct OneChestData {
    std::string name;
    int diamonds = 0, bomb1 = 0, bomb2 = 0, bomb3 = 0, mitten = 0;
    int economyPtype = 0; // for the makers' statistics
};
