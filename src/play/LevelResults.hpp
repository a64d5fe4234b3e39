#pragma once

// Books how a level ended, by its mode, and tells everyone once. Nobody else writes a win or a loss.

#include "base/EventSender.hpp"
#include "player/LevelRun.hpp"

struct BoardState;

struct LevelWin {
    LevelRun run;
    const BoardState& state;
    bool isFirst; // the highest level so far
    int loses;    // before it
};
struct LevelLoss {
    LevelRun run;
    const BoardState& state;
    int loses; // this one among them
};

class LevelResults : public Object {
public:
    // The last goal is reached: the win is on disk, whatever the player does during the finale. Whether it's the first one.
    bool book(LevelRun run, const BoardState& state);
    // Nothing moves any more: books what the finale has added.
    void onWon(LevelRun run, const BoardState& state, bool isFirst);
    void onLost(LevelRun run, const BoardState& state);

    EventSender<LevelResults, LevelWin> wonEvent{this};
    EventSender<LevelResults, LevelLoss> lostEvent{this};
};
