/*
 * Finds the possible moves and times the hint for an idle player. startUnVisibleHintTime books the
 * hint and searches the board at once, so a board without moves is noticed even if hints are
 * turned off. The result waits in loc.hintPoints until showHint announces it. onPlayerTurn cancels
 * both the wait and the shown hint, and must run before the time can start again.
 */
#include "rules/HintManager.hpp"

#include "rules/Rules.hpp"

#include <algorithm>

namespace {

// A tile that moves to its partner's cell makes a run with a and b.
struct Pattern {
    Cell partner, a, b;
};

// Offsets from the moving tile. By the first entry a tile at (5, 3) swaps with (4, 3) and lines up
// with (4, 4) and (4, 5). The last four jump over the partner in a straight line.
constexpr Pattern PATTERNS[] = {
    {{-1, 0}, {-1, 1}, {-1, 2}},   {{1, 0}, {1, 1}, {1, 2}},      {{0, 1}, {-1, 1}, {-2, 1}},
    {{0, -1}, {-1, -1}, {-2, -1}}, {{-1, 0}, {-1, -1}, {-1, -2}}, {{1, 0}, {1, -1}, {1, -2}},
    {{0, -1}, {1, -1}, {2, -1}},   {{0, 1}, {1, 1}, {2, 1}},      {{0, 1}, {-1, 1}, {1, 1}},
    {{-1, 0}, {-1, -1}, {-1, 1}},  {{0, -1}, {-1, -1}, {1, -1}},  {{1, 0}, {1, -1}, {1, 1}},
    {{0, 1}, {0, 2}, {0, 3}},      {{0, -1}, {0, -2}, {0, -3}},   {{1, 0}, {2, 0}, {3, 0}},
    {{-1, 0}, {-2, 0}, {-3, 0}},
};

} // namespace

PoolVector<CellPair> findHints(const TileMatrix& tiles) {
    PoolVector<CellPair> hints;
    for (int i = tiles.rowCount() - 1; i >= 0; --i) {
        for (int j = 0; j < tiles.colCount(); ++j) {
            const Tile* mover = tiles.getValue(i, j);
            if (!mover || !mover->isColor() || !mover->isMobile()) continue;
            const Cell cell{i, j};
            for (const Pattern& pattern : PATTERNS) {
                const Tile* a = tiles.getValue(cell + pattern.a);
                // The two others need not be mobile, because they stay where they are.
                if (!a || a->tileNum != mover->tileNum) continue;
                const Tile* b = tiles.getValue(cell + pattern.b);
                if (!b || b->tileNum != mover->tileNum) continue;
                const Tile* partner = tiles.getValue(cell + pattern.partner);
                if (partner && partner->isMobile()) hints.push_back({cell, cell + pattern.partner});
            }
        }
    }
    return hints;
}

PoolVector<CellPair> findSwaps(const TileMatrix& tiles) {
    auto swaps = findHints(tiles);
    const auto isBefore = [](Cell a, Cell b) { return a.i != b.i ? a.i < b.i : a.j < b.j; };
    // A swap can be found from either of its tiles. Putting the upper or left cell first makes
    // both finds equal: (5, 3) to (4, 3) becomes (4, 3) to (5, 3).
    for (auto& [from, to] : swaps) {
        if (isBefore(to, from)) std::swap(from, to);
    }
    for (Cell cell : tiles.cells()) {
        const Tile* tile = tiles.getValue(cell);
        if (!tile || !tile->isMobile()) continue;
        // Right and down are enough to meet each pair of neighbours once.
        for (Direction way : {Direction::right, Direction::down}) {
            const Tile* partner = tiles.getValue(cell + offset(way));
            if (partner && partner->isMobile() && (tile->isBonus() || partner->isBonus()))
                swaps.push_back({cell, cell + offset(way)});
        }
    }
    // std::unique drops only adjacent duplicates, so the list has to be sorted.
    std::sort(swaps.begin(), swaps.end(), [&](const CellPair& a, const CellPair& b) {
        return a.first == b.first ? isBefore(a.second, b.second) : isBefore(a.first, b.first);
    });
    swaps.erase(std::unique(swaps.begin(), swaps.end()), swaps.end());
    return swaps;
}

void HintManager::startUnVisibleHintTime() {
    if (_timeIsGoing || loc.isCompleted || loc.isDefeated || loc.tip.disableHints || loc.isShufflingProcess) return;
    // A tip's delay is held to one second at most: 3 becomes 1, 0.4 stays, and 0 or less becomes
    // 0.1.
    const double seconds =
        loc.tip.isTip ? (loc.tip.delay <= 0 ? 0.1 : std::min(loc.tip.delay, 1.)) : loc.options.hintTime;
    // A negative hintTime books the call without delay, and showHint then declines to show
    // anything.
    callLater(inSteps(std::max(seconds, 0.)), [this] { showHint(); });
    _timeIsGoing = true;
    initHintPoints();
    if (!loc.hintPoints.empty()) return;
    // Cancels the hint just booked, as showHint needs at least one point.
    onPlayerTurn();
    if (loc.shufflingCount < 5) {
        loc.shufflingManager.start();
    } else {
        loc.isDefeatAfter5Shuffling = true;
        loc.endOfLevel.defeat();
    }
}

void HintManager::initHintPoints() {
    loc.hintPoints.clear();
    // Choices in order: the tip's own move, a random run of colours, two bonus tiles side by side,
    // a single bonus tile. If nothing is found the points stay empty, which the caller takes as a
    // board without moves.
    if (!loc.tip.movePoints.empty()) {
        loc.hintPoints = loc.tip.movePoints;
        return;
    }
    if (const auto hints = findHints(loc.tileMatrix); !hints.empty()) {
        const auto& [from, to] = hints[_random.below(int(hints.size()))];
        loc.hintPoints = {from, to};
        return;
    }
    for (int i = loc.rowCount() - 1; i >= 0; --i) {
        for (int j = 0; j < loc.colCount(); ++j) {
            const Tile* bomb = loc.tileMatrix.getValue(i, j);
            if (!bomb || !bomb->isBonus()) continue;
            // Looking up and left is enough, since a pair is met from its lower or right tile.
            for (Cell near : {Cell{i - 1, j}, Cell{i, j - 1}}) {
                const Tile* other = loc.tileAt(near);
                if (!other || !other->isBonus()) continue;
                loc.hintPoints = {near, {i, j}};
                return;
            }
            // Overwritten by later finds while the search for a pair goes on, so the last one
            // visited remains: the rightmost in the highest row that has any.
            loc.hintPoints = {{i, j}};
        }
    }
}

void HintManager::showHint() {
    if (loc.hasEnded() || (loc.options.hintTime < 0 && !loc.tip.isTip)) return;
    loc.isHintShown = true;
    loc.tell(&BoardShow::hintShown, loc.hintPoints.front(), loc.hintPoints.size() > 1 ? &loc.hintPoints[1] : nullptr);
}

void HintManager::onPlayerTurn() {
    forgetCalls();
    _timeIsGoing = false;
    if (!loc.isHintShown) return;
    loc.isHintShown = false;
    loc.tell(&BoardShow::hintHidden);
}

void HintManager::setHintTime(int seconds) {
    loc.options.hintTime = seconds;
    // Read before onPlayerTurn clears it. A running wait starts over with the new time.
    const bool wasGoing = _timeIsGoing;
    onPlayerTurn();
    // A busy board would be searched with its holes; the end of the turn will start the time.
    if (wasGoing && !loc.isBusy()) startUnVisibleHintTime();
}
