#include "rules/ShufflingManager.hpp"

#include "rules/Rules.hpp"

#include <algorithm>

void ShufflingManager::start() {
    loc.isShufflingProcess = true;
    ++loc.shufflingCount;
    ++_viewNum;
    _isViewShown = true;
    if (loc.log) loc.log->reshuffle(loc.timeline.now());
    loc.playSound(BoardSound::replaceFigures);
    loc.show.shufflingStarts();
    loc.timeline.call(this, Times::SHUFFLE_STARTS, RECOLOR);
    loc.timeline.call(this, Times::SHUFFLE_VIEW, HIDE_VIEW, _viewNum);
}

void ShufflingManager::onTime(int what, int arg) {
    if (what == RECOLOR) {
        recolor();
        loc.timeline.call(this, inSteps(Times::SHUFFLE_SPEED * (loc.rowCount() + loc.colCount())), END);
    } else if (what == END) {
        loc.isShufflingProcess = false;
        loc.hintManager.startUnVisibleHintTime();
    } else if (what == HIDE_VIEW && arg == _viewNum && _isViewShown) {
        loc.show.shufflingEnded();
        loc.timeline.call(this, Times::SHUFFLE_FADE, VIEW_HIDDEN);
    } else if (what == VIEW_HIDDEN) {
        _isViewShown = false;
        loc.shufflingCount = 0; // a reshuffle from now on begins a new row
    }
}

bool ShufflingManager::fits(int i, int j, int colorNum) const {
    static constexpr Cell PAIRS[][2] = {{{0, -1}, {0, -2}}, {{-1, 0}, {-2, 0}}, {{0, 1}, {0, 2}},
                                        {{1, 0}, {2, 0}},   {{0, -1}, {0, 1}},  {{-1, 0}, {1, 0}}};
    return std::none_of(std::begin(PAIRS), std::end(PAIRS), [&](const Cell(&pair)[2]) {
        const Tile* a = loc.tileAt(Cell{i, j} + pair[0]);
        const Tile* b = loc.tileAt(Cell{i, j} + pair[1]);
        return a && b && a->tileNum == colorNum && b->tileNum == colorNum;
    });
}

void ShufflingManager::recolor() {
    const auto& colors = loc.levelData.colors;
    for (int i = 0; i < loc.rowCount(); ++i) {
        for (int j = 0; j < loc.colCount(); ++j) {
            Tile* tile = loc.tileMatrix.getValue(i, j);
            if (!tile || !tile->isMobile() || std::find(colors.begin(), colors.end(), tile->tileNum) == colors.end())
                continue;
            // The old colour always fits: a settled board has no runs, and none is made here.
            int colorNum = 0;
            do colorNum = loc.tileManager.getRandomTileColor();
            while (colorNum != tile->tileNum && !fits(i, j, colorNum));
            tile->tileNum = colorNum;
            loc.show.tileRecolored(*tile, inSteps(Times::SHUFFLE_SPEED * (i + j)));
        }
    }
}
