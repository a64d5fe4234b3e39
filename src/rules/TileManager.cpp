/*
 * Makes tiles, puts them into the matrix, takes them off and uses their memory again. A tile comes
 * from _free with a fresh id, goes to _gone with id 0 when it leaves, and returns to _free only in
 * freeTiles. Until then its other fields can still be read. Removing a colour tile or a bomb also
 * takes a layer of snow, and the last layer of a cell may set gifts free.
 */
#include "rules/TileManager.hpp"

#include "rules/PieceActions.hpp"
#include "rules/Rules.hpp"

int TileManager::getRandomTileColor() {
    // This range replaces the level's own colours, and both ends are included.
    if (loc.forceBombExplode) return loc.getRandomInt(1, 6);
    return loc.levelData.colors[loc.random.below(int(loc.levelData.colors.size()))];
}

Tile* TileManager::newTile(Cell cell, int kind) {
    if (_free.empty()) {
        // A deque doesn't move its elements when it grows at the end, so pointers to tiles stay
        // valid.
        _free.push_back(&_tiles.emplace_back());
        _tiles.back().slot = int(_tiles.size()) - 1;
    }
    Tile* tile = _free.back();
    _free.pop_back();
    *tile = {.slot = tile->slot};
    // Ids start at 1, because 0 means gone. A TileRef to the former tile in this memory no longer
    // matches and gives null.
    tile->id = ++_lastId;
    tile->i = cell.i;
    tile->j = cell.j;
    tile->tileNum = kind;
    return tile;
}

void TileManager::put(Tile& tile) {
    for (int i = tile.i; i < tile.i + tile.rows(); ++i) {
        for (int j = tile.j; j < tile.j + tile.cols(); ++j) {
            // Whatever lies in a covered cell leaves first, and a large piece leaves all its
            // cells. A SOCK_BIG at (2,1) covers rows 2 to 4 and columns 1 and 2.
            if (Tile* old = loc.tileMatrix.getValue(i, j)) takeOff(*old, Exit::hidden);
            loc.tileMatrix.setValue(i, j, &tile);
        }
    }
    loc.pieceCount += tile.isFixed();
}

void TileManager::takeOff(Tile& tile, Exit exit) {
    for (int i = tile.i; i < tile.i + tile.rows(); ++i) {
        for (int j = tile.j; j < tile.j + tile.cols(); ++j) {
            // A cell that already holds another tile is left alone.
            if (loc.tileMatrix.getValue(i, j) == &tile) loc.tileMatrix.setValue(i, j, nullptr);
        }
    }
    loc.pieceCount -= tile.isFixed();
    loc.dropDownOnStageCount -= tile.isDropDown();
    if (tile.tileNum == SNOWMAN_PLACE) std::erase(loc.snowmanPlaces, &tile);
    loc.fallManager.onTileGone(tile);
    loc.tell(&BoardShow::tileGone, tile, exit);
    // Comes after the fall manager and the shows have been told, so that they still see the tile
    // with its id.
    tile.id = 0;
    _gone.push_back(&tile);
}

void TileManager::freeTiles() {
    _free.insert(_free.end(), _gone.begin(), _gone.end());
    _gone.clear();
}

Tile* TileManager::createTile(Cell cell, int kind, Entry entry, int lockNum) {
    Tile* tile = newTile(cell, kind);
    tile->lockNum = lockNum;
    put(*tile);
    loc.tell(&BoardShow::tileMade, *tile, entry);
    return tile;
}

Tile* TileManager::createItem(const OtherTileData& item) {
    Tile* tile = newTile({item.i, item.j}, item.kind());
    const int kind = tile->tileNum;
    if (isSock(kind)) tile->startCount = item.sockCount;
    // The kinds of rock have a gap: TILE_ROCK1 to TILE_ROCK3 give 1 to 3 hits, TILE_ROCK4 and
    // TILE_ROCK5 give 4 and 5.
    if (isRock(kind)) tile->rockNum = kind <= TILE_ROCK3 ? kind - TILE_ROCK1 + 1 : kind - TILE_ROCK4 + 4;
    if (kind == TILE_PROPAGATOR) {
        tile->waitingForNewMinion = true;
        // sockCount has another meaning for each kind: tiles needed by a sock, a yes or no here,
        // hits needed by the guest of a seat.
        tile->hasMinions = item.sockCount == 1;
    }
    if (kind == SNOWMAN_PLACE) {
        loc.snowmanPlaces.push_back(tile);
        tile->hasSnowman = item.hasSnowman;
        tile->snowman.count = item.sockCount;
    }
    // takeOff counts drop-downs down but put doesn't count them up, so whoever brings one in does
    // it.
    loc.dropDownOnStageCount += tile->isDropDown();
    put(*tile);
    loc.tell(&BoardShow::tileMade, *tile, Entry::start);
    return tile;
}

Tile* TileManager::createTileForFalling(int j) {
    int kind = 0;
    // With dropDownValue 3, three other refills raise dropDownIndex from 0 to 3 and the fourth is
    // a drop-down, provided that some are left and the board has room for one more. Then a new gap
    // is drawn.
    if (loc.dropDownOnStageCount < loc.levelData.maxOnStage && loc.leftAdditionDropDownCount > 0 &&
        loc.dropDownIndex >= loc.dropDownValue) {
        kind = TILE_DROPDOWN;
        --loc.leftAdditionDropDownCount;
        ++loc.dropDownOnStageCount;
        loc.dropDownIndex = 0;
        loc.dropDownValue = loc.getRandomInt(loc.levelData.minMoves, loc.levelData.maxMoves);
    } else {
        ++loc.dropDownIndex;
        const auto& fixedColors = loc.options.fixedFallingTiles;
        // Prescribed colours are used up first, one for each refill that is no drop-down. An entry
        // of 0 or less leaves the choice to chance.
        if (_fixedTileCount < int(fixedColors.size())) kind = fixedColors[_fixedTileCount++];
        if (kind <= 0) kind = getRandomTileColor();
    }
    Tile* tile = createTile({0, j}, kind, Entry::above);
    loc.fallManager.startMove(*tile);
    if (loc.log) loc.log->refill(loc.timeline.now(), *tile);
    return tile;
}

// Neither uses up a prescribed colour nor counts towards the next drop-down, and starts no fall.
Tile* TileManager::createInnerTile(Cell cell) {
    Tile* tile = createTile(cell, getRandomTileColor(), Entry::above);
    if (loc.log) loc.log->refill(loc.timeline.now(), *tile);
    return tile;
}

// The old tile is taken off by put, whatever its lock, and the snow stays.
void TileManager::forceChangeTile(Cell cell, int kind) {
    createTile(cell, kind, Entry::grows);
}

void TileManager::breakLock(Tile& tile) {
    --tile.lockNum;
    loc.tell(&BoardShow::lockBroken, tile);
    loc.playSound(BoardSound::lockBreaking);
}

void TileManager::removeTile(Tile* tile, Exit exit) {
    // A tile hit twice in one step is ignored the second time, as its id is 0 by then.
    if (!tile || tile->id == 0) return;
    if (tile->lockNum > 0) {
        breakLock(*tile);
        return;
    }
    takeOff(*tile, exit == Exit::matched && !tile->isColor() ? Exit::hidden : exit);
    // The tile is off the board, but its kind and cell stay readable until freeTiles.
    if (tile->isColor() || tile->isBonus()) clearSnow(tile->cell());
}

void TileManager::manuallyRemoveTile(Tile* tile, Exit exit) {
    if (tile && tile->id != 0) takeOff(*tile, exit);
}

void TileManager::clearSnow(Cell cell) {
    BackTile back = loc.backMatrix.getValue(cell);
    if (back.matchNum == 0) return;
    --back.matchNum;
    loc.backMatrix.setValue(cell, back);
    loc.tell(&BoardShow::snowCleared, cell, back.matchNum);
    // Going from 2 layers to 1 can't free a gift, so only the last one asks.
    if (back.matchNum == 0) checkOnGifts();
}

void TileManager::checkOnGifts() {
    for (int k = 0; k < int(loc.gifts.size()); ++k) {
        Gift& gift = loc.gifts[k];
        if (gift.isWaitingForRemove) continue;
        bool isCovered = false;
        for (int i = gift.i; i < gift.i + gift.rows(); ++i) {
            for (int j = gift.j; j < gift.j + gift.cols(); ++j) {
                const BackTile back = loc.backMatrix.getValue(i, j);
                isCovered |= back.matchNum > 0;
                // The gift is announced once, at its first playable cell without snow.
                if (!back.isPlayable || back.matchNum > 0 || gift.startedMoving) continue;
                gift.startedMoving = true;
                loc.tell(&BoardShow::giftMoves, gift);
            }
        }
        // It leaves only when none of its cells has snow.
        if (isCovered) continue;
        gift.isWaitingForRemove = true;
        loc.actionHandler.startAction<FlyingGiftAction>(k, _giftDelay);
        // Gifts freed in the same turn leave one after another, with delays of 0, 6 and 12 steps;
        // onTurn starts again at 0.
        _giftDelay += Times::GIFT_GAP;
    }
}
