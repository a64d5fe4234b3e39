#include "rules/PieceHits.hpp"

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

void logHit(Rules& loc, const Tile& piece, int left) {
    if (loc.log) loc.log->hit(loc.timeline.now(), piece, left);
}

// Once for each match, which it swallows whole.
void feedSock(Rules& loc, Tile& sock, MatchData& match) {
    if (std::find(match.tiles.begin(), match.tiles.end(), sock.id) != match.tiles.end()) return;
    match.tiles.push_back(sock.id);
    match.goesToSock = true;
    loc.actionHandler.addAction(std::make_unique<SockAction>(loc, &sock, match.coordinates));
    logHit(loc, sock, sock.startCount);
}

void lightCandle(Rules& loc, Tile& candle) {
    if (candle.isFired) return;
    candle.isFired = true;
    logHit(loc, candle, 0);
    loc.tell(&BoardShow::candleLit, candle);
    loc.playSound(BoardSound::candle);
    loc.addCountToOtherTask(TILE_CANDLE, true, true);
}

void hitBag(Rules& loc, Tile& bag) {
    ++bag.matchedCount;
    ++loc.bagCountIndexGrabbed;
    logHit(loc, bag, Tile::HITS - bag.matchedCount);
    loc.tell(&BoardShow::bagHit, bag);
    loc.playSound(bag.isMatchedFully() ? BoardSound::giftFinalOpen : BoardSound::giftOpen);
    if (!bag.isMatchedFully()) return;
    bag.detonated = true;
    loc.actionHandler.startAction<FlyingBagAction>(&bag);
}

void hitRock(Rules& loc, Tile& rock) {
    logHit(loc, rock, rock.rockNum - 1);
    loc.actionHandler.startAction<MatchNearTreeAction>(&rock);
}

// It is lit at its tail; a blast lights it from any side.
void lightFirecracker(Rules& loc, Tile& firecracker, Direction side) {
    static constexpr Direction TAILS[] = {Direction::left, Direction::up, Direction::right, Direction::down};
    if (side != Direction::all && side != TAILS[firecracker.tileNum - FIRECRACKER_RIGHT]) return;
    ++firecracker.matchedCount;
    ++loc.firecrackerCountIndexGrabbed;
    logHit(loc, firecracker, Tile::HITS - firecracker.matchedCount);
    loc.tell(&BoardShow::firecrackerLit, firecracker);
    loc.playSound(firecracker.isMatchedFully() ? BoardSound::fireworksActive : BoardSound::fireworksLight);
    if (!firecracker.isMatchedFully()) return;
    firecracker.detonated = true;
    loc.actionHandler.startAction<FirecrackerAction>(&firecracker);
}

// Once in each action step, however many matches touch the seat.
void hitSnowman(Rules& loc, Tile& seat) {
    Snowman& snowman = seat.snowman;
    if (!seat.hasSnowman || snowman.lastMatchedMoveNum >= loc.actIndex) return;
    ++snowman.matchedCount;
    snowman.lastMatchedMoveNum = loc.actIndex;
    ++loc.snowmanCountIndexGrabbed;
    logHit(loc, seat, snowman.leftCount());
    loc.tell(&BoardShow::snowmanHit, seat);
    if (snowman.isMatchedFully()) {
        seat.hasSnowman = false;
        loc.actionHandler.startAction<FlyingSnowmanElementAction>(&seat);
    } else if (Tile* other = NewPlaceForSnowmanAction::chooseSeat(loc)) {
        loc.actionHandler.startAction<NewPlaceForSnowmanAction>(&seat, other);
    }
}

void putPropagatorToSleep(Rules& loc, Tile& propagator) {
    const bool wasAwake = propagator.index >= 2;
    propagator.index = 0;
    propagator.waitingForNewMinion = false;
    logHit(loc, propagator, 0);
    loc.tell(&BoardShow::propagatorHit, propagator, wasAwake);
    loc.playSound(BoardSound::hitSnowmachine);
}

// Its propagator makes no other at the end of this move.
void hitMinion(Rules& loc, Tile& minion, bool manually) {
    for (Cell cell : loc.cells()) {
        Tile* propagator = loc.tileAt(cell);
        if (propagator && propagator->id == minion.propagatorId)
            propagator->moveNum = manually ? loc.leftMoves : loc.leftMoves + 1;
    }
    minion.detonated = true;
    logHit(loc, minion, 0);
    loc.actionHandler.startAction<MinionDisappearingAction>(&minion);
}

} // namespace

void checkOnNeighborAction(Rules& loc, MatchData& match, bool areSocks, bool manually) {
    for (Cell place : loc.cells()) {
        Tile* piece = loc.tileAt(place);
        if (!piece || !piece->isFixed() || isSock(piece->tileNum) != areSocks || piece->isFull) continue;
        if (piece->cell() != place) continue; // a large sock stands in several cells
        for (Cell cell : match.coordinates) {
            const Tile* tile = loc.tileAt(cell);
            if (!tile || tile->lockNum > 0 || !tile->isColor()) continue;
            if (const auto side = sideOf(*piece, cell)) tryNeighborAction(loc, piece, match, *side, manually);
        }
    }
}

void tryNeighborAction(Rules& loc, Tile* tile, MatchData& match, Direction side, bool manually) {
    if (!tile || tile->id == 0) return;
    const int kind = tile->tileNum;
    if (isSock(kind)) return feedSock(loc, *tile, match);
    if (match.goesToSock || tile->detonated) return;
    if (isRock(kind)) return hitRock(loc, *tile);
    if (isFirecracker(kind)) return lightFirecracker(loc, *tile, side);
    switch (kind) {
    case TILE_CANDLE: return lightCandle(loc, *tile);
    case RABBIT_HAT: return hitBag(loc, *tile);
    case SNOWMAN_PLACE: return hitSnowman(loc, *tile);
    case TILE_PROPAGATOR: return putPropagatorToSleep(loc, *tile);
    case TILE_MINION: return hitMinion(loc, *tile, manually);
    }
}
