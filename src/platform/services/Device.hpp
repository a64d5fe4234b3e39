#pragma once

// What the system says about the device, read once at start.

#include <string>
#include <vector>

class Records;

struct Device {
    std::string id;           // of this installation; random, kept with the player's data
    std::string manufacturer; // empty: unknown
    std::string product;
    std::string system;                 // its name and version
    std::string advertisingId;          // empty: none, or the player limits ad tracking
    std::vector<std::string> languages; // the player's, best first, as tags such as en-GB or de

    static Device read(Records& records);
};
