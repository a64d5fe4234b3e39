#include "rules/ActionHandler.hpp"

#include "rules/BombActions.hpp"
#include "rules/BombPairActions.hpp"
#include "rules/MatchActions.hpp"
#include "rules/PieceActions.hpp"
#include "rules/Rules.hpp"

#include <algorithm>
#include <optional>

namespace {

// The side of a piece that a cell touches.
std::optional<Direction> sideOf(const Tile& piece, Cell cell) {
    const bool isBeside = cell.i >= piece.i && cell.i < piece.i + piece.rows();
    const bool isInColumn = cell.j >= piece.j && cell.j < piece.j + piece.cols();
    if (isInColumn && cell.i == piece.i - 1) return Direction::up;
    if (isInColumn && cell.i == piece.i + piece.rows()) return Direction::down;
    if (isBeside && cell.j == piece.j - 1) return Direction::left;
    if (isBeside && cell.j == piece.j + piece.cols()) return Direction::right;
    return {};
}

// Firecrackers are lit at their tail; a blast lights them from any side.
bool canMatch(const Tile& firecracker, Direction side) {
    static constexpr Direction TAILS[] = {Direction::left, Direction::up, Direction::right, Direction::down};
    return side == Direction::all || side == TAILS[firecracker.tileNum - FIRECRACKER_RIGHT];
}

} // namespace

void ActionHandler::handleMatches(std::vector<MatchData> matches, MatchTypes type, bool manually, bool withTileEffect) {
    for (MatchData& match : matches) {
        if (loc.pieceCount > 0) {
            checkOnNeighborAction(match, true, manually);
            if (match.goesToSock)
                takeTilesForSock(match);
            else if (match.coordinates.size() > 1)
                checkOnNeighborAction(match, false, manually);
        }
        const int points = addMainAction(match, type, manually, withTileEffect);
        if (loc.log) loc.log->match(loc.timeline.now(), match, type, points);
        if (match.coordinates.size() > 3 && !match.goesToSock)
            addAction(std::make_unique<BonusCreationAction>(loc, match));
    }
    startListed();
}

void ActionHandler::handleCell(int kind, Cell cell, MatchTypes type, bool withTileEffect) {
    std::vector<MatchData> matches;
    matches.push_back({kind, {cell}});
    handleMatches(std::move(matches), type, true, withTileEffect);
}

void ActionHandler::addAction(std::unique_ptr<TileAction> action) {
    _actions.push_back(std::move(action));
}

void ActionHandler::startBombAction(const MatchData& bomb) {
    addAction(createBombAction(bomb));
    start(*_actions.back());
}

template <class F> void ActionHandler::guard(TileAction& action, F callback) {
    try {
        callback();
    } catch (const std::exception& error) {
        action.isEnded = true;
        onActionEnded();
        loc.show.failed(std::string(action.name()) + ": " + error.what());
    }
}

void ActionHandler::start(TileAction& action) {
    action.isStarted = true;
    guard(action, [&] { action.doAction(); });
}

void ActionHandler::call(TileAction& action, int what, int arg) {
    if (!action.isEnded) guard(action, [&] { action.goOn(what, arg); });
}

// Actions that start here may list others. They are all in the one list, so a call within this one also starts what
// this one hasn't come to yet: the order of the hits rests on it.
void ActionHandler::startListed() {
    for (std::size_t k = 0; k < _actions.size(); ++k) {
        if (!_actions[k]->isStarted) start(*_actions[k]);
    }
}

void ActionHandler::endStep() {
    if (!_hasEnded) return;
    _hasEnded = false;
    std::erase_if(_actions, [this](const std::unique_ptr<TileAction>& action) {
        if (action->isEnded) loc.timeline.forget(action.get());
        return action->isEnded;
    });
    if (!_actions.empty()) return;
    if (_actionsAfterTurn) {
        _actionsAfterTurn = false;
        loc.endOfTurn.onTurnEnded();
    } else {
        loc.tileManager.onAllActionsEnded();
    }
}

std::unique_ptr<TileAction> ActionHandler::createBombAction(const MatchData& match) {
    if (match.isOne(TILE_BOMB1)) return std::make_unique<Bomb1Action>(loc, match);
    if (match.isOne(TILE_BOMB2)) return std::make_unique<Bomb2Action>(loc, match);
    if (match.isOne(TILE_BOMB3)) return std::make_unique<Bomb3Action>(loc, match);
    if (match.isPair(TILE_BOMB1, TILE_BOMB1)) return std::make_unique<BigBomb1Action>(loc, match);
    if (match.isPair(TILE_BOMB2, TILE_BOMB2)) return std::make_unique<BigArrowAction>(loc, match);
    if (match.isPair(TILE_BOMB1, TILE_BOMB2) || match.isPair(TILE_BOMB2, TILE_BOMB1))
        return std::make_unique<BombAndArrowAction>(loc, match);
    if (match.isPair(TILE_BOMB3, TILE_BOMB3)) return std::make_unique<BigBomb3Action>(loc, match);
    if (match.isPair(TILE_BOMB1, TILE_BOMB3) || match.isPair(TILE_BOMB2, TILE_BOMB3))
        return std::make_unique<Bomb3WithBombAction>(loc, match);
    return nullptr;
}

int ActionHandler::addMainAction(MatchData& match, MatchTypes type, bool manually, bool withTileEffect) {
    if (match.isOne(TILE_DROPDOWN)) {
        addAction(std::make_unique<DropDownAction>(loc, match.coordinates.front()));
        return 0;
    }
    if (auto action = createBombAction(match)) {
        addAction(std::move(action));
        return loc.addScore(match);
    }
    if (match.goesToSock) return 0;
    const int kind = match.colorNum;
    if (match.coordinates.size() == 1 && isFixedKind(kind) && !isSock(kind) && kind != TILE_EMPTY) {
        Tile* tile = loc.tileAt(match.coordinates.front());
        if (kind == TILE_MINION) {
            if (type == MatchTypes::byMitten) loc.wasRemovedMinionByMitten = true;
            if (!tile || tile->tileNum != TILE_MINION || tile->detonated) return 0;
            tile->detonated = true;
            addAction(std::make_unique<MinionDisappearingAction>(loc, tile));
        } else {
            tryNeighborAction(tile, match, Direction::all);
        }
        return 0;
    }
    addAction(std::make_unique<MatchAction>(loc, match, withTileEffect));
    return loc.addScore(match, type, manually);
}

// Lets the socks, or all other pieces, have their share of the match beside them.
void ActionHandler::checkOnNeighborAction(MatchData& match, bool areSocks, bool manually) {
    for (Cell place : loc.cells()) {
        Tile* piece = loc.tileAt(place);
        if (!piece || !piece->isFixed() || isSock(piece->tileNum) != areSocks || piece->isFull) continue;
        if (piece->cell() != place) continue; // a large sock stands in several cells
        for (Cell cell : match.coordinates) {
            const Tile* tile = loc.tileAt(cell);
            if (!tile || tile->lockNum > 0 || !tile->isColor()) continue;
            if (const auto side = sideOf(*piece, cell)) tryNeighborAction(piece, match, *side, manually);
        }
    }
}

void ActionHandler::takeTilesForSock(const MatchData& match) {
    for (Cell cell : match.coordinates) {
        Tile* tile = loc.tileAt(cell);
        if (tile && tile->lockNum > 0)
            loc.tileManager.removeTile(tile);
        else
            loc.tileManager.manuallyRemoveTile(tile);
    }
}

void ActionHandler::tryNeighborAction(Tile* tile, MatchData& match, Direction side, bool manually) {
    if (!tile || tile->id == 0) return;
    const auto log = [&](int left) {
        if (loc.log) loc.log->hit(loc.timeline.now(), *tile, left);
    };
    const int kind = tile->tileNum;
    if (isSock(kind)) {
        if (std::find(match.tiles.begin(), match.tiles.end(), tile->id) != match.tiles.end()) return;
        match.tiles.push_back(tile->id);
        match.goesToSock = true;
        addAction(std::make_unique<SockAction>(loc, tile, match.coordinates));
        log(tile->startCount);
        return;
    }
    if (match.goesToSock || tile->detonated) return;

    if (kind == TILE_CANDLE) {
        if (tile->isFired) return;
        tile->isFired = true;
        log(0);
        loc.show.candleLit(*tile);
        loc.playSound(BoardSound::candle);
        loc.goals.addCountToOtherTask(TILE_CANDLE, true, true, loc.show);
    } else if (kind == RABBIT_HAT) {
        ++tile->matchedCount;
        ++loc.bagCountIndexGrabbed;
        log(Tile::HITS - tile->matchedCount);
        loc.show.bagHit(*tile);
        loc.playSound(tile->isMatchedFully() ? BoardSound::giftFinalOpen : BoardSound::giftOpen);
        if (!tile->isMatchedFully()) return;
        tile->detonated = true;
        startAction<FlyingBagAction>(tile);
    } else if (isRock(kind)) {
        log(tile->rockNum - 1);
        startAction<MatchNearTreeAction>(tile);
    } else if (isFirecracker(kind)) {
        if (!canMatch(*tile, side)) return;
        ++tile->matchedCount;
        ++loc.firecrackerCountIndexGrabbed;
        log(Tile::HITS - tile->matchedCount);
        loc.show.firecrackerLit(*tile);
        loc.playSound(tile->isMatchedFully() ? BoardSound::fireworksActive : BoardSound::fireworksLight);
        if (!tile->isMatchedFully()) return;
        tile->detonated = true;
        startAction<FirecrackerAction>(tile);
    } else if (kind == SNOWMAN_PLACE) {
        Snowman& snowman = tile->snowman;
        if (!tile->hasSnowman || snowman.lastMatchedMoveNum >= loc.actIndex) return;
        ++snowman.matchedCount;
        snowman.lastMatchedMoveNum = loc.actIndex;
        ++loc.snowmanCountIndexGrabbed;
        log(snowman.leftCount());
        loc.show.snowmanHit(*tile);
        if (snowman.isMatchedFully()) {
            tile->hasSnowman = false;
            startAction<FlyingSnowmanElementAction>(tile);
        } else if (Tile* seat = NewPlaceForSnowmanAction::chooseSeat(loc)) {
            startAction<NewPlaceForSnowmanAction>(tile, seat);
        }
    } else if (kind == TILE_PROPAGATOR) {
        const bool wasAwake = tile->index >= 2;
        tile->index = 0;
        tile->waitingForNewMinion = false;
        log(0);
        loc.show.propagatorHit(*tile, wasAwake);
        loc.playSound(BoardSound::hitSnowmachine);
    } else if (kind == TILE_MINION) {
        for (Cell cell : loc.cells()) {
            Tile* propagator = loc.tileAt(cell);
            if (propagator && propagator->id == tile->propagatorId)
                propagator->moveNum = manually ? loc.leftMoves : loc.leftMoves + 1;
        }
        tile->detonated = true;
        log(0);
        startAction<MinionDisappearingAction>(tile);
    }
}

void ActionHandler::startActionsAfterTurn() {
    if (loc.wasMoveMade && !loc.wasRemovedMinionByMitten && !loc.forceBombExplode && !loc.isCompleted)
        propagatorActions();
    loc.wasMoveMade = false;
    startListed();
    if (_actions.empty())
        loc.endOfTurn.onTurnEnded();
    else
        _actionsAfterTurn = true;
}

void ActionHandler::propagatorActions() {
    if (loc.pieceCount == 0) return;
    for (Cell cell : loc.cells()) {
        Tile* tile = loc.tileAt(cell);
        if (!tile || tile->tileNum != TILE_PROPAGATOR) continue;
        if (tile->waitingForNewMinion) {
            if (tile->moveNum != loc.leftMoves + 1) addAction(std::make_unique<NewMinionAction>(loc, tile));
        } else if (++tile->index == 2) {
            tile->waitingForNewMinion = true;
            loc.show.propagatorWakes(*tile);
            loc.playSound(BoardSound::snowMachineWake);
        }
    }
}
