#include "rules/Boosters.hpp"

#include "rules/Rules.hpp"

bool Boosters::take(int booster) {
    if (loc.takenBombNum != -1 || loc.isTakenMitten || loc.hasEnded()) return false;
    if (booster == MITTEN) {
        loc.isTakenMitten = true;
        loc.isUsedAtLeastABooster = true;
        loc.tileChanger.nullFirstTile();
    } else {
        loc.takenBombNum = TILE_BOMB1 + booster - 1;
    }
    ++loc.boostersUsed[booster - 1];
    loc.show.handChanged();
    loc.closeTip();
    return true;
}

void Boosters::giveBack() {
    if (loc.isHammerProcess) return;
    loc.takenBombNum = -1;
    loc.isTakenMitten = false;
    loc.show.handChanged();
}

bool Boosters::useOn(Tile& tile) {
    if (loc.isTakenMitten) {
        const bool isRefused = isSock(tile.tileNum) || tile.isDropDown() || tile.isBonus() || tile.isFired ||
                               (tile.tileNum == SNOWMAN_PLACE && !tile.hasSnowman);
        if (isRefused)
            loc.show.notAllowed(tile.cell());
        else
            startMitten(tile);
        return true;
    }
    if (loc.takenBombNum == -1) return false;
    if (tile.isColor() && tile.lockNum == 0)
        setBomb(tile);
    else
        loc.show.notAllowed(tile.cell());
    return true;
}

void Boosters::setBomb(Tile& tile) {
    const Cell cell = tile.cell();
    loc.actionHandler.handleCell(tile.tileNum, cell, MatchTypes::byBomb1);
    loc.wasMoveMade = false;
    loc.tileManager.forceChangeTile(cell, loc.takenBombNum);
    loc.takenBombNum = -1;
    loc.isUsedAtLeastABooster = true;
    loc.playSound(BoardSound::putBonus);
    loc.show.handChanged();
    loc.tileChanger.nullFirstTile();
    loc.tileManager.checkOnStartFalling();
    loc.hintManager.onPlayerTurn();
    loc.closeTip();
}

void Boosters::startMitten(Tile& tile) {
    _target = tile.cell();
    loc.isHammerProcess = true;
    loc.show.mittenStarts(_target);
    loc.timeline.call(this, Times::MITTEN_STRIKES, STRIKE);
}

void Boosters::strike() {
    loc.playSound(BoardSound::mitten);
    if (const Tile* tile = loc.tileAt(_target))
        loc.actionHandler.handleCell(tile->tileNum, _target, MatchTypes::byMitten);
    loc.isTakenMitten = false;
    loc.isHammerProcess = false;
    loc.wasMoveMade = false;
    loc.show.handChanged();
    loc.tileManager.checkOnStartFalling();
    loc.hintManager.onPlayerTurn();
    loc.closeTip();
}

void Boosters::startContinue(int moves, std::array<int, 3> bombs) {
    _movesToAdd = moves;
    _extraBombs = bombs;
    _hadBombs = bombs != std::array<int, 3>{};
    loc.isContinuing = true;
    loc.playSound(BoardSound::extraMoves);
    loc.show.continueStarts(moves);
    loc.timeline.call(this, Times::CONTINUE_ARRIVES, MOVE_ADDED);
}

void Boosters::addExtraMove() {
    loc.movesCountAddedByAd = 1;
    loc.timeline.call(this, Times::EXTRA_MOVE_GROWS, EXTRA_MOVE);
}

void Boosters::onTime(int what, int) {
    switch (what) {
    case STRIKE: strike(); break;
    case EXTRA_MOVE: startContinue(1, {}); break;
    case MOVE_ADDED: addMove(); break;
    case FADED:
        if (_hadBombs)
            placeNextBomb();
        else
            endContinue();
        break;
    case NEXT_BOMB: placeNextBomb(); break;
    }
}

void Boosters::addMove() {
    if (_movesToAdd == 0) {
        loc.timeline.call(this, Times::CONTINUE_FADE, FADED);
        return;
    }
    --_movesToAdd;
    loc.setLeftMoves(loc.leftMoves + 1);
    loc.show.continueMoveAdded();
    loc.timeline.call(this, Times::CONTINUE_MOVE_GAP, MOVE_ADDED);
}

void Boosters::placeNextBomb() {
    for (int k = 0; k < int(_extraBombs.size()); ++k) {
        while (_extraBombs[k] > 0) {
            --_extraBombs[k];
            if (!createRandomBomb(TILE_BOMB1 + k)) continue;
            loc.timeline.call(this, Times::FINISH_DELAY, NEXT_BOMB);
            return;
        }
    }
    loc.tileManager.checkOnStartFalling();
    loc.hintManager.onPlayerTurn();
    endContinue();
}

bool Boosters::createRandomBomb(int kind) {
    const auto cells = loc.findTiles([](const Tile& tile) { return tile.isColor() && tile.lockNum == 0; });
    if (cells.empty()) return false;
    // The first and the last are half as likely as the others.
    const Cell cell = cells[int(loc.random.unit() * double(cells.size() - 1) + 0.5)];
    loc.actionHandler.handleCell(loc.tileAt(cell)->tileNum, cell, MatchTypes::byBomb1);
    loc.wasMoveMade = false;
    loc.tileManager.forceChangeTile(cell, kind);
    loc.playSound(BoardSound::putBonus);
    loc.tileChanger.nullFirstTile();
    return true;
}

void Boosters::endContinue() {
    loc.isContinuing = false;
    loc.show.continueEnded();
    if (!loc.isBusy()) loc.hintManager.startUnVisibleHintTime(); // else the end of the turn does it
}
