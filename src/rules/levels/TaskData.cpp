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

// The numbers of the goals are also their order in the dialogs.
std::map<int, int> countPieces(const LevelData& level) {
    std::map<int, int> counts;
    for (const OtherTileData& piece : level.otherTilesData) ++counts[goalOf(piece)];
    counts[TaskData::DROPDOWN] += level.dropDownCount;
    std::erase_if(counts, [](const auto& count) { return count.first == 0 || count.second == 0; });
    return counts;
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
    for (const auto& [goal, count] : countPieces(level)) tasks.push_back({goal, count});
    return tasks;
}

std::vector<TaskData> getPieceTasks(const LevelData& level) {
    static constexpr int ORDER[] = {TaskData::DROPDOWN,         TaskData::SOCKS,      TaskData::CANDLE,
                                    TaskData::FIRECRACKER_LEFT, TaskData::RABBIT_HAT, TaskData::GIFT,
                                    TaskData::SNOWMAN_PLACE}; // others come last
    std::vector<TaskData> tasks;
    for (const auto& [goal, count] : countPieces(level))
        if (goal != TaskData::BASKET) tasks.push_back({goal, count}); // nothing on the board would meet it
    std::ranges::stable_sort(tasks, {}, [](const TaskData& task) { return std::ranges::find(ORDER, task.taskId); });
    return tasks;
}
