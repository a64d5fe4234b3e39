#pragma once

#include "base/Random.hpp"
#include "rules/ActionHandler.hpp"
#include "rules/Board.hpp"
#include "rules/BoardClock.hpp"
#include "rules/BoardLog.hpp"
#include "rules/BoardShow.hpp"
#include "rules/BoardState.hpp"
#include "rules/Boosters.hpp"
#include "rules/EndOfLevel.hpp"
#include "rules/FallManager.hpp"
#include "rules/Flights.hpp"
#include "rules/HintManager.hpp"
#include "rules/ShufflingManager.hpp"
#include "rules/TileChanger.hpp"
#include "rules/TileManager.hpp"
#include "rules/Turn.hpp"
#include "rules/levels/TaskData.hpp"

// The rules of one running level: its state and whoever works on it, each reaching the others through here.
// For the files of this room only; everybody else has Board. docs/architecture.md says who does what in a turn.
struct Rules : BoardState {
    Rules(BoardShow& boardShow, std::uint64_t seed, BoardOptions boardOptions)
        : show(boardShow), options(std::move(boardOptions)), random(seed) {}
    Rules(const Rules&) = delete;

    BoardShow& show;
    BoardLog* log = nullptr;
    BoardOptions options;
    Random random;
    BoardClock timeline;

    TileChanger tileChanger{*this};
    Turn turn{*this};
    ActionHandler actionHandler{*this};
    TileManager tileManager{*this};
    FallManager fallManager{*this};
    Flights flights{*this};
    HintManager hintManager{*this};
    ShufflingManager shufflingManager{*this};
    Boosters boosters{*this};
    EndOfLevel endOfLevel{*this};

    int lastArrowId = 0;
    std::array<int, int(BoardSound::count)> silentUntil{}; // steps

    int getRandomInt(int from, int to) { return from + random.below(to - from + 1); }
    int addScore(const MatchData& match, MatchTypes type = MatchTypes::none, bool manually = true);
    void setLeftMoves(int moves);
    void playSound(BoardSound sound);
    // The course of the level goes on whatever becomes of the tips and dialogs that hang on it.
    void tell(void (BoardShow::*event)());
    void closeTip();      // the player has done what it asked
    bool isBusy() const { // while the player has to wait
        return isChangingProcess || actionHandler.isRemovingProcess() || isFallingProcess || isShufflingProcess ||
               isContinuing;
    }
    bool hasEnded() const { return isCompleted || isDefeated || isPreDefeated; }
};
