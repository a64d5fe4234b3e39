#pragma once

#include "base/Random.hpp"
#include "rules/ActionHandler.hpp"
#include "rules/Board.hpp"
#include "rules/BoardCheats.hpp"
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
    Rules(std::vector<BoardShow*> shows, std::uint64_t seed, BoardOptions boardOptions)
        : options(std::move(boardOptions)), random(seed), _shows(std::move(shows)) {}
    Rules(const Rules&) = delete;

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
    BoardCheats cheats{*this};

    int lastArrowId = 0;
    std::array<int, int(BoardSound::count)> silentUntil{}; // steps

    int getRandomInt(int from, int to) { return from + random.below(to - from + 1); }
    int addScore(const MatchData& match, MatchTypes type = MatchTypes::none, bool manually = true);
    void setLeftMoves(int moves);
    // Counts one towards a goal: taken off the board (isData), arrived at the panel (isView). Returns how many goals ask
    // for it.
    int addCountToOtherTask(int colorNum, bool isView, bool isData);
    // A colour tile or a drop-down is taken off the board: it counts for the stars, too.
    void addCountToElementTask(int colorNum);
    void playSound(BoardSound sound);
    // Every word to a BoardShow goes through here: the board goes on whatever becomes of a picture, a tip or a dialog.
    template <class... P> void tell(void (BoardShow::*event)(P...), std::type_identity_t<P>... what) {
        for (BoardShow* show : _shows) {
            try {
                (show->*event)(what...);
            } catch (const std::exception& error) {
                for (BoardShow* told : _shows) told->failed(error.what());
            }
        }
    }
    void closeTip();      // the player has done what it asked
    bool isBusy() const { // while the player has to wait
        return isChangingProcess || actionHandler.isRemovingProcess() || isFallingProcess || isShufflingProcess ||
               isContinuing;
    }
    bool hasEnded() const { return isCompleted || isDefeated || isPreDefeated; }

private:
    const std::vector<BoardShow*> _shows;
};
