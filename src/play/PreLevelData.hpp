#pragma once

// A request to play a level, as the dialog before it and its two ways out get it.

#include "player/LevelRun.hpp"

struct PreLevelData {
    enum Origin { NONE = -1, COMPLETE = 0, DEFEAT = 1, LEVEL_PACK = 2 }; // a won level, a lost one, the map

    LevelRun run{-1, GameMode::NORMAL};
    Origin dialogParent = NONE;
    bool needShowAds = false; // one more move may be offered for an advertisement
};

// The player plays.
namespace PreLevelPlayResolver {
void resolveAction(const PreLevelData& data);
}

// The player doesn't: from a level that has ended, the way leads to the map.
namespace PreLevelCancelPlayResolver {
void resolveAction(const PreLevelData& data);
}
