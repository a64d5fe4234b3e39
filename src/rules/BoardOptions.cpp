#include "rules/BoardOptions.hpp"

#include <utility>

BoardOptions getBoardOptions(int levelNum) {
    // The first cascades of these levels are always the same: their tips count on it.
    static const std::pair<int, std::vector<int>> FIRST_COLORS[] = {
        {1, {2, 4, 3, 4, 3, 1}},  {2, {4, 2, 3}},           {3, {2, 2, 6, 6, 1, 5, 2, 2, 1, 2, 2, 3}},
        {4, {2, 4, 6, 4}},        {6, {2, 4, 3, 4, 3}},     {10, {2, 4, 1, 4, 3, 1}},
        {17, {2, 4, 1}},          {21, {1, 2, 3, 1, 1, 4}}, {31, {1, 3, 1, 1, 1, 3}},
        {41, {2, 1, 5, 3, 4, 6}}, {51, {1, 2, 3}},          {81, {1, 2, 3, 1, 2, 3}},
    };
    BoardOptions options;
    options.hasFinale = levelNum > 3;
    for (const auto& [num, colors] : FIRST_COLORS) {
        if (num == levelNum) options.fixedFallingTiles = colors;
    }
    return options;
}
