/*
 * Carries out what a lone bomb does once a match fires it: a blast on the cells around, four
 * arrows, or rays to the tiles of a colour. Hits go back to loc.actionHandler.handleCell(), so a
 * bomb that is hit can start an action of its own and chains arise. The detonated flag keeps such
 * chains from coming back to a bomb already at work, since canBeHit() refuses it. Arrows and rays
 * spread their work over later steps through callLater(), and so look tiles up again when a hit
 * falls due.
 */
#include "rules/BombActions.hpp"

#include "base/MathUtils.hpp"
#include "rules/Rules.hpp"

#include <cmath>

bool canBeHit(const Tile& tile) {
    return !tile.detonated && (tile.isColor() || tile.isBonus() || actsOnBonus(tile.tileNum) || tile.hasSnowman);
}

// The table runs from the near ring to the far one, so its first 8 entries are the small blast and
// all 24 the big one. Cells beyond the board's edge are not cut off; the caller has to pass over
// them, as explodeBonus() does.
Cells cellsAround(Cell cell, bool isBig) {
    static constexpr Cell AROUND[] = {{-1, 0},  {1, 0},   {0, -1}, {0, 1},  {-1, -1}, {-1, 1}, {1, -1}, {1, 1},
                                      {-2, -2}, {-2, -1}, {-2, 0}, {-2, 1}, {-2, 2},  {-1, 2}, {0, 2},  {1, 2},
                                      {2, 2},   {2, 1},   {2, 0},  {2, -1}, {2, -2},  {1, -2}, {0, -2}, {-1, -2}};
    Cells cells(AROUND, AROUND + (isBig ? 24 : 8));
    for (Cell& near : cells) near = cell + near;
    return cells;
}

BombAction::BombAction(Rules& rules, const MatchData& match)
    : TileAction(rules),
      _match(match),
      _tile(rules.tileAt(match.coordinates.front())),
      _cell(match.coordinates.front()) {}

void BombAction::explodeBonus(const Cells& cells, MatchTypes type, bool withTileEffect) {
    for (Cell cell : cells) {
        // Looked up anew for each cell, as an earlier hit in the same loop may have removed or
        // changed the tile.
        const Tile* tile = loc.tileAt(cell);
        if (tile && canBeHit(*tile)) loc.actionHandler.handleCell(tile->tileNum, tile->cell(), type, withTileEffect);
    }
}

// Lane and start are the same cell, so these arrows have nowhere to glide to. The last argument of
// the message tells a lone cross bomb (false) from one fired together with a bomb.
void BombAction::startArrows(Cell from, MatchTypes type) {
    loc.playSound(BoardSound::bomb2);
    for (Direction direction : {Direction::down, Direction::up, Direction::left, Direction::right})
        loc.actionHandler.startAction<ArrowAction>(direction, from, from, type);
    loc.tell(&BoardShow::crossBombExplodes, from, type != MatchTypes::byArrow);
}

void Bomb1Action::doAction() {
    // Stands before the early return, so that the action also ends when the bomb has gone in the
    // meantime.
    endLater();
    Tile* bomb = _tile.get();
    if (!bomb) return;
    bomb->detonated = true;
    // A long finale shows every other explosion.
    const bool isShown = loc.leftMovesAfterWin <= 5 || --loc.leftMovesAfterWinIndex % 2 != 0;
    // The bomb stays on the board during its own blast, but marked as detonated, so a chain that
    // comes back to this cell passes it over. With 8 moves left after the win the index goes to 7
    // (shown), 6 (hidden), 5 (shown); with 5 or fewer it isn't counted down at all.
    explodeBonus(cellsAround(_cell), MatchTypes::byBomb1, !loc.isCompleted);
    loc.tileManager.removeTile(bomb);
    if (!isShown) return loc.tell(&BoardShow::bombPops, _cell);
    loc.tell(&BoardShow::bombExplodes, _cell, false);
    loc.playSound(BoardSound::bomb1);
}

void Bomb2Action::doAction() {
    endLater();
    Tile* bomb = _tile.get();
    if (!bomb) return;
    bomb->detonated = true;
    loc.tileManager.removeTile(bomb);
    startArrows(_cell, MatchTypes::byArrow);
}

ArrowAction::ArrowAction(Rules& rules, Direction direction, Cell from, Cell lane, MatchTypes type)
    : TileAction(rules), _direction(direction), _from(from), _lane(lane), _type(type) {}

ArrowAction::Place ArrowAction::centre(Cell cell) {
    return {cell.j * Measures::CELL + Measures::CELL / 2, cell.i * Measures::CELL + Measures::CELL / 2};
}

// A gliding arrow begins ARROW_START ahead of the centre and takes its line when the glide is
// over; the others take it at once. _start has to be set after that shift, because fly() reckons
// the glide from it.
void ArrowAction::doAction() {
    _id = ++loc.lastArrowId;
    _place = centre(_from);
    const bool isGliding = _type == MatchTypes::byDoubleArrow;
    loc.tell(&BoardShow::arrowStarts, _id, _direction, _from, _lane, isGliding);
    if (isGliding) {
        const Cell way = offset(_direction);
        _place.x += way.j * Measures::ARROW_START;
        _place.y += way.i * Measures::ARROW_START;
        _glideSteps = Times::ARROW_GLIDE;
    } else {
        takeLine();
    }
    _start = _place;
    callLater(1, [this] { fly(); });
}

// Holds on to the tiles that are in the lane now, its first cell included. Tiles that come into
// the lane later aren't hit. A lane outside the board gives an empty line.
void ArrowAction::takeLine() {
    const Cell way = offset(_direction);
    for (Cell cell = _lane; loc.tileMatrix.contains(cell.i, cell.j); cell = cell + way) {
        if (Tile* tile = loc.tileAt(cell)) _line.push_back(tile);
    }
}

void ArrowAction::fly() {
    const Cell way = offset(_direction);
    if (_glideSteps > 0) {
        --_glideSteps;
        const Cell aside = _lane - _from;
        const int steps = Times::ARROW_GLIDE - _glideSteps;
        // Reckoned from _start and not added up step by step, so that whole-number division loses
        // nothing over the glide: in its last step, steps equals ARROW_GLIDE and the arrow is
        // exactly one cell aside.
        _place.x = _start.x + aside.j * Measures::CELL * steps / Times::ARROW_GLIDE;
        _place.y = _start.y + aside.i * Measures::CELL * steps / Times::ARROW_GLIDE;
        if (_glideSteps == 0) takeLine();
    } else {
        _place.x += way.j * Measures::ARROW_SPEED;
        _place.y += way.i * Measures::ARROW_SPEED;
    }
    // Also ends an arrow whose lane lies outside the board, as it glides over the edge. The step
    // that crosses the edge hits nothing, so the last tile must be passed before; between its
    // centre and the edge there is half a cell for that.
    if (_place.x < 0 || _place.y < 0 || _place.x > loc.colCount() * Measures::CELL ||
        _place.y > loc.rowCount() * Measures::CELL) {
        loc.tell(&BoardShow::arrowGone, _id);
        end();
        return;
    }
    hitLine();
    callLater(1, [this] { fly(); });
}

// The way from the tile's centre to the arrow, measured along the flight. Flying left (j is -1)
// with the arrow at x 40 and the tile at 50, it is (40 - 50) * -1 = 10, so the tile is passed.
// Exactly on the centre gives 0, which isn't yet.
bool ArrowAction::hasPassed(const Tile& tile) const {
    const Place there = centre(tile.cell());
    const Cell way = offset(_direction);
    return (_place.x - there.x) * way.j + (_place.y - there.y) * way.i > 0;
}

void ArrowAction::hitLine() {
    for (std::size_t k = 0; k < _line.size(); ++k) {
        const Tile* tile = _line[k].get();
        // A tile that can't be hit stays in the line and is tried again in the next step; one that
        // is hit leaves it first, so an arrow hits a tile once at most.
        if (!tile || !canBeHit(*tile) || !hasPassed(*tile)) continue;
        _line.erase(_line.begin() + k); // the one after it has its turn in the next step
        loc.tell(&BoardShow::arrowHits, _id, *tile);
        loc.actionHandler.handleCell(tile->tileNum, tile->cell(), _type);
    }
}

// Each target must hold a tile when this is called. A ray keeps the cell and the kind, not the
// tile, because the tile may be gone when it arrives.
void RayAction::startRays(Tile& bomb, const Cells& targets) {
    bomb.detonated = true;
    loc.tell(&BoardShow::colorBombStarts, bomb, _match.coordinates.size() == 2 ? _match.colorNum : 0);
    loc.playSound(BoardSound::colorBomb);
    int lastRay = 0;
    for (Cell to : targets) {
        const int distance = int(std::hypot(to.i - _cell.i, to.j - _cell.j) * Measures::CELL);
        // They leave one after the other, clockwise from those to the left.
        const int delay = inSteps(MathUtils::getAngle(_cell.j, _cell.i, to.j, to.i) * 0.001);
        const int steps = inSteps(distance / double(Measures::RAY_SPEED));
        lastRay = std::max(lastRay, delay + steps);
        callLater(delay + steps, [this, ray = Ray{to, loc.tileAt(to)->tileNum}] { onRay(ray); });
        loc.tell(&BoardShow::rayStarts, _cell, *loc.tileAt(to), delay, steps);
    }
    // Say the last ray arrives at 20, COLOR_BOMB is 50 and FINISH_DELAY 5. A bomb that leaves with
    // its last ray goes at 20 and the action ends at 25; another goes at 50 and ends then too.
    // Without targets it goes at 50 and ends at 55. The end never comes before leave().
    const bool isEarly = leavesWithLastRay() && !targets.empty();
    const int leaves = isEarly ? std::min(lastRay, Times::COLOR_BOMB) : Times::COLOR_BOMB;
    callLater(leaves, [this] { leave(); });
    endLater(targets.empty() ? leaves + Times::FINISH_DELAY : std::max(leaves, lastRay + Times::FINISH_DELAY));
}

void RayAction::leave() {
    loc.tileManager.manuallyRemoveTile(_tile.get());
}

void RayAction::onRay(Ray ray) {
    const Tile* tile = loc.tileAt(ray.cell);
    // A bomb that went off or vanished while the ray was under way must not be fired a second
    // time. For other kinds the hit is passed on with the kind remembered from the start.
    if (isBomb(ray.colorNum) && (!tile || tile->detonated)) return;
    loc.actionHandler.handleCell(ray.colorNum, ray.cell, rayType());
}

void Bomb3Action::doAction() {
    Tile* bomb = _tile.get();
    if (!bomb) {
        endLater();
        return;
    }
    // An extraColorNum of -1 means that the match names no colour; then the board's dominant one
    // is taken.
    const int colorNum = _match.extraColorNum != -1 ? _match.extraColorNum : loc.getDominateColorOnStage(false);
    startRays(*bomb, loc.findTiles([=](const Tile& tile) { return tile.tileNum == colorNum; }));
}
