/*
 * Runs the fall as a chain of one-cell moves. A move changes the matrix at once and books a call
 * for its end, where checkOnFalling either starts the next move or lands the tile. _fallingCount
 * holds the number of tiles under way, and landings ask loc.turn whether all are in place. Gaps
 * under holes, which nothing can reach from above, get tiles of their own in repeated rounds.
 */
#include "rules/FallManager.hpp"

#include "rules/Rules.hpp"

void FallManager::startFalling() {
    loc.isFallingProcess = true;
    fallDownByOne();
    checkOnNewTilesInnerLevel();
}

// What slides in from the side comes unannounced.
void FallManager::announceFall() {
    for (int j = 0; j < loc.colCount(); ++j) {
        // Stays true across mobile tiles, so one gap loosens the whole stack above it, up to
        // something immobile or a hole.
        bool isOpen = false; // below
        for (int i = loc.rowCount() - 1; i >= 0; --i) {
            const Tile* tile = loc.tileMatrix.getValue(i, j);
            if (!tile)
                isOpen = loc.isPlayable(i, j);
            else if (!tile->isMobile())
                isOpen = false;
            else if (isOpen && !tile->isFalling)
                loc.tell(&BoardShow::tileLoosens, *tile);
        }
    }
}

bool FallManager::resumeFalling() {
    fallDownByOne();
    createInnerNewTiles();
    loc.isFallingProcess = isFalling();
    return isFalling();
}

void FallManager::startMove(Tile& tile) {
    // Counted once for the whole fall, however many cells it takes.
    if (!tile.isFalling) ++_fallingCount;
    tile.isFalling = true;
    // The tile may be removed during its move; the reference then yields null, and onTileGone has
    // to settle the count.
    callLater(Times::MOVE, [this, moved = TileRef(&tile)] {
        if (Tile* tile = moved.get()) checkOnFalling(*tile);
    });
}

void FallManager::moveTo(Tile& tile, Cell cell) {
    const Cell from = tile.cell();
    // The target is taken and the old cell freed before the move is seen, so other tiles already
    // decide by the new positions.
    loc.tileMatrix.setValue(from, nullptr);
    loc.tileMatrix.setValue(cell, &tile);
    tile.i = cell.i;
    tile.j = cell.j;
    startMove(tile);
    loc.tell(&BoardShow::tileFalls, tile, from);
}

void FallManager::checkOnFalling(Tile& tile) {
    if (tryMoveDown(tile) || tryMoveAside(tile, 1) || tryMoveAside(tile, -1)) {
        // Row 1 means that the top row was just left. After a slide from (0, 3) to (1, 4) the
        // search starts at column 4, then tries 5 and 3, where the gap is.
        if (tile.i == 1) createNewTileAbove(tile.j);
    } else if (tile.isFalling) {
        tile.isFalling = false;
        --_fallingCount;
        loc.tell(&BoardShow::tileLands, tile);
        loc.playSound(BoardSound::tileOnPlace);
        loc.turn.checkOnAllTilesAreRightPlaces();
    }
}

bool FallManager::tryMoveDown(Tile& tile) {
    const Cell below{tile.i + 1, tile.j};
    if (!tile.isMobile() || loc.tileAt(below) || !loc.isPlayable(below)) return false;
    moveTo(tile, below);
    return true;
}

// A tile slides past its neighbour when nothing is to be expected there: no cell, something immobile, or a gap that
// no tile from above can close.
bool FallManager::tryMoveAside(Tile& tile, int side) {
    const int i = tile.i, j = tile.j + side;
    if (!tile.isMobile() || loc.tileMatrix.getValue(i + 1, j) || !loc.isPlayable(i + 1, j)) return false;
    if (loc.isPlayable(i, j)) {
        if (const Tile* beside = loc.tileMatrix.getValue(i, j)) {
            if (beside->isMobile()) return false;
        } else {
            // A gap in the top row is filled from outside the board, so the tile waits.
            if (i == 0) return false;
            // For a tile at (4, 2) sliding right, the gap is (4, 3), and a mobile tile at (3, 2),
            // (3, 3) or (3, 4) could still fill it.
            for (int k = -1; k <= 1; ++k) {
                const Tile* above = loc.tileMatrix.getValue(i - 1, j + k);
                if (above && above->isMobile()) return false;
            }
        }
    }
    moveTo(tile, {i + 1, j});
    return true;
}

void FallManager::fallDownByOne() {
    // From the bottom up, so that a lower tile has freed its cell when the one above is tried, and
    // a column moves together. The bottom row has nowhere to fall.
    for (int i = loc.rowCount() - 2; i >= 0; --i) {
        for (int j = 0; j < loc.colCount(); ++j) {
            Tile* tile = loc.tileMatrix.getValue(i, j);
            if (tile && !tile->isFalling) checkOnFalling(*tile);
        }
    }
    for (int j = 0; j < loc.colCount(); ++j) {
        if (!loc.tileMatrix.getValue(0, j)) createNewTileAbove(j);
    }
}

void FallManager::createNewTileAbove(int j) {
    for (int column : {j, j + 1, j - 1}) {
        if (!loc.isPlayable(0, column) || loc.tileMatrix.getValue(0, column)) continue;
        loc.tileManager.createTileForFalling(column);
        return;
    }
}

void FallManager::checkOnNewTilesInnerLevel() {
    if (loc.actionHandler.isRemovingProcess()) return;
    if (!createInnerNewTiles()) loc.turn.checkOnAllTilesAreRightPlaces();
}

// Whether a tile may still come from there: from a gap that will be filled, or from something that can go.
bool FallManager::isOpenAbove(int i, int j) const {
    const Tile* tile = loc.tileMatrix.getValue(i, j);
    return tile ? canBeDestroyed(tile->tileNum) : loc.isPlayable(i, j);
}

bool FallManager::createInnerNewTiles() {
    PoolVector<Tile*> created;
    for (Cell cell : loc.cells()) {
        if (!loc.isPlayable(cell) || loc.tileAt(cell) || loc.isPlayable(cell.i - 1, cell.j)) continue;
        // One open diagonal is enough to leave the gap to tiles that slide in.
        if (isOpenAbove(cell.i - 1, cell.j - 1) || isOpenAbove(cell.i - 1, cell.j + 1)) continue;
        created.push_back(loc.tileManager.createInnerTile(cell));
    }
    for (Tile* tile : created) startMove(*tile);
    // Several callers can get here within one move; the flag keeps them to a single follow-up
    // round, which looks for gaps that the new tiles have left again.
    if (!created.empty() && !_areInnerTilesDue) {
        _areInnerTilesDue = true;
        callLater(Times::MOVE, [this] {
            _areInnerTilesDue = false;
            checkOnNewTilesInnerLevel();
        });
    }
    return !created.empty();
}
