#include "rules/LevelCreator.hpp"

#include "rules/PieceActions.hpp"
#include "rules/Rules.hpp"

#include <algorithm>
#include <iterator>

namespace {

constexpr int MAX_DRAWS = 15; // for a start tile that makes no run

void createBackTiles(Rules& loc) {
    const LevelData& level = loc.levelData;
    loc.tileMatrix = {level.rowCount(), level.colCount()};
    loc.backMatrix = {level.rowCount(), level.colCount()};
    for (int i = 0; i < loc.rowCount(); ++i) {
        for (int j = 0; j < loc.colCount(); ++j) {
            const LevelCell cell = level.cell(i, j);
            loc.backMatrix.setValue(i, j, {cell.playable, cell.snow});
        }
    }
}

// Whether a start tile makes no run with two others as they stand now. Bombs never do.
bool canAddItem(const Grid<int>& kinds, Cell cell) {
    static constexpr Cell PAIRS[][2] = {{{-1, 0}, {-2, 0}}, {{0, -1}, {0, -2}}, {{0, 1}, {0, 2}},
                                        {{1, 0}, {2, 0}},   {{0, -1}, {0, 1}},  {{-1, 0}, {1, 0}}};
    const int kind = kinds.getValue(cell);
    return kind > TILE_BOW || std::none_of(std::begin(PAIRS), std::end(PAIRS), [&](const Cell(&pair)[2]) {
               return kinds.getValue(cell + pair[0]) == kind && kinds.getValue(cell + pair[1]) == kind;
           });
}

void createStartTiles(Rules& loc) {
    const LevelData& level = loc.levelData;
    Grid<int> kinds(loc.rowCount(), loc.colCount());
    Grid<char> fixed(loc.rowCount(), loc.colCount());
    for (int i = 0; i < loc.rowCount(); ++i) {
        for (int j = 0; j < loc.colCount(); ++j) {
            const int kind = level.cell(i, j).startKind;
            kinds.setValue(i, j, kind == LevelCell::RANDOM_COLOR ? loc.tileManager.getRandomTileColor() : kind);
        }
    }
    for (const OtherTileData& item : level.otherTilesData) {
        if (item.tType != ItemType::fixedTile) continue;
        kinds.setValue(item.i, item.j, item.colorNum);
        fixed.setValue(item.i, item.j, true);
    }
    for (int i = 0; i < loc.rowCount(); ++i) {
        for (int j = 0; j < loc.colCount(); ++j) {
            if (kinds.getValue(i, j) == 0) continue;
            const bool isFixedTile = fixed.getValue(i, j);
            for (int draw = 0; draw < MAX_DRAWS && !isFixedTile && !canAddItem(kinds, {i, j}); ++draw)
                kinds.setValue(i, j, loc.tileManager.getRandomTileColor());
            loc.tileManager.createTile({i, j}, kinds.getValue(i, j), Entry::start, isFixedTile, level.cell(i, j).lock);
        }
    }
}

void createItems(Rules& loc) {
    for (const OtherTileData& item : loc.levelData.otherTilesData) {
        if (item.tType == ItemType::fixedTile) continue;
        if (item.tType == ItemType::gift) {
            loc.gifts.push_back({item.i, item.j, item.colorNum, std::max(item.sockCount, 1)});
            loc.giftCountIndexGoal += loc.snowUnder(loc.gifts.back());
        } else if (item.kind() != TILE_NONE) {
            loc.tileManager.createItem(item);
        } else {
            loc.tileManager.manuallyRemoveTile(loc.tileMatrix.getValue(item.i, item.j));
        }
    }
}

void createTasks(Rules& loc) {
    const LevelData& level = loc.levelData;
    const auto count = [&](auto isCounted) {
        return int(std::count_if(level.otherTilesData.begin(), level.otherTilesData.end(), isCounted));
    };
    const auto countKind = [&](int kind) {
        return count([=](const OtherTileData& item) { return item.kind() == kind; });
    };

    for (const ElementTask& task : level.elementTasks) loc.goals.addTask(task.colorNum, task.count, true);
    const std::pair<int, int> others[] = {
        {TaskData::DROPDOWN, countKind(TILE_DROPDOWN) + level.dropDownCount},
        {TaskData::SOCKS, count([](const OtherTileData& item) { return isSock(item.kind()); })},
        {TaskData::CANDLE, countKind(TILE_CANDLE)},
        {TaskData::FIRECRACKER_LEFT, count([](const OtherTileData& item) { return isFirecracker(item.kind()); })},
        {TaskData::RABBIT_HAT, countKind(RABBIT_HAT)},
        {TaskData::GIFT, int(loc.gifts.size())},
        {TaskData::SNOWMAN_PLACE, count([](const OtherTileData& item) { return item.hasSnowman; })},
    };
    for (const auto& [goal, goalCount] : others) {
        if (goalCount > 0) loc.goals.addTask(goal, goalCount, false);
    }
    loc.goals.countsForStars = starThresholds(level);

    for (const OtherTileData& item : level.otherTilesData) {
        if (item.kind() == RABBIT_HAT) loc.bagCountIndexGoal += Tile::HITS;
        if (isFirecracker(item.kind())) loc.firecrackerCountIndexGoal += Tile::HITS;
        if (isSock(item.kind())) loc.sockCountIndexGoal += item.sockCount;
        if (item.hasSnowman) loc.snowmanCountIndexGoal += item.sockCount;
    }
}

void createStartMinions(Rules& loc) {
    for (int i = 0; i < loc.rowCount(); ++i) {
        for (int j = 0; j < loc.colCount(); ++j) {
            Tile* propagator = loc.tileMatrix.getValue(i, j);
            if (!propagator || !propagator->hasMinions) continue;
            propagator->waitingForNewMinion = false;
            propagator->index = 0;
            for (Cell cell : NewMinionAction::findTargets(loc, {i, j}))
                loc.tileManager.createTile(cell, TILE_MINION, Entry::start)->propagatorId = propagator->id;
        }
    }
}

} // namespace

void createLevel(Rules& loc) {
    const LevelData& level = loc.levelData;
    createBackTiles(loc);
    createStartTiles(loc);
    createItems(loc);
    loc.startMoves = loc.leftMoves = level.moves;
    loc.leftAdditionDropDownCount = level.dropDownCount;
    loc.tileManager.dropDownValue = loc.getRandomInt(level.minMoves, level.maxMoves);
    createTasks(loc);
    if (loc.options.hasStartMinions) createStartMinions(loc);
    loc.tileManager.init(loc.options.fixedFallingTiles);
}
