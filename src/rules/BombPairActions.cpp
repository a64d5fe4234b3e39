/*
 * Fires two swapped bombs as one action, built from the blasts, arrows and rays of the single
 * bombs. Both cells of the match must still hold their tiles when an action starts, as they are
 * used without a check. Before anything else is hit, the partners are marked as detonated or taken
 * off the board, so that they don't set each other off. The match type handed on tells the handler
 * which pair a hit comes from.
 */
#include "rules/BombPairActions.hpp"

#include "rules/Rules.hpp"

#include <algorithm>

void BigBomb1Action::doAction() {
    endLater(Times::BIG_BOMB);
    for (Cell cell : _match.coordinates) loc.tileAt(cell)->detonated = true;
    // The blasts of two neighbours overlap: besides the bombs themselves, 18 cells lie in both
    // lists. Such a cell is hit a second time if it still holds a tile that can be hit.
    for (Cell cell : _match.coordinates) explodeBonus(cellsAround(cell, true), MatchTypes::byDoubleBomb1);
    for (Cell cell : _match.coordinates) loc.tileManager.removeTile(loc.tileAt(cell));
    for (Cell cell : _match.coordinates) loc.tell(&BoardShow::bombExplodes, cell, true);
    loc.tell(&BoardShow::bombPairExplodes, _match.coordinates.front(), _match.coordinates.back());
    loc.playSound(BoardSound::bomb1);
}

void BigArrowAction::doAction() {
    endLater();
    for (Cell cell : _match.coordinates) loc.tileManager.removeTile(loc.tileAt(cell));
    loc.playSound(BoardSound::bomb2);
    for (Direction direction : {Direction::up, Direction::down, Direction::left, Direction::right}) {
        const bool isUpright = offset(direction).i != 0;
        // Three lanes in four directions make twelve arrows, all starting in the first cell. For
        // up, lane -1 glides one column to the left; for left, one row up. Lane 0 glides nowhere
        // but waits out the same steps, so the three fly side by side.
        for (int lane = -1; lane <= 1; ++lane) {
            const Cell aside = isUpright ? Cell{0, lane} : Cell{lane, 0};
            loc.actionHandler.startAction<ArrowAction>(direction, _cell, _cell + aside, MatchTypes::byDoubleArrow);
        }
    }
    loc.tell(&BoardShow::crossBombExplodes, _cell, true);
}

void BombAndArrowAction::doAction() {
    endLater();
    Cell bomb = _match.coordinates[0], cross = _match.coordinates[1];
    // The player may have moved either of the two, so the order in the match doesn't tell which is
    // the cross bomb.
    if (loc.tileAt(bomb)->tileNum == TILE_BOMB2) std::swap(bomb, cross);
    loc.tileAt(bomb)->detonated = true;
    loc.tileAt(cross)->detonated = true;
    explodeBonus(cellsAround(bomb, true), MatchTypes::byBomb1AndArrow);
    loc.tell(&BoardShow::bombExplodes, bomb, true);
    loc.tell(&BoardShow::bombPairExplodes, bomb, cross);
    loc.playSound(BoardSound::bomb1);
    startArrows(cross, MatchTypes::byBomb1AndArrow);
    loc.tileManager.removeTile(loc.tileAt(bomb));
    loc.tileManager.removeTile(loc.tileAt(cross));
}

void BigBomb3Action::doAction() {
    // One bomb goes at once and the other, in the first cell, sends the rays. It must be left out
    // of its own targets, hence the comparison by address.
    loc.tileManager.removeTile(loc.tileAt(_match.coordinates[1]));
    Tile* bomb = _tile.get();
    startRays(*bomb, loc.findTiles([=](const Tile& tile) {
        return &tile != bomb && !isSock(tile.tileNum) && !tile.isDropDown() && tile.tileNum != TILE_EMPTY;
    }));
}

void BigBomb3Action::leave() {
    loc.tileManager.removeTile(_tile.get());
}

// The base class takes the match's first cell. When the partner is there, cell and tile are moved
// to the second, so that the rays start from the colour bomb.
Bomb3WithBombAction::Bomb3WithBombAction(Rules& rules, const MatchData& match) : RayAction(rules, match) {
    const Tile* first = _tile.get();
    if (first && first->tileNum == TILE_BOMB3) return;
    _cell = match.coordinates[1];
    _tile = rules.tileAt(_cell);
}

void Bomb3WithBombAction::doAction() {
    // The most frequent free colour. When the board has none of it, the next one that it has, 1 following 6.
    const int first = loc.getDominateColorOnStage(true);
    Cells targets;
    int colorNum = first;
    do {
        // Starting from 5 it tries 5, 6, 1, 2, 3, 4 and gives up on being back at 5. The targets
        // are then empty, and the bomb leaves without sending a ray.
        targets = loc.findTiles([=](const Tile& tile) { return tile.tileNum == colorNum; });
        colorNum = colorNum >= 6 ? 1 : colorNum + 1;
    } while (targets.empty() && colorNum != first);
    startRays(*_tile.get(), targets);
}

void Bomb3WithBombAction::onRay(Ray ray) {
    Tile* tile = loc.tileAt(ray.cell);
    if (!tile) return;
    // A locked tile is removed and doesn't become a bomb. A free one counts as hit first, while it
    // still has its old kind, and then takes the partner's.
    if (tile->lockNum > 0) {
        loc.tileManager.removeTile(tile);
        return;
    }
    loc.actionHandler.handleCell(tile->tileNum, ray.cell, MatchTypes::byBomb1);
    loc.tileManager.forceChangeTile(ray.cell, _match.colorNum);
}
