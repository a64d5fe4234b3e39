#include "rules/MatchActions.hpp"

#include "rules/Rules.hpp"

#include <algorithm>

void MatchAction::doAction() {
    loc.playSound(BoardSound::match);
    const bool isInTasks = loc.goals.isColorInTasks(_match.colorNum);
    const Exit exit = isInTasks ? Exit::collected : _withTileEffect ? Exit::matched : Exit::hidden;
    int delay = 0;
    for (Cell cell : _match.coordinates) {
        Tile* tile = loc.tileAt(cell);
        if (!tile) continue;
        if (isInTasks && tile->lockNum == 0) {
            loc.flights.collect(cell, _match.colorNum, delay);
            delay += Times::GOAL_TILE_GAP;
        }
        loc.tileManager.removeTile(tile, exit);
    }
    endLater(delay > 0 ? Times::GOAL_MATCH : Times::FINISH_DELAY);
}

// Where the player moved a tile to, else the last cell that the run has emptied. None when every tile was locked.
Cell BonusCreationAction::chooseCell() const {
    const auto& cells = _match.coordinates;
    if (const SwappedPair* swapped = loc.tileChanger.swapped()) {
        const auto moved = std::find_if(cells.begin(), cells.end(),
                                        [&](Cell cell) { return cell == swapped->first || cell == swapped->second; });
        if (moved != cells.end()) return *moved;
    }
    const auto empty = std::find_if(cells.rbegin(), cells.rend(), [&](Cell cell) { return !loc.tileAt(cell); });
    return empty != cells.rend() ? *empty : Cell{};
}

void BonusCreationAction::doAction() {
    static constexpr BoardSound SOUNDS[] = {BoardSound::bonusCreating, BoardSound::crossBombCreating,
                                            BoardSound::colorBombCreating};
    const Cell cell = chooseCell();
    if (cell != Cell{}) loc.tileManager.createTile(cell, _match.bonusNum, Entry::grows);
    loc.playSound(SOUNDS[_match.bonusNum - TILE_BOMB1]);
    endLater();
}
