#pragma once

#include "rules/Cell.hpp"
#include "rules/TileKind.hpp"

// Why cells are matched. The score of a hit depends on it.
enum class MatchTypes {
    none, // a run, a bomb that fires, a pairing
    byArrow,
    byBomb1,
    byColorBomb,
    byDoubleBomb1,
    byDoubleArrow,
    byDoubleDoubleColorBomb,
    byBomb1AndArrow,
    byMitten,
};

const char* getMatchTypeName(MatchTypes type);

// What a search found or an explosion hit, on its way to the board's actions and to the score.
struct MatchData {
    int colorNum = 0;
    Cells coordinates;      // the order matters: special tiles, flights and the floating score read it
    int extraColorNum = -1; // kind of the partner that a bomb was swapped with
    int bonusNum = 0;       // the special tile that a run earns; -1 for none
    bool goesToSock = false;
    PoolVector<int> tiles; // ids of the socks that it has fed

    void defineBonus();
    bool isOne(int kind) const { return coordinates.size() == 1 && colorNum == kind; }
    bool isPair(int a, int b) const { return coordinates.size() == 2 && colorNum == a && extraColorNum == b; }
};

using Matches = PoolVector<MatchData>;
