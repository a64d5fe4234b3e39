#include "rules/PieceActions.hpp"

#include "rules/Rules.hpp"

#include <cmath>

PieceAction::PieceAction(Rules& rules, Tile* tile) : TileAction(rules), _tile(tile) {
    if (tile) _cell = tile->cell();
}

void PieceAction::flyToGoal(int goal) {
    if (Tile* tile = _tile.get()) {
        const int kind = tile->tileNum;
        loc.tileManager.removeTile(tile);
        loc.flights.createFlyingTile(_cell, kind, 0);
        loc.goals.addCountToOtherTask(goal, false, true, loc.show);
    }
    callLater(Times::FINISH_DELAY, END);
}

DropDownAction::DropDownAction(Rules& rules, Cell cell) : PieceAction(rules, rules.tileAt(cell)) {}

void DropDownAction::doAction() {
    callLater(1, HIDE);
}

void DropDownAction::goOn(int what, int) {
    Tile* tile = _tile.get();
    if (what == END || !tile) {
        end();
    } else if (what == HIDE) {
        loc.show.dropDownLeaves(*tile);
        loc.playSound(BoardSound::santaChimney);
        callLater(Times::DROP_DOWN_LEAVES, LEAVE);
    } else {
        loc.tileManager.removeTile(tile);
        loc.goals.addCountToElementTask(TILE_DROPDOWN, false, loc.show);
        loc.goals.addCountToElementTask(TILE_DROPDOWN, true, loc.show);
        loc.tileManager.dropDownIndex = 0;
        callLater(Times::DROP_DOWN_FINISH, END);
    }
}

SockAction::SockAction(Rules& rules, Tile* sock, const std::vector<Cell>& cells)
    : PieceAction(rules, sock), _sockId(sock->id) {
    for (Cell cell : cells) {
        const Tile* tile = rules.tileAt(cell);
        if (tile && tile->lockNum == 0) _tiles.push_back({tile->tileNum, cell});
    }
}

void SockAction::doAction() {
    callLater(1, FEED);
}

void SockAction::goOn(int what, int) {
    if (what == FEED) {
        feed();
    } else if (what == SOUND) {
        loc.playSound(BoardSound::inSock);
    } else if (what == ARRIVE) {
        arrive();
    } else if (const Tile* sock = _tile.get(); !sock || sock->flyingTileCount == 0) {
        // Whoever else fed this sock meanwhile has waited for the last tile too.
        for (const auto& action : loc.actionHandler.actions()) {
            auto* other = dynamic_cast<SockAction*>(action.get());
            if (other && other->_sockId == _sockId && !other->isEnded) other->end();
        }
    }
}

void SockAction::feed() {
    Tile* sock = _tile.get();
    if (!sock || _tiles.empty()) {
        end();
        return;
    }
    for (int k = 0; k < int(_tiles.size()); ++k) {
        const int delay = k * Times::SOCK_TILE_GAP;
        ++sock->flyingTileCount;
        callLater(delay + Times::SOCK_TILE_FLIES + Times::SOCK_TILE_SOUND, SOUND);
        callLater(delay + Times::SOCK_TILE_FLIES + Times::SOCK_TILE_SINKS, ARRIVE);
        loc.show.tileFliesIntoSock(*sock, _tiles[k].colorNum, _tiles[k].cell, delay);
    }
}

void SockAction::arrive() {
    Tile* sock = _tile.get();
    if (!sock) {
        callLater(Times::SOCK_FED, FED);
        return;
    }
    if (sock->startCount > 0) {
        ++loc.sockCountIndexGrabbed;
        --sock->startCount;
    }
    loc.show.sockCounted(*sock);
    if (--sock->flyingTileCount > 0) return;
    if (sock->startCount == 0 && !sock->isFull) {
        sock->isFull = true;
        loc.actionHandler.startAction<FlyingSockAction>(sock);
    }
    callLater(Times::SOCK_FED, FED);
}

void FlyingSockAction::doAction() {
    callLater(Times::SOCK_LEAVES, LEAVE);
}

void FlyingSockAction::goOn(int what, int) {
    if (what == LEAVE)
        flyToGoal(TaskData::SOCKS);
    else
        end();
}

void FlyingBagAction::doAction() {
    callLater(Times::BAG_LEAVES, LEAVE);
}

void FlyingBagAction::goOn(int what, int) {
    if (what == LEAVE)
        flyToGoal(TaskData::RABBIT_HAT);
    else
        end();
}

void FirecrackerAction::doAction() {
    callLater(Times::FIRECRACKER_LEAVES, LEAVE);
}

void FirecrackerAction::goOn(int what, int) {
    Tile* tile = _tile.get();
    if (what == END || !tile) {
        end();
        return;
    }
    loc.show.firecrackerFlies(*tile);
    loc.tileManager.removeTile(tile);
    loc.goals.addCountToOtherTask(TaskData::FIRECRACKER_LEFT, true, true, loc.show);
    callLater(Times::FINISH_DELAY, END);
}

void FlyingGiftAction::doAction() {
    loc.show.giftFreed(loc.gifts[_gift]);
    callLater(Times::GIFT_POPS, POP);
    callLater(Times::GIFT_LEAVES, LEAVE);
}

void FlyingGiftAction::goOn(int what, int) {
    if (what == POP) {
        loc.playSound(BoardSound::present);
        return;
    }
    if (what == END) {
        end();
        return;
    }
    loc.flights.createFlyingGift(loc.gifts[_gift], _delay);
    loc.goals.addCountToOtherTask(TaskData::GIFT, false, true, loc.show);
    callLater(Times::FINISH_DELAY, END);
}

void MatchNearTreeAction::doAction() {
    callLater(Times::FINISH_DELAY);
    Tile* rock = _tile.get();
    if (!rock) return;
    --rock->rockNum;
    loc.show.rockHit(*rock);
    loc.playSound(BoardSound::wallBreaking);
    if (rock->rockNum <= 0) loc.tileManager.removeTile(rock);
}

Tile* NewPlaceForSnowmanAction::chooseSeat(Rules& rules) {
    std::vector<Tile*> free;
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
    loc.show.snowmanMoves(*from, *_to, steps);
    loc.playSound(BoardSound::hitSnowman);
    callLater(steps);
}

void FlyingSnowmanElementAction::doAction() {
    callLater(1, LEAVE);
}

void FlyingSnowmanElementAction::goOn(int what, int) {
    if (what == END) {
        end();
        return;
    }
    if (const Tile* seat = _tile.get()) loc.show.snowmanLeaves(*seat);
    loc.flights.createFlyingTile(_cell, TaskData::SNOWMAN_PLACE, 0);
    loc.goals.addCountToOtherTask(TaskData::SNOWMAN_PLACE, false, true, loc.show);
    callLater(Times::FINISH_DELAY, END);
}

std::vector<Cell> NewMinionAction::findTargets(const Rules& rules, Cell propagator) {
    static constexpr Cell AROUND[] = {{0, -1}, {-1, -1}, {-1, 0}, {-1, 1}, {0, 1}, {1, 1}, {1, 0}, {1, -1}};
    std::vector<Cell> targets;
    for (Cell near : AROUND) {
        const Cell cell = propagator + near;
        const Tile* tile = rules.tileAt(cell);
        if (rules.isPlayable(cell.i, cell.j) && (!tile || tile->isBonus() || (tile->isColor() && tile->lockNum == 0)))
            targets.push_back(cell);
    }
    return targets;
}

void NewMinionAction::doAction() {
    callLater(Times::MINION_STARTS, SHOOT);
}

void NewMinionAction::goOn(int what, int) {
    Tile* propagator = _tile.get();
    if (what == SHOOT) {
        const auto targets = findTargets(loc, _cell);
        if (targets.empty() || loc.isCompleted) {
            end();
            return;
        }
        _target = targets.front();
        loc.show.propagatorShoots(*propagator, _target);
        callLater(Times::PROPAGATOR_SHOOTS, THROW);
        return;
    }
    if (what == THROW) {
        loc.playSound(BoardSound::snowMachine);
        callLater(Times::SNOWBALL, ARRIVE);
        return;
    }
    loc.tileManager.createTile(_target, TILE_MINION, Entry::appears)->propagatorId = propagator->id;
    end();
}

void MinionDisappearingAction::doAction() {
    callLater(Times::MINION_STARTS, LEAVE);
}

void MinionDisappearingAction::goOn(int what, int) {
    Tile* minion = _tile.get();
    if (what == LEAVE && minion) {
        loc.show.minionVanishes(*minion);
        loc.playSound(BoardSound::snowClear);
        callLater(Times::MINION_VANISHES, END);
        return;
    }
    loc.tileManager.manuallyRemoveTile(minion);
    end();
}
