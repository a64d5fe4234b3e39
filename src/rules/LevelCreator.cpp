/*
 * Builds the board of a level from its data, in steps that rely on each other. The empty grids
 * come first, then the start tiles, then the items that replace or remove some of them, and last
 * the goals. Kinds are drafted in a grid of numbers before any tile is created, so that runs can
 * be redrawn cheaply. createLevel ends by handing the board to loc.turn.
 */
#include "rules/LevelCreator.hpp"

#include "rules/PieceActions.hpp"
#include "rules/Rules.hpp"

#include <algorithm>

namespace {

constexpr int MAX_DRAWS = 15; // for a start tile that makes no run

void createBackTiles(Rules& loc) {
    const LevelData& level = loc.levelData;
    // Fresh grids drop whatever the board held; loc.cells() below already needs the new size.
    loc.tileMatrix = {level.rowCount(), level.colCount()};
    loc.backMatrix = {level.rowCount(), level.colCount()};
    for (Cell cell : loc.cells()) {
        const LevelCell record = level.cell(cell.i, cell.j);
        loc.backMatrix.setValue(cell, {record.playable, record.snow});
    }
}

void createStartTiles(Rules& loc) {
    const LevelData& level = loc.levelData;
    Grid<int> kinds(loc.rowCount(), loc.colCount());
    Grid<char> fixed(loc.rowCount(), loc.colCount());
    for (Cell cell : loc.cells()) {
        const int kind = level.cell(cell.i, cell.j).startKind;
        kinds.setValue(cell, kind == LevelCell::RANDOM_COLOR ? loc.tileManager.getRandomTileColor() : kind);
    }
    for (const OtherTileData& item : level.otherTilesData) {
        if (item.tType != ItemType::fixedTile) continue;
        // A fixed tile overrides the kind of its cell, and its mark keeps it from being redrawn.
        kinds.setValue(item.i, item.j, item.colorNum);
        fixed.setValue(item.i, item.j, true);
    }
    const auto makesRunNow = [&](Cell cell) {
        const int kind = kinds.getValue(cell);
        // Looks at the whole draft, including cells whose tiles are not created yet.
        return isColor(kind) && makesRun(cell, kind, [&](Cell near) { return kinds.getValue(near); });
    };
    for (Cell cell : loc.cells()) {
        if (kinds.getValue(cell) == TILE_NONE) continue;
        // Ends at the first draw without a run. After 15 draws the last one is kept, run or not.
        // Colours that the cell data names are redrawn too; only fixed tiles are exempt.
        for (int draw = 0; draw < MAX_DRAWS && !fixed.getValue(cell) && makesRunNow(cell); ++draw)
            kinds.setValue(cell, loc.tileManager.getRandomTileColor());
        const int lock = level.cell(cell.i, cell.j).lock;
        loc.tileManager.createTile(cell, kinds.getValue(cell), Entry::start, lock);
    }
}

void createItems(Rules& loc) {
    for (const OtherTileData& item : loc.levelData.otherTilesData) {
        if (item.tType == ItemType::fixedTile) continue;
        if (item.tType == ItemType::gift) {
            // For a gift, sockCount carries the rotation. Values outside 1 to 3, such as 0, become
            // 1.
            const bool isRotation = item.sockCount >= 1 && item.sockCount <= 3;
            loc.gifts.push_back({item.i, item.j, item.colorNum, isRotation ? item.sockCount : 1});
            // Each gift adds the snow that covers it, so the goal is known before any of it melts.
            loc.giftCountIndexGoal += loc.snowUnder(loc.gifts.back());
        } else if (item.kind() != TILE_NONE) {
            loc.tileManager.createItem(item);
        } else {
            // An item without a kind empties its cell, which is why the start tiles must exist by
            // now.
            loc.tileManager.manuallyRemoveTile(loc.tileMatrix.getValue(item.i, item.j));
        }
    }
}

void createTasks(Rules& loc) {
    const LevelData& level = loc.levelData;
    // Colour goals are added before piece goals, and this order is the panel's.
    for (const ElementTask& task : level.elementTasks) loc.goals.addTask(task.colorNum, task.count, true);
    for (const TaskData& task : getPieceTasks(level)) loc.goals.addTask(task.taskId, task.goalCount, false);
    loc.goals.countsForStars = starThresholds(level);

    // The sums count single steps, not items: a hat adds Tile::HITS, a sock item its sockCount.
    // The tests are independent, so one item may add to several sums.
    for (const OtherTileData& item : level.otherTilesData) {
        if (item.kind() == RABBIT_HAT) loc.bagCountIndexGoal += Tile::HITS;
        if (isFirecracker(item.kind())) loc.firecrackerCountIndexGoal += Tile::HITS;
        if (isSock(item.kind())) loc.sockCountIndexGoal += item.sockCount;
        if (item.hasSnowman) loc.snowmanCountIndexGoal += item.sockCount;
    }
}

void createStartMinions(Rules& loc) {
    for (Cell cell : loc.cells()) {
        Tile* propagator = loc.tileAt(cell);
        if (!propagator || !propagator->hasMinions) continue;
        propagator->waitingForNewMinion = false;
        propagator->index = 0;
        // The targets are found before the first minion is placed. Each minion keeps the id of its
        // propagator.
        for (Cell target : NewMinionAction::findTargets(loc, cell))
            loc.tileManager.createTile(target, TILE_MINION, Entry::start)->propagatorId = propagator->id;
    }
}

} // namespace

void createLevel(Rules& loc) {
    const LevelData& level = loc.levelData;
    createBackTiles(loc);
    createStartTiles(loc);
    createItems(loc);
    // startMoves keeps the full number while leftMoves is counted down.
    loc.startMoves = loc.leftMoves = level.moves;
    loc.leftAdditionDropDownCount = level.dropDownCount;
    loc.dropDownValue = loc.getRandomInt(level.minMoves, level.maxMoves);
    createTasks(loc);
    if (loc.options.isTest) createStartMinions(loc);
    loc.tileManager.checkOnGifts();
    loc.turn.checkOnStartFalling();
}
