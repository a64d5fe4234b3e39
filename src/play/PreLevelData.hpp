#pragma once

// A request to play a level, as the dialog before it gets it.

#include "player/LevelRun.hpp"

struct PreLevelData {
    enum Origin { COMPLETE, DEFEAT, LEVEL_PACK }; // a won level, a lost one, the map

    LevelRun run;
    Origin dialogParent;
};
