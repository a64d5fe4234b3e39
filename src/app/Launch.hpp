#pragma once

// How the program is started: by a player without any wishes, by the driver and by tests with some.

#include "base/Object.hpp"

#include <cstdint>
#include <filesystem>
#include <functional>
#include <string>

class Script;

struct Launch {
    int width = 0; // of the screen; 0: as the display allows
    int height = 0;
    double density = 160;              // dots per inch; phones tell theirs
    std::filesystem::path install;     // the folder that holds assets/
    std::filesystem::path data;        // the player's folder; empty: the one that the system gives
    std::filesystem::path levels;      // a levels file in place of the packaged one
    std::string language;              // as a system names it (nb-NO); empty: the system's
    std::string backend;               // address of the server; empty: that of the settings
    std::string backendKey = "driver"; // of the game there, with that address
    std::uint64_t seed = 0;            // 0: another game each time
    bool isHidden = false;             // without a display
    bool hasPictures = true;           // without: no renderer at all
    bool hasEvents = false;            // those that the game ships, for players without a server
    bool hasGame = true;               // without: an empty stage, for tests of what stands on it
    Script* script = nullptr;          // answers for the phone's services, in place of this machine's
    bool isPhone = true;               // with a script: what it doesn't speak of only refuses for now

    // What the makers see over the game; empty for players.
    std::function<Owned<Object>()> makeTools;

    std::filesystem::path levelsFile() const { return levels.empty() ? install / "assets/levels.xml" : levels; }
};
