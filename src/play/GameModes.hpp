#pragma once

// What the mode of a level changes.

#include "player/LevelRun.hpp"

struct GameModeData {
    const char* logName;
    int logNumber; // in the makers' statistics
    const char* music;
    const char* topBack; // still movies behind the panels
    const char* bottomBack;
    bool isOnMap;   // it counts for the map: progress, score, stars
    bool hasFinale; // bombs and moves left burst when it's won
    bool hasScore;  // shown, as is its number
    bool hasAds;    // full-screen ones may follow its end
};

namespace GameModes {

const GameModeData& dataOf(GameMode mode);

LevelRun onMap(int levelNum);   // normal or hard
LevelRun fromNum(int levelNum); // for whoever knows no more: also of the build event, by its numbers
bool isLevelHard(int levelNum);

std::string lightOf(const LevelRun& run); // file of the light over the background; empty for plain day

} // namespace GameModes
