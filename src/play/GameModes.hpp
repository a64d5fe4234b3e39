#pragma once

// What the mode of a level changes, and which mode it is: of the level that runs, or else of the one chosen last.

#include "player/LevelRun.hpp"

struct GameModeData {
    const char* logName;
    int logNumber; // in the makers' statistics
    const char* music;
    const char* topBack; // still movies behind the panels
    const char* bottomBack;
    bool isOnMap;   // it counts for the map: progress, score, stars, losses forgotten after a win
    bool hasFinale; // bombs and moves left burst when it's won
    bool hasScore;  // shown, as is its number
};

namespace GameModes {

const GameModeData& dataOf(GameMode mode);

LevelRun onMap(int levelNum);   // normal or hard
LevelRun fromNum(int levelNum); // also of the build event, whose levels have numbers of their own
bool isLevelHard(int levelNum);

GameMode getGameMode();
inline bool isNormalGame() {
    return getGameMode() == GameMode::NORMAL;
}
inline bool isHardGame() {
    return getGameMode() == GameMode::HARD_LEVEL;
}
inline bool isChestEvent() {
    return getGameMode() == GameMode::CHEST_EVENT;
}
inline bool isBuildEvent() {
    return getGameMode() == GameMode::BUILD_EVENT;
}
inline const char* getGameModeLogName() {
    return dataOf(getGameMode()).logName;
}

} // namespace GameModes
