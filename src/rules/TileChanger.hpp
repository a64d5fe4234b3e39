#pragma once

#include "rules/MatchManager.hpp"
#include "rules/RulesPart.hpp"

#include <optional>

// Turns the player's presses and swipes into a selection, a swap, or a bomb fired by a double tap.
class TileChanger : public RulesPart {
public:
    using RulesPart::RulesPart;

    void onPress(Tile& tile);
    void onSwipe(Tile& tile, Direction direction); // onto this tile
    void onRelease(Tile* tile);
    void nullFirstTile();

    void onMoveWithMatches();
    void onMoveWithoutMatches();
    // The swap whose matches are being resolved. It has its own notes of the two tiles: what the player selects or
    // takes meanwhile doesn't touch it.
    const SwappedPair* swapped() const { return _swapped ? &*_swapped : nullptr; }

private:
    void onNewSelectedTile(Tile& tile);
    bool tryPair(Tile& second); // swaps the selected tile with this one, if they are a pair
    bool areNeighbors(Cell a, Cell b) const;
    bool isPossibleDoubleTap(Cell cell) const;
    void fire(Tile& bomb);
    void startChangeProcess(Cell first, Cell second);
    void exchange();
    void light(Tile* tile, bool on);
    void star(Tile* tile, bool on);
    void forgetFirst();
    void refuseMove(const Tile& tile, const Tile& obstacle, Cell way);

    TileRef _fSelectedTile;
    bool _firstTap = true; // until the first release on the selected tile has shown its star
    std::optional<SwappedPair> _swapped;
};
