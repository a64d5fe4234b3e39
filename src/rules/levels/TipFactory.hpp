#pragma once

// The lessons of the first levels: what each tip says, when it is due, and the one thing that it leaves to the player.

#include "rules/Cell.hpp"

#include <string>
#include <vector>

struct TipData {
    enum class Kind {
        swap,        // two cells
        doubleTap,   // of a bomb
        tapOnCell,   // with the booster in the hand
        booster,     // is to be taken; one is free
        tapAnywhere, // only to be read
    };

    enum class Extra {
        none,
        skipBelow,    // the skip button stands at the lower right, out of the way
        boostersFree, // they can be taken; else they wait until this tip's move is made
    };

    int levelNum;
    int moveNum;  // due after so many moves
    double delay; // seconds from then; 0: half a second
    Kind kind;
    const char* lit;
    const char* moving;
    bool isRight; // where the rabbit stands
    int row;      // of the board, at whose top the bubble stands; 0: above the boosters
    Extra extra = Extra::none;
    int booster = 0; // 1 to 4, of the kind of that name

    std::vector<Cell> ablePoints() const { return cells(lit); }      // stay lit
    std::vector<Cell> movingPoints() const { return cells(moving); } // to be swapped, or tapped twice
    std::string textName() const;
    bool disableHints() const { return kind != Kind::swap && kind != Kind::doubleTap; }
    bool canSkip() const { return kind != Kind::tapOnCell; }
    bool isSkipBelow() const { return extra == Extra::skipBelow; }
    bool blockBooster() const { return extra != Extra::boostersFree; }
    double secondsToShow() const { return delay > 0 ? delay : 0.5; }

private:
    static std::vector<Cell> cells(const char* text);
};

namespace TipFactory {

const TipData* getTipDataByLevelNumAndTipNum(int levelNum, int tipNum); // from 1; null when there is none
bool isTipInTheLevel(int levelNum);
bool canUseBoostersDuringTip(int levelNum, int moveIndex); // after so many moves

} // namespace TipFactory
