/*
 * Decides what a settled turn leads to. It either fires the next wave of the finale or checks
 * goals and moves, where a win starts a greeting that leads to the finale. While
 * loc.forceBombExplode is set, each further onTurnEnded goes on with the finale. Once no bomb is
 * left to fire, the spare moves are turned into bombs through timeline calls, and the level
 * completes when bombs, usable moves and flying tiles are used up.
 */
#include "rules/EndOfTurn.hpp"

#include "rules/Rules.hpp"

#include <algorithm>
#include <cmath>

void EndOfTurn::onTurnEnded() {
    if (loc.log) loc.log->endOfTurn(loc.timeline.now());
    loc.tell(&BoardShow::turnEnded);
    if (loc.leftMoves == 4 && !loc.isCompleted && !loc.isDefeated && !loc.isFallingProcess)
        loc.tell(&BoardShow::boosterHintDue);
    if (loc.forceBombExplode)
        explodeBombs();
    else
        checkOnLevelFinishing();
    // Tested after the check above, which may just have set isCompleted: a win with five moves
    // left gets no warning. Nor does a player who has been at zero moves before.
    if (loc.leftMoves == 5 && loc.preDefeatCount == 0 && !loc.isCompleted && !_wasFiveMovesShown) {
        _wasFiveMovesShown = true;
        loc.tell(&BoardShow::fiveMovesLeft);
    }
}

void EndOfTurn::checkOnLevelFinishing() {
    if (loc.hasEnded()) return;
    // Goals come before moves, so a last move that reaches them wins.
    if (loc.goals.areFinished()) {
        loc.isCompleted = true;
        // Kept now because the finale counts leftMoves down.
        loc.leftMovesAfterWinMove = loc.leftMoves;
        _isGreeting = true;
        loc.playSound(BoardSound::levelCompleted);
        loc.tell(&BoardShow::preCompleted);
        loc.timeline.call(this, Times::WON_VIEW, GREETING_ENDS);
    } else if (loc.leftMoves == 0) {
        onPreDefeat();
    } else {
        loc.hintManager.startUnVisibleHintTime();
    }
}

void EndOfTurn::onPreDefeat() {
    if (loc.isBusy()) return;
    ++loc.preDefeatCount;
    loc.tell(&BoardShow::preDefeated);
    loc.hintManager.onPlayerTurn();
    loc.isPreDefeated = true;
}

void EndOfTurn::endGreeting() {
    // A tap and the timeline can both end the greeting; the second of them finds the flag cleared
    // and does nothing.
    if (!_isGreeting) return;
    _isGreeting = false;
    if (!loc.options.hasFinale)
        complete();
    else if (loc.options.hasSafeOverlay)
        loc.tell(&BoardShow::finaleDue);
    else
        startFinale();
}

void EndOfTurn::startFinale() {
    loc.forceBombExplode = true;
    explodeBombs();
}

void EndOfTurn::complete() {
    loc.isWaitingForComplete = false;
    if (std::exchange(loc.isWon, true)) return;
    loc.tell(&BoardShow::completed);
}

void EndOfTurn::defeat() {
    if (std::exchange(loc.isDefeated, true)) return;
    loc.tell(&BoardShow::defeated);
}

// One wave of the finale. When no bomb is left the moves become bombs, and after those the level is won.
void EndOfTurn::explodeBombs() {
    // While moves are still turning into bombs a wave must not start; the last bomb to land calls
    // this again. If bombs were fired, the flag stays set for the next turn's end.
    if (isTurningMovesToBombs() || fireBombs()) return;
    loc.forceBombExplode = false;
    if (!loc.allMovesAreToBombs && loc.leftMoves > 0) {
        auto tiles = loc.findTiles([](const Tile& tile) { return tile.isColor(); });
        if (!tiles.empty()) {
            loc.forceBombExplode = true;
            loc.leftMovesAfterWin = loc.leftMovesAfterWinIndex = loc.leftMoves;
            startMovesToBombs(std::move(tiles));
            return;
        }
        loc.allMovesAreToBombs = true;
    }
    // The last tile to land completes the level instead, in Flights::onTileLanded.
    if (loc.flyingTileCount > 0)
        loc.isWaitingForComplete = true;
    else
        complete();
}

bool EndOfTurn::fireBombs() {
    // Indexed by the distance from TILE_BOMB1, so the order here must follow the numbers of the
    // bonus kinds.
    static constexpr MatchTypes TYPES[] = {MatchTypes::byBomb1, MatchTypes::byArrow, MatchTypes::byColorBomb};
    bool isFound = false;
    for (Cell cell : loc.cells()) {
        const Tile* tile = loc.tileAt(cell);
        if (!tile || !tile->isBonus() || tile->detonated) continue;
        isFound = true;
        loc.actionHandler.handleCell(tile->tileNum, cell, TYPES[tile->tileNum - TILE_BOMB1]);
    }
    return isFound;
}

void EndOfTurn::startMovesToBombs(std::vector<Cell> tiles) {
    // Shuffles the whole list, so that its first `count` cells are a random choice without
    // repeats.
    for (int i = int(tiles.size()) - 1; i >= 0; --i) std::swap(tiles[i], tiles[loc.random.below(i + 1)]);
    // With 30 moves and 20 colour tiles, 20 bombs are made and 10 moves stay for a later wave.
    const int count = std::min(loc.leftMoves, int(tiles.size()));
    _addedCount = 0;
    for (int k = 0; k < count; ++k) {
        _movesToBombs.push_back({tiles[k]});
        // Passes an index, since later push_backs may relocate the elements.
        loc.timeline.call(this, k * Times::MOVE_TO_BOMB_GAP, BOMB_STARTS, k);
    }
}

void EndOfTurn::onTime(int what, int arg) {
    switch (what) {
    case GREETING_ENDS: endGreeting(); break;
    case BOMB_STARTS: startBomb(arg); break;
    case BOMB_LANDS: placeBomb(arg); break;
    }
}

void EndOfTurn::startBomb(int index) {
    MoveToBomb& bomb = _movesToBombs[index];
    bomb.isCreated = true;
    // The move is spent at the start of the flight, not at its landing.
    loc.setLeftMoves(loc.leftMoves - 1);
    loc.tileManager.onTurn();
    const double distance = std::hypot(bomb.cell.i - Measures::PANEL_ROW, bomb.cell.j - Measures::COUNTER_COLUMN);
    const int steps = inSteps(int(distance * Measures::CELL) / double(Measures::MOVE_TO_BOMB_SPEED));
    loc.show.moveToBombStarts(bomb.cell, steps);
    loc.timeline.call(this, steps, BOMB_LANDS, index);
}

void EndOfTurn::placeBomb(int index) {
    MoveToBomb& bomb = _movesToBombs[index];
    if (std::exchange(bomb.isChanged, true)) return;
    loc.playSound(BoardSound::moveToBomb);
    Tile* tile = loc.tileAt(bomb.cell);
    // The replaced tile would be lost to its goal, so it is collected first.
    if (loc.goals.isColorInTasks(tile->tileNum)) {
        loc.flights.collect(bomb.cell, tile->tileNum, 0);
        loc.tileManager.manuallyRemoveTile(tile, Exit::collected);
    }
    loc.tileManager.forceChangeTile(bomb.cell, TILE_BOMB1);
    if (loc.leftMoves == 0) loc.allMovesAreToBombs = true;
    // Only the last landing goes on.
    if (++_addedCount < int(_movesToBombs.size())) return;
    // Pending calls hold indices into the list, so they are dropped before it is cleared. It must
    // be empty before explodeBombs, which returns at once otherwise.
    loc.timeline.forget(this);
    _movesToBombs.clear();
    explodeBombs();
}

void EndOfTurn::skipMovesToBombs() {
    for (int k = 0; k < int(_movesToBombs.size()); ++k) { // the last one placed ends them all
        if (_movesToBombs[k].isChanged) continue;
        // A bomb that has not set off must still spend its move.
        if (!_movesToBombs[k].isCreated) startBomb(k);
        placeBomb(k);
    }
}
