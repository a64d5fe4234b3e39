#include "rules/PieceActions.hpp"

#include "rules/Rules.hpp"

#include <cmath>

PieceAction::PieceAction(Rules& rules, Tile* tile) : TileAction(rules), _tile(tile) {
    if (tile) _cell = tile->cell();
}

void PieceAction::flyToGoal(int goal) {
    endLater();
    Tile* tile = _tile.get();
    if (!tile) return;
    const int kind = tile->tileNum;
    loc.tileManager.removeTile(tile);
    loc.flights.createFlyingTile(_cell, kind, 0);
    loc.addCountToOtherTask(goal, false, true);
}

void DropDownAction::doAction() {
    callLater(1, [this] { hide(); });
}

void DropDownAction::hide() {
    const Tile* tile = _tile.get();
    if (!tile) return end();
    loc.tell(&BoardShow::dropDownLeaves, *tile);
    loc.playSound(BoardSound::santaChimney);
    callLater(Times::DROP_DOWN_LEAVES, [this] { leave(); });
}

void DropDownAction::leave() {
    Tile* tile = _tile.get();
    if (!tile) return end();
    loc.tileManager.removeTile(tile);
    loc.addCountToElementTask(TILE_DROPDOWN);
    loc.addCountToOtherTask(TILE_DROPDOWN, true, false);
    loc.dropDownIndex = 0;
    endLater(Times::DROP_DOWN_FINISH);
}

SockAction::SockAction(Rules& rules, Tile* sock, const Cells& cells) : PieceAction(rules, sock), _sockId(sock->id) {
    for (Cell cell : cells) {
        const Tile* tile = rules.tileAt(cell);
        if (tile && tile->lockNum == 0) _tiles.push_back({tile->tileNum, cell});
    }
}

void SockAction::doAction() {
    callLater(1, [this] { feed(); });
}

void SockAction::feed() {
    Tile* sock = _tile.get();
    if (!sock || _tiles.empty()) return end();
    int delay = 0;
    for (const SockMatchData& tile : _tiles) {
        ++sock->flyingTileCount;
        const int inside = delay + Times::SOCK_TILE_FLIES;
        callLater(inside + Times::SOCK_TILE_SOUND, [this] { loc.playSound(BoardSound::inSock); });
        callLater(inside + Times::SOCK_TILE_SINKS, [this] { arrive(); });
        loc.tell(&BoardShow::tileFliesIntoSock, *sock, tile.colorNum, tile.cell, delay);
        delay += Times::SOCK_TILE_GAP;
    }
    _tiles.clear();
}

void SockAction::arrive() {
    Tile* sock = _tile.get();
    if (sock) {
        if (sock->startCount > 0) {
            ++loc.sockCountIndexGrabbed;
            --sock->startCount;
        }
        loc.tell(&BoardShow::sockCounted, *sock);
        if (--sock->flyingTileCount > 0) return;
        if (sock->startCount == 0 && !sock->isFull) {
            sock->isFull = true;
            loc.actionHandler.startAction<FlyingSockAction>(sock);
        }
    }
    callLater(Times::SOCK_FED, [this] { endFeeding(); });
}

// Whoever else fed this sock meanwhile has waited for the last tile too; who is about to feed it goes on.
void SockAction::endFeeding() {
    if (const Tile* sock = _tile.get(); sock && sock->flyingTileCount > 0) return;
    for (const auto& action : loc.actionHandler.actions()) {
        auto* other = dynamic_cast<SockAction*>(action.get());
        if (other && other->_sockId == _sockId && other->_tiles.empty() && !other->isEnded) other->end();
    }
}

void FlyingSockAction::doAction() {
    callLater(Times::SOCK_LEAVES, [this] { flyToGoal(TaskData::SOCKS); });
}

void FlyingBagAction::doAction() {
    callLater(Times::BAG_LEAVES, [this] { flyToGoal(TaskData::RABBIT_HAT); });
}

void FirecrackerAction::doAction() {
    callLater(Times::FIRECRACKER_LEAVES, [this] { takeOff(); });
}

void FirecrackerAction::takeOff() {
    Tile* tile = _tile.get();
    if (!tile) return end();
    loc.tell(&BoardShow::firecrackerFlies, *tile);
    loc.tileManager.removeTile(tile);
    loc.addCountToOtherTask(TaskData::FIRECRACKER_LEFT, true, true);
    endLater();
}

void FlyingGiftAction::doAction() {
    loc.tell(&BoardShow::giftFreed, loc.gifts[_gift]);
    callLater(Times::GIFT_POPS, [this] { loc.playSound(BoardSound::present); });
    callLater(Times::GIFT_LEAVES, [this] { leave(); });
}

void FlyingGiftAction::leave() {
    loc.flights.createFlyingGift(loc.gifts[_gift], _delay);
    loc.addCountToOtherTask(TaskData::GIFT, false, true);
    endLater();
}

void MatchNearTreeAction::doAction() {
    endLater();
    Tile* rock = _tile.get();
    if (!rock) return;
    --rock->rockNum;
    loc.tell(&BoardShow::rockHit, *rock);
    loc.playSound(BoardSound::wallBreaking);
    if (rock->rockNum <= 0) loc.tileManager.removeTile(rock);
}

Tile* NewPlaceForSnowmanAction::chooseSeat(Rules& rules) {
    PoolVector<Tile*> free;
    for (Tile* seat : rules.snowmanPlaces) {
        if (!seat->hasSnowman) free.push_back(seat);
    }
    return free.empty() ? nullptr : free[rules.random.below(int(free.size()))];
}

void NewPlaceForSnowmanAction::doAction() {
    Tile* from = _tile.get();
    _to->snowman = from->snowman;
    _to->hasSnowman = true;
    from->hasSnowman = false;
    const Cell way = _to->cell() - _cell;
    const int distance = int(std::hypot(way.i, way.j) * Measures::CELL);
    const int steps = inSteps((10 * Measures::CELL + distance) / double(Measures::SNOWMAN_SPEED));
    loc.tell(&BoardShow::snowmanMoves, *from, *_to, steps);
    loc.playSound(BoardSound::hitSnowman);
    endLater(steps);
}

// At once: another one may take the seat in this very step.
void FlyingSnowmanElementAction::doAction() {
    loc.tell(&BoardShow::snowmanLeaves, *_tile.get());
    loc.flights.createFlyingTile(_cell, TaskData::SNOWMAN_PLACE, 0);
    loc.addCountToOtherTask(TaskData::SNOWMAN_PLACE, false, true);
    endLater();
}

Cells NewMinionAction::findTargets(const Rules& rules, Cell propagator) {
    static constexpr Cell AROUND[] = {{0, -1}, {-1, -1}, {-1, 0}, {-1, 1}, {0, 1}, {1, 1}, {1, 0}, {1, -1}};
    Cells targets;
    for (Cell near : AROUND) {
        const Cell cell = propagator + near;
        const Tile* tile = rules.tileAt(cell);
        if (rules.isPlayable(cell) && (!tile || tile->isBonus() || (tile->isColor() && tile->lockNum == 0)))
            targets.push_back(cell);
    }
    return targets;
}

void NewMinionAction::doAction() {
    callLater(Times::MINION_STARTS, [this] { shoot(); });
}

void NewMinionAction::shoot() {
    const auto targets = findTargets(loc, _cell);
    if (targets.empty() || loc.isCompleted) return end();
    const Cell target = targets.front();
    loc.tell(&BoardShow::propagatorShoots, *_tile.get(), target);
    callLater(Times::PROPAGATOR_SHOOTS, [this] { loc.playSound(BoardSound::snowMachine); });
    callLater(Times::PROPAGATOR_SHOOTS + Times::SNOWBALL, [this, target] { createMinion(target); });
}

void NewMinionAction::createMinion(Cell cell) {
    loc.tileManager.createTile(cell, TILE_MINION, Entry::appears)->propagatorId = _tile.get()->id;
    end();
}

void MinionDisappearingAction::doAction() {
    callLater(Times::MINION_STARTS, [this] { vanish(); });
}

void MinionDisappearingAction::vanish() {
    const Tile* minion = _tile.get();
    if (!minion) return end();
    loc.tell(&BoardShow::minionVanishes, *minion);
    loc.playSound(BoardSound::snowClear);
    callLater(Times::MINION_VANISHES, [this] {
        loc.tileManager.manuallyRemoveTile(_tile.get());
        end();
    });
}
