/*
 * Decides whether the level is won, about to be lost or goes on, and plays the finale after a win.
 * The finale runs in waves through explodeBombs(): bombs on the board go off first, then the moves
 * left over become bombs, which go off in turn, and complete() comes when neither is left. The
 * flags in loc carry the state between waves, and one-time guards let timed calls and skipping
 * meet without doing a thing twice.
 */
#include "rules/EndOfLevel.hpp"

#include "rules/Rules.hpp"

#include <algorithm>
#include <cmath>

void EndOfLevel::checkOnLevelFinishing() {
    if (loc.hasEnded()) return;
    // A test level without tasks must not be won just because there is nothing left to reach.
    const bool isEndless = loc.options.isTest && loc.goals.taskCells.empty();
    // Goals are looked at before moves, so reaching them with the last move wins.
    if (loc.goals.areFinished() && !isEndless) {
        win();
    } else if (loc.leftMoves == 0) {
        onPreDefeat();
    } else {
        loc.hintManager.startUnVisibleHintTime();
    }
}

void EndOfLevel::win() {
    loc.isCompleted = true;
    // Kept apart because the finale spends leftMoves as it makes bombs.
    loc.leftMovesAfterWinMove = loc.leftMoves;
    _isGreeting = true;
    loc.playSound(BoardSound::levelCompleted);
    loc.tell(&BoardShow::preCompleted);
    callLater(Times::WON_VIEW, [this] { endGreeting(); });
}

void EndOfLevel::onPreDefeat() {
    // While the board is busy the count of moves isn't the last word. Even past this line the
    // level isn't lost yet: isDefeated is set in defeat().
    if (loc.isBusy()) return;
    ++loc.preDefeatCount;
    loc.isPreDefeated = true;
    loc.hintManager.onPlayerTurn();
    loc.tell(&BoardShow::preDefeated);
}

void EndOfLevel::endGreeting() {
    // The greeting ends once, whether by its timer or earlier. complete() clears the flag too, so
    // a timer that comes after it does nothing.
    if (!_isGreeting) return;
    _isGreeting = false;
    if (!loc.options.hasFinale)
        complete();
    else if (loc.options.hasSafeOverlay)
        loc.tell(&BoardShow::finaleDue);
    else
        startFinale();
}

void EndOfLevel::startFinale() {
    loc.forceBombExplode = true;
    explodeBombs();
}

void EndOfLevel::complete() {
    _isGreeting = false;
    loc.isWaitingForComplete = false;
    if (std::exchange(loc.isWon, true)) return;
    loc.tell(&BoardShow::completed);
}

void EndOfLevel::defeat() {
    if (loc.isCompleted || std::exchange(loc.isDefeated, true)) return;
    loc.tell(&BoardShow::defeated);
}

// One wave of the finale. When no bomb is left the moves become bombs, and after those the level is won.
void EndOfLevel::explodeBombs() {
    // The order matters: while moves are still turning into bombs, fireBombs() isn't reached, so
    // the bombs placed so far wait for the rest.
    if (isTurningMovesToBombs() || fireBombs()) return;
    loc.forceBombExplode = false;
    if (!loc.allMovesAreToBombs && loc.leftMoves > 0) {
        auto tiles = loc.findTiles([](const Tile& tile) { return tile.isColor(); });
        if (!tiles.empty()) {
            loc.forceBombExplode = true;
            // Bomb1Action reads both numbers to choose which explosions to show, so they must be
            // set before the first move is spent.
            loc.leftMovesAfterWin = loc.leftMovesAfterWinIndex = loc.leftMoves;
            startMovesToBombs(std::move(tiles));
            return;
        }
        loc.allMovesAreToBombs = true;
    }
    // Tiles still flying put off the end; the flag records that complete() is due.
    if (loc.flyingTileCount > 0)
        loc.isWaitingForComplete = true;
    else
        complete();
}

bool EndOfLevel::fireBombs() {
    static constexpr MatchTypes TYPES[] = {MatchTypes::byBomb1, MatchTypes::byArrow, MatchTypes::byColorBomb};
    bool isFound = false;
    loc.tell(&BoardShow::finaleBlasts, true);
    for (Cell cell : loc.cells()) {
        const Tile* tile = loc.tileAt(cell);
        if (!tile || !tile->isBonus() || tile->detonated) continue;
        isFound = true;
        // The kind serves as an index into TYPES, so the bonus tiles must be the three kinds from
        // TILE_BOMB1 on. A bomb that an earlier one in this loop has set off is already marked and
        // is skipped.
        loc.actionHandler.handleCell(tile->tileNum, cell, TYPES[tile->tileNum - TILE_BOMB1]);
    }
    loc.tell(&BoardShow::finaleBlasts, false);
    return isFound;
}

void EndOfLevel::startMovesToBombs(Cells tiles) {
    // Shuffles the cells from the back, so that the first count of them are a random choice. With
    // 10 moves and 6 coloured tiles, 6 bombs are made; the other 4 moves have their turn in a
    // later wave.
    for (int i = int(tiles.size()) - 1; i >= 0; --i) std::swap(tiles[i], tiles[loc.random.below(i + 1)]);
    const int count = std::min(loc.leftMoves, int(tiles.size()));
    _addedCount = 0;
    for (int k = 0; k < count; ++k) {
        _movesToBombs.push_back({tiles[k]});
        // The index is kept, not a reference, as the list may move in memory while it grows.
        callLater(k * Times::MOVE_TO_BOMB_GAP, [this, k] { startBomb(k); });
    }
}

void EndOfLevel::startBomb(int index) {
    MoveToBomb& bomb = _movesToBombs[index];
    bomb.isCreated = true;
    // The move is spent when it leaves the counter, not when it lands, and the flight's length
    // depends on how far the cell is from there.
    loc.turn.spendMove();
    const double distance = std::hypot(bomb.cell.i - Measures::PANEL_ROW, bomb.cell.j - Measures::COUNTER_COLUMN);
    const int steps = inSteps(int(distance * Measures::CELL) / double(Measures::MOVE_TO_BOMB_SPEED));
    loc.tell(&BoardShow::moveToBombStarts, bomb.cell, steps);
    callLater(steps, [this, index] { placeBomb(index); });
}

void EndOfLevel::placeBomb(int index) {
    MoveToBomb& bomb = _movesToBombs[index];
    // skipMovesToBombs() may have placed this one ahead of its timer.
    if (std::exchange(bomb.isChanged, true)) return;
    loc.playSound(BoardSound::moveToBomb);
    Tile* tile = loc.tileAt(bomb.cell);
    // A tile of a wanted colour is collected for the goals before the bomb takes its cell.
    if (loc.goals.isColorInTasks(tile->tileNum)) {
        loc.flights.collect(bomb.cell, tile->tileNum, 0);
        loc.tileManager.manuallyRemoveTile(tile, Exit::collected);
    }
    loc.tileManager.forceChangeTile(bomb.cell, TILE_BOMB1);
    if (loc.leftMoves == 0) loc.allMovesAreToBombs = true;
    if (++_addedCount < int(_movesToBombs.size())) return;
    // Calls still waiting hold indices into the list, so they are dropped before it is emptied. It
    // must be empty before the next wave begins.
    forgetCalls();
    _movesToBombs.clear();
    explodeBombs();
}

void EndOfLevel::skipMovesToBombs() {
    for (int k = 0; k < int(_movesToBombs.size()); ++k) { // the last one placed ends them all
        if (_movesToBombs[k].isChanged) continue;
        // One that hasn't left yet must still be started, as that spends its move; placeBomb()
        // relies on leftMoves to see that none remain.
        if (!_movesToBombs[k].isCreated) startBomb(k);
        placeBomb(k);
    }
}
