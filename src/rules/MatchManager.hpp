#pragma once

#include "rules/MatchData.hpp"
#include "rules/Tile.hpp"

#include <vector>

// The two tiles of the player's swap, each in its new cell: first the one that he moved.
struct SwappedPair {
    Cell first;
    Cell second;
};

// Whether a tile of this kind would make a run in the cell. kindAt(cell) tells what stands around it, 0 for nothing.
template <class F> bool makesRun(Cell cell, int kind, F kindAt) {
    static constexpr Cell PAIRS[][2] = {{{-1, 0}, {-2, 0}}, {{0, -1}, {0, -2}}, {{0, 1}, {0, 2}},
                                        {{1, 0}, {2, 0}},   {{0, -1}, {0, 1}},  {{-1, 0}, {1, 0}}};
    for (const auto& [a, b] : PAIRS) {
        if (kindAt(cell + a) == kind && kindAt(cell + b) == kind) return true;
    }
    return false;
}

// Everything that a board has to resolve: runs of one colour, swapped bombs, drop-downs in the last row.
// `swapped` is null for the search after a fall.
Matches searchMatch3(const TileMatrix& tiles, const SwappedPair* swapped);
