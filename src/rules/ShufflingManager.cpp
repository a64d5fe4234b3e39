#include "rules/ShufflingManager.hpp"

#include "rules/Rules.hpp"

#include <algorithm>

void ShufflingManager::start() {
    loc.isShufflingProcess = true;
    ++loc.shufflingCount;
    ++_viewNum;
    loc.isShufflingViewShown = true;
    if (loc.log) loc.log->reshuffle(loc.timeline.now());
    loc.playSound(BoardSound::replaceFigures);
    loc.tell(&BoardShow::shufflingStarts);
    callLater(Times::SHUFFLE_STARTS, [this] { recolor(); });
    callLater(Times::SHUFFLE_VIEW, [this, viewNum = _viewNum] {
        if (viewNum == _viewNum && loc.isShufflingViewShown) hideView();
    });
}

void ShufflingManager::hideView() {
    loc.tell(&BoardShow::shufflingEnded);
    callLater(Times::SHUFFLE_FADE, [this] {
        loc.isShufflingViewShown = false;
        loc.shufflingCount = 0; // a reshuffle from now on begins a new row
    });
}

void ShufflingManager::recolor() {
    callLater(inSteps(Times::SHUFFLE_SPEED * (loc.rowCount() + loc.colCount())), [this] {
        loc.isShufflingProcess = false;
        loc.endOfLevel.checkOnLevelFinishing(); // searches again, unless the last move has gone meanwhile
    });
    const auto& colors = loc.levelData.colors;
    const auto kindAt = [this](Cell cell) {
        const Tile* tile = loc.tileAt(cell);
        return tile ? tile->tileNum : TILE_NONE;
    };
    for (Cell cell : loc.cells()) {
        Tile* tile = loc.tileAt(cell);
        if (!tile || !tile->isMobile() || std::find(colors.begin(), colors.end(), tile->tileNum) == colors.end())
            continue;
        // The old colour always fits: a settled board has no runs, and none is made here.
        int colorNum = 0;
        do colorNum = loc.tileManager.getRandomTileColor();
        while (colorNum != tile->tileNum && makesRun(cell, colorNum, kindAt));
        tile->tileNum = colorNum;
        loc.tell(&BoardShow::tileRecolored, *tile, inSteps(Times::SHUFFLE_SPEED * (cell.i + cell.j)));
    }
}
