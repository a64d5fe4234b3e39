#pragma once

#include <vector>

struct LevelData;

// One goal as dialogs and the goals panel show it.
// Goals have the numbers of the tile kinds that they count; a few have no tile of their own.
struct TaskData {
    int taskId = 0;
    int goalCount = 0;
    int grabbedCount = 0;

    static constexpr int CHOCOLATE = 10;
    static constexpr int BASKET = 20;
    static constexpr int DROPDOWN = 21;
    static constexpr int CANDLE = 22;
    static constexpr int RABBIT_HAT = 24; // bags
    static constexpr int SOCKS = 28;      // of all sizes
    static constexpr int GIFT = 31;
    static constexpr int FIRECRACKER_LEFT = 32; // of all directions
    static constexpr int SNOWMAN_PLACE = 36;    // seats that carry a snowman
};

// The goals of a level that isn't being played, in the order of the dialogs.
std::vector<TaskData> getTasks(const LevelData& level);

// Those of its pieces, in the order of the panel, where they follow the colours.
std::vector<TaskData> getPieceTasks(const LevelData& level);
