/*
 * Handles the booster in the player's hand and the moves and bombs added to continue a level. The
 * hand lives in loc as takenBombNum (-1 for none) and isTakenMitten, of which take() lets one be
 * set at a time; useOn() spends it on a tile, at once for a bomb and after a delay for the mitten.
 * Continuing is a chain of delayed calls, from startContinue() through addMove() and
 * placeNextBomb() to endContinue(), with isContinuing set throughout.
 */
#include "rules/Boosters.hpp"

#include "rules/Rules.hpp"

bool Boosters::take(int booster) {
    if (booster < 1 || booster > MITTEN) return false;
    if (loc.takenBombNum != -1 || loc.isTakenMitten || loc.hasEnded()) return false;
    if (booster == MITTEN) {
        loc.isTakenMitten = true;
        loc.isUsedAtLeastABooster = true;
        loc.tileChanger.nullFirstTile();
    } else {
        // Boosters 1 to 3 follow the order of the bomb kinds: 1 gives TILE_BOMB1 and 3 gives
        // TILE_BOMB1 + 2.
        loc.takenBombNum = TILE_BOMB1 + booster - 1;
    }
    ++loc.boostersUsed[booster - 1];
    loc.tell(&BoardShow::handChanged);
    loc.closeTip();
    return true;
}

void Boosters::giveBack() {
    // Once the mitten is on its way to a tile it can't be put back; strike() empties the hand.
    if (loc.isHammerProcess) return;
    loc.takenBombNum = -1;
    loc.isTakenMitten = false;
    loc.tell(&BoardShow::handChanged);
}

// A refused tile also returns true: the tap was meant for the booster, which stays in the hand for
// another try.
bool Boosters::useOn(Tile& tile) {
    if (loc.isTakenMitten) {
        const bool isRefused = isSock(tile.tileNum) || tile.isDropDown() || tile.isBonus() || tile.isFired ||
                               (tile.tileNum == SNOWMAN_PLACE && !tile.hasSnowman);
        if (isRefused)
            loc.tell(&BoardShow::notAllowed, tile);
        else
            startMitten(tile);
        return true;
    }
    if (loc.takenBombNum == -1) return false;
    if (tile.isColor() && tile.lockNum == 0)
        setBomb(tile);
    else
        loc.tell(&BoardShow::notAllowed, tile);
    return true;
}

void Boosters::setBomb(Tile& tile) {
    // Must come before the reset, as it needs the kind in the hand. The tile isn't used after it,
    // since its cell gets another kind.
    replaceByBomb(tile.cell(), loc.takenBombNum);
    loc.takenBombNum = -1;
    loc.isUsedAtLeastABooster = true;
    onUsed();
}

void Boosters::startMitten(Tile& tile) {
    loc.isHammerProcess = true;
    loc.tell(&BoardShow::mittenStarts, tile.cell());
    // Keeps the cell and not the tile, which may be gone when the mitten lands. strike() then hits
    // nothing, but the mitten is spent all the same.
    callLater(Times::MITTEN_STRIKES, [this, cell = tile.cell()] { strike(cell); });
}

void Boosters::strike(Cell cell) {
    loc.playSound(BoardSound::mitten);
    if (const Tile* tile = loc.tileAt(cell)) loc.actionHandler.handleCell(tile->tileNum, cell, MatchTypes::byMitten);
    loc.isTakenMitten = false;
    loc.isHammerProcess = false;
    onUsed();
}

// Both ways of spending a booster end in this. The hand must be emptied before, so that
// handChanged finds it as it now is.
void Boosters::onUsed() {
    loc.tell(&BoardShow::handChanged);
    loc.tileChanger.nullFirstTile();
    loc.turn.checkOnStartFalling();
    loc.hintManager.onPlayerTurn();
    loc.closeTip();
}

void Boosters::addExtraMove() {
    loc.movesCountAddedByAd = 1;
    callLater(Times::EXTRA_MOVE_GROWS, [this] { startContinue(1, {}); });
}

void Boosters::startContinue(int moves, std::array<int, 3> bombs) {
    _movesToAdd = moves;
    _extraBombs = bombs;
    loc.isContinuing = true;
    loc.playSound(BoardSound::extraMoves);
    loc.tell(&BoardShow::continueStarts, moves);
    callLater(Times::CONTINUE_ARRIVES, [this] { addMove(); });
}

// Adds one move per call and calls itself again. For 2 moves it runs three times, the third
// finding 0 and going on to the bombs. Just an exact 0 stops it, so the number must not start
// below that.
void Boosters::addMove() {
    if (_movesToAdd == 0) {
        callLater(Times::CONTINUE_FADE, [this] {
            if (_extraBombs != std::array<int, 3>{})
                placeNextBomb();
            else
                endContinue();
        });
        return;
    }
    --_movesToAdd;
    loc.setLeftMoves(loc.leftMoves + 1);
    loc.tell(&BoardShow::continueMoveAdded);
    callLater(Times::CONTINUE_MOVE_GAP, [this] { addMove(); });
}

void Boosters::placeNextBomb() {
    for (int k = 0; k < int(_extraBombs.size()); ++k) {
        while (_extraBombs[k] > 0) {
            // Counted down before the attempt, so that a bomb for which there is no free coloured
            // tile lapses and the loop still ends. For {2, 0, 1} two of the first kind and one of
            // the third are placed, a FINISH_DELAY after each; the fourth call finds nothing left
            // and closes the turn.
            --_extraBombs[k];
            if (!createRandomBomb(TILE_BOMB1 + k)) continue;
            callLater(Times::FINISH_DELAY, [this] { placeNextBomb(); });
            return;
        }
    }
    loc.turn.checkOnStartFalling();
    loc.hintManager.onPlayerTurn();
    endContinue();
}

bool Boosters::createRandomBomb(int kind) {
    const auto cells = loc.findTiles([](const Tile& tile) { return tile.isColor() && tile.lockNum == 0; });
    // Without this, size() - 1 would wrap round to a huge number. With five cells, a unit() of 0.1
    // gives 0.9, so index 0, and 0.5 gives 2.5, so index 2.
    if (cells.empty()) return false;
    // The first and the last are half as likely as the others.
    replaceByBomb(cells[int(loc.random.unit() * double(cells.size() - 1) + 0.5)], kind);
    loc.tileChanger.nullFirstTile();
    return true;
}

// The tile counts as hit by a bomb.
void Boosters::replaceByBomb(Cell cell, int kind) {
    // The hit goes first, while the cell still has its old kind to be counted. The cell must hold
    // a tile.
    loc.actionHandler.handleCell(loc.tileAt(cell)->tileNum, cell, MatchTypes::byBomb1);
    loc.tileManager.forceChangeTile(cell, kind);
    loc.playSound(BoardSound::putBonus);
}

void Boosters::endContinue() {
    loc.isContinuing = false;
    loc.tell(&BoardShow::continueEnded);
    if (!loc.isBusy()) loc.hintManager.startUnVisibleHintTime(); // else the end of the turn does it
}
