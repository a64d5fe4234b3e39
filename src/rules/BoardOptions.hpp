#pragma once

#include <vector>

// How a level is played, beside its record.
struct BoardOptions {
    bool hasFinale = true;              // not in the first levels, nor in the chest event
    bool hasSafeOverlay = false;        // another overlay comes between the greeting and the finale
    bool isTest = false;                // minions may be there from the start, and no goals are no win
    int hintTime = 5;                   // seconds, -1: no hints; AppData::HINT_TIMES has the choices
    std::vector<int> fixedFallingTiles; // colours of the first refilled tiles; 0: random
};

// The options that a level of the map has by its number alone.
BoardOptions getBoardOptions(int levelNum);
