#pragma once

#include "rules/MatchData.hpp"
#include "rules/Tile.hpp"

#include <vector>

// The two tiles of the player's swap, each in its new cell: first the one that he moved.
struct SwappedPair {
    Cell first;
    Cell second;
};

// Everything that a board has to resolve: runs of one colour, swapped bombs, drop-downs in the last row.
// `swapped` is null for the search after a fall.
std::vector<MatchData> searchMatch3(const TileMatrix& tiles, const SwappedPair* swapped);
