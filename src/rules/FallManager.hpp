#pragma once

#include "rules/RulesPart.hpp"
#include "rules/Tile.hpp"

// Closes the gaps that removals leave: tiles fall cell by cell, new ones enter through the top row and under holes.
class FallManager : public RulesPart {
public:
    using RulesPart::RulesPart;

    void startFalling();
    void announceFall();
    // Moves what a gap has opened for only since it came to rest.
    bool resumeFalling();
    void startMove(Tile& tile); // one cell of falling
    bool isFalling() const { return _fallingCount > 0; }
    void onTileGone(const Tile& tile) { _fallingCount -= tile.isFalling; }

private:
    void checkOnFalling(Tile& tile);
    bool tryMoveDown(Tile& tile);
    bool tryMoveAside(Tile& tile, int side);
    void moveTo(Tile& tile, Cell cell);
    void fallDownByOne();
    void createNewTileAbove(int j);
    bool createInnerNewTiles();
    bool isOpenAbove(int i, int j) const;
    void checkOnNewTilesInnerLevel();

    int _fallingCount = 0;
    bool _areInnerTilesDue = false;
};
