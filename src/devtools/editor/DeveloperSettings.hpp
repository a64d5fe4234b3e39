#pragma once

// What the makers' program knows beside the game: their level server and who works with it. It stands in developer.json,
// which players don't get.

#include <string>
#include <vector>

struct DeveloperSettings {
    std::string levelServer;   // its address, without a path; empty: a stand-in on this machine
    std::string gameId;        // there
    std::string allLevelsCode; // opens the list of all levels
    std::string uploadUser;    // under whom many levels at once are stored
    std::string uploadDevice;
    std::vector<std::string> persons; // who may have made a level

    static DeveloperSettings read();
    static inline std::string levelServerOfDriver; // in place of the one in the file
};
