#pragma once

// One level to be played, and the game that it belongs to.

enum class GameMode { NORMAL = 1, CHEST_EVENT, HARD_LEVEL, BUILD_EVENT };

struct LevelRun {
    int num; // 1 to 4800 on the map, those of events beyond
    GameMode mode;
};
