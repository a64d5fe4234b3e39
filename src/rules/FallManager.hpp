#pragma once

#include "rules/BoardClock.hpp"
#include "rules/Tile.hpp"

struct Rules;

// Closes the gaps that removals leave: tiles fall cell by cell, new ones enter through the top row and under holes.
class FallManager : public Timed {
public:
    explicit FallManager(Rules& rules) : loc(rules) {}

    void startFalling();
    // Moves what a gap has opened for only since it came to rest.
    bool resumeFalling();
    void startMove(Tile& tile); // one cell of falling
    bool isFalling() const { return _fallingCount > 0; }
    void onTileGone(const Tile& tile) { _fallingCount -= tile.isFalling; }

    void onTime(int what, int arg) override;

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

    static constexpr int INNER_TILES = -1; // calls from 0 on end the move of the tile in that slot

    Rules& loc;
    int _fallingCount = 0;
    bool _areInnerTilesDue = false;
};
