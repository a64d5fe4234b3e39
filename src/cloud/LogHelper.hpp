#pragma once

// The level that the makers' statistics speak of: the one that runs, or else the one played last. Tells the service that
// measures advertisements how far the player has come, and when diamonds go into the garden.

#include "base/Object.hpp"
#include "player/LevelRun.hpp"

struct LevelWin;

class LogHelper : public Object {
public:
    // Before the first one of a run the highest finished. In the garden how many are won, and one more while one runs.
    int lastPlayedLevel() const;
    int getLastLevelMode() const { return _lastLevelMode; } // as the statistics number them
    static int getLevelMode(LevelRun run);

private:
    void onMake() override;
    static void onWon(const LevelWin& win);

    LevelRun _last{0, GameMode::NORMAL};
    int _lastLevelMode = 1;
};
