#include "rules/Turn.hpp"

#include "rules/PieceActions.hpp"
#include "rules/Rules.hpp"

#include <utility>

bool Turn::searchMatch(bool manually) {
    auto matches = searchMatch3(loc.tileMatrix, manually ? loc.tileChanger.swapped() : nullptr);
    if (matches.empty()) {
        if (manually) loc.tileChanger.onMoveWithoutMatches();
        return false;
    }
    loc.wasRemovedMinionByMitten = false;
    loc.hintManager.onPlayerTurn();
    loc.actionHandler.handleMatches(std::move(matches), MatchTypes::none, manually);
    loc.tileChanger.onMoveWithMatches();
    if (manually) spendMove(); // not before: the propagators go by the moves left when their minions were hit
    return true;
}

void Turn::spendMove() {
    loc.wasMoveMade = true;
    loc.setLeftMoves(loc.leftMoves - 1);
    loc.tileManager.onTurn();
}

void Turn::onAllActionsEnded() {
    if (std::exchange(_actionsAfterTurn, false))
        onTurnEnded();
    else
        startFalling();
}

void Turn::startFalling() {
    ++loc.actIndex;
    _isSearchDue = true;
    loc.fallManager.startFalling();
}

void Turn::checkOnStartFalling() {
    loc.isFallingProcess = true;
    callLater(Times::FIRST_FALL, [this, actIndex = loc.actIndex] {
        if (actIndex == loc.actIndex) startFalling();
    });
}

void Turn::checkOnAllTilesAreRightPlaces() {
    if (!_isSearchDue || loc.fallManager.isFalling()) return;
    loc.isFallingProcess = false;
    _isSearchDue = false;
    // Their end starts another fall, and the search comes after that.
    if (loc.actionHandler.isRemovingProcess()) return;
    if (searchMatch(false)) return;
    if (loc.fallManager.resumeFalling())
        _isSearchDue = true;
    else
        startActionsAfterTurn();
}

void Turn::startActionsAfterTurn() {
    if (loc.wasMoveMade && !loc.wasRemovedMinionByMitten && !loc.forceBombExplode && !loc.isCompleted)
        propagatorActions();
    loc.wasMoveMade = false;
    _actionsAfterTurn = loc.actionHandler.isRemovingProcess();
    if (!_actionsAfterTurn) onTurnEnded();
}

void Turn::propagatorActions() {
    if (loc.pieceCount == 0) return;
    for (Cell cell : loc.cells()) {
        Tile* tile = loc.tileAt(cell);
        if (!tile || tile->tileNum != TILE_PROPAGATOR) continue;
        if (tile->waitingForNewMinion) {
            if (tile->moveNum != loc.leftMoves + 1) loc.actionHandler.startAction<NewMinionAction>(tile);
        } else if (++tile->index == 2) {
            tile->waitingForNewMinion = true;
            loc.tell(&BoardShow::propagatorWakes, *tile);
            loc.playSound(BoardSound::snowMachineWake);
        }
    }
}

void Turn::onTurnEnded() {
    if (loc.log) loc.log->endOfTurn(loc.timeline.now());
    loc.tell(&BoardShow::turnEnded);
    if (loc.leftMoves == 4 && !loc.isCompleted && !loc.isDefeated && !loc.isFallingProcess)
        loc.tell(&BoardShow::boosterHintDue);
    if (loc.forceBombExplode)
        loc.endOfLevel.explodeBombs();
    else
        loc.endOfLevel.checkOnLevelFinishing();
    if (loc.leftMoves == 5 && loc.preDefeatCount == 0 && !loc.isCompleted && !_wasFiveMovesShown) {
        _wasFiveMovesShown = true;
        loc.tell(&BoardShow::fiveMovesLeft);
    }
}
