#pragma once

// One level to be played, and the game that it belongs to.

#include <memory>

struct LevelData;

enum class GameMode { NORMAL = 1, CHEST_EVENT, HARD_LEVEL, BUILD_EVENT, TEST, END };

struct LevelRun {
    int num; // 1 to 4800 on the map, those of events beyond
    GameMode mode;
    std::shared_ptr<const LevelData> record; // of a test, which no levels file has
};
