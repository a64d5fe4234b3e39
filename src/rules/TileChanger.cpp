/*
 * Keeps one selected tile through presses, swipes and releases until it pairs with a neighbour or
 * fires as a bomb. A swap is shown first, exchanged in the matrix after Times::CHANGE steps and
 * then searched for matches. onMoveWithMatches or onMoveWithoutMatches has to follow, since they
 * clear isChangingProcess and _swapped.
 */
#include "rules/TileChanger.hpp"

#include "rules/Rules.hpp"

#include <algorithm>

// Accepts null, because the selected tile may have left the board and its TileRef then gives none.
void TileChanger::light(Tile* tile, bool on) {
    if (tile) loc.tell(&BoardShow::tileLit, *tile, on);
}

void TileChanger::star(Tile* tile, bool on) {
    if (tile) loc.tell(&BoardShow::tileStarred, *tile, on);
}

// The light and the star go out first, as the tile can't be reached once the reference is empty.
void TileChanger::forgetFirst() {
    light(_fSelectedTile.get(), false);
    star(_fSelectedTile.get(), false);
    _fSelectedTile = {};
    _firstTap = true;
}

void TileChanger::nullFirstTile() {
    if (_fSelectedTile.get()) forgetFirst();
}

void TileChanger::onPress(Tile& tile) {
    if (!tile.isMobile()) {
        forgetFirst();
        loc.playSound(BoardSound::badMove);
        loc.tell(&BoardShow::pressRefused, tile);
    } else if (_fSelectedTile.get() && !tile.isBonus()) {
        light(&tile, true); // the release decides
    } else {
        // A bomb comes here even when something is selected: the second press on it fires it, and
        // a press beside the selected tile swaps at once.
        onNewSelectedTile(tile);
    }
}

void TileChanger::onSwipe(Tile& tile, Direction direction) {
    // The tile the swipe came from, one step back from the one it reached.
    Tile* start = loc.tileAt(tile.cell() - offset(direction));
    if (!tile.isMobile()) {
        light(start, false);
        forgetFirst();
        if (start && start->isMobile()) refuseMove(*start, tile, offset(direction)); // else the press was refused
    } else if (_fSelectedTile.get() && start && start->isMobile()) {
        star(_fSelectedTile.get(), false);
        // The swipe counts from its own start, even if another tile was selected before.
        _fSelectedTile = start;
        onNewSelectedTile(tile);
    }
}

void TileChanger::onNewSelectedTile(Tile& tile) {
    Tile* first = _fSelectedTile.get();
    if (!first) {
        _fSelectedTile = &tile;
        light(&tile, true);
    } else if (first == &tile) {
        if (tile.isBonus() && isPossibleDoubleTap(tile.cell()))
            fire(tile);
        else
            light(&tile, true);
    } else if (!tryPair(tile)) {
        // No pair, so the new tile takes over the selection.
        _fSelectedTile = &tile;
        light(&tile, true);
    }
}

void TileChanger::onRelease(Tile* tile) {
    Tile* first = _fSelectedTile.get();
    if (!first || !tile) return;
    if (tile == first) {
        // The first tap leaves the tile selected under a star; the release of a second tap on it
        // drops the selection.
        if (_firstTap) {
            light(first, false);
            star(first, true);
            _firstTap = false;
        } else {
            forgetFirst();
        }
    } else if (!tryPair(*tile)) {
        _fSelectedTile = tile;
        star(tile, true);
    }
}

// Needs a selected tile. On false nothing has moved, and the caller selects the second tile
// instead.
bool TileChanger::tryPair(Tile& second) {
    Tile* first = _fSelectedTile.get();
    _firstTap = true;
    light(first, false);
    light(&second, false);
    star(first, false);
    const Cell from = first->cell(), to = second.cell();
    if (!areNeighbors(from, to)) {
        // The member function also asks the tip, the global one only the grid. Real neighbours
        // that the tip rules out are shown a refusal; distant tiles just change the selection.
        if (::areNeighbors(from, to)) refuseMove(*first, second, to - from); // a lesson waits for another
        return false;
    }
    // Has to come before closeTip, which clears isTip.
    if (loc.tip.isTip) loc.hintManager.onPlayerTurn(); // it showed the lesson's move, and none but that was looked for
    loc.closeTip();
    startChangeProcess(from, to);
    return true;
}

void TileChanger::refuseMove(const Tile& tile, const Tile& obstacle, Cell way) {
    loc.playSound(BoardSound::badMove);
    loc.tell(&BoardShow::moveRefused, tile, obstacle, way);
}

// While a tip names cells, only its own pair may swap, in either order. A tip with a single cell
// equals neither list, so it blocks every swap.
bool TileChanger::areNeighbors(Cell a, Cell b) const {
    if (!loc.tip.movePoints.empty()) {
        const std::vector<Cell> there{a, b}, back{b, a};
        if (loc.tip.movePoints != there && loc.tip.movePoints != back) return false;
    }
    return ::areNeighbors(a, b);
}

// A tip that names a pair blocks double taps in the same way.
bool TileChanger::isPossibleDoubleTap(Cell cell) const {
    return loc.tip.movePoints.empty() || loc.tip.movePoints == std::vector<Cell>{cell};
}

// The bomb goes off where it lies, without exchange or match search, so the move is spent here.
void TileChanger::fire(Tile& bomb) {
    forgetFirst();
    loc.closeTip();
    loc.actionHandler.handleCell(bomb.tileNum, bomb.cell(), MatchTypes::none);
    loc.hintManager.onPlayerTurn();
    loc.turn.spendMove();
}

void TileChanger::startChangeProcess(Cell first, Cell second) {
    loc.isChangingProcess = true;
    // For a swap from (2,3) to (2,4) this holds (2,4) and (2,3).
    _swapped = {second, first}; // where they will be
    loc.playSound(BoardSound::swap);
    loc.tell(&BoardShow::tilesSwap, *loc.tileAt(first), *loc.tileAt(second));
    callLater(Times::CHANGE, [this] {
        exchange();
        loc.turn.searchMatch(true);
    });
}

// Matrix and tile coordinates change together and have to agree. A second call undoes the first,
// which is how a swap without matches is taken back.
void TileChanger::exchange() {
    Tile* a = loc.tileAt(_swapped->first);
    Tile* b = loc.tileAt(_swapped->second);
    loc.tileMatrix.setValue(_swapped->first, b);
    loc.tileMatrix.setValue(_swapped->second, a);
    std::swap(a->i, b->i);
    std::swap(a->j, b->j);
}

void TileChanger::onMoveWithMatches() {
    loc.isChangingProcess = false;
    _swapped.reset();
    nullFirstTile();
}

void TileChanger::onMoveWithoutMatches() {
    loc.playSound(BoardSound::badMove);
    // The tiles have already been exchanged, so each is found at the other's old cell.
    // isChangingProcess stays set until they are back, another 18 steps.
    loc.tell(&BoardShow::tilesSwap, *loc.tileAt(_swapped->second), *loc.tileAt(_swapped->first));
    callLater(Times::CHANGE, [this] {
        exchange();
        loc.isChangingProcess = false;
        _swapped.reset();
        forgetFirst();
        loc.hintManager.startUnVisibleHintTime(); // if somebody has stopped it meanwhile: no turn ends here
    });
}
