#include "rules/levels/TaskData.hpp"

#include "rules/levels/LevelData.hpp"

#include <algorithm>
#include <map>

namespace {

int chocolateCells(const LevelData& level) {
    int count = 0;
    for (const auto& row : level.tileMatrix) count += static_cast<int>(std::ranges::count_if(row, isChocolate));
    return count;
}

int goalOf(const OtherTileData& piece) {
    switch (piece.tType) {
    case ItemType::basket: return TaskData::BASKET;
    case ItemType::dropDown: return TaskData::DROPDOWN;
    case ItemType::candle: return TaskData::CANDLE;
    case ItemType::bag: return TaskData::RABBIT_HAT;
    case ItemType::sock1:
    case ItemType::sock2:
    case ItemType::sock3: return TaskData::SOCKS;
    case ItemType::gift: return TaskData::GIFT;
    case ItemType::firecracker: return TaskData::FIRECRACKER_LEFT;
    case ItemType::snowmanPlace: return piece.hasSnowman ? TaskData::SNOWMAN_PLACE : 0;
    default: return 0;
    }
}

} // namespace

std::vector<TaskData> getTasks(const LevelData& level) {
    std::vector<TaskData> tasks;
    int chocolate = 0;
    for (const ElementTask& task : level.elementTasks) {
        if (task.colorNum == TaskData::CHOCOLATE)
            chocolate = task.count;
        else
            tasks.push_back({task.colorNum, task.count});
    }
    chocolate += chocolateCells(level);
    if (chocolate > 0) tasks.push_back({TaskData::CHOCOLATE, chocolate});

    std::map<int, int> counts; // by goal, whose numbers are also their order
    for (const OtherTileData& piece : level.otherTilesData) ++counts[goalOf(piece)];
    counts[TaskData::DROPDOWN] += level.dropDownCount;
    for (const auto& [goal, count] : counts)
        if (goal > 0 && count > 0) tasks.push_back({goal, count});
    return tasks;
}
