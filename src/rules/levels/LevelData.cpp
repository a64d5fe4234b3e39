#include "rules/levels/LevelData.hpp"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <limits>
#include <stdexcept>

namespace {

struct Size {
    int rows;
    int cols;
};

Size sizeOf(const OtherTileData& piece) {
    const bool turned = piece.sockCount == 2 || piece.sockCount == 3;
    switch (piece.tType) {
    case ItemType::sock2: return {2, 2};
    case ItemType::sock3: return {3, 2};
    case ItemType::gift:
        switch (piece.colorNum) {
        case 2: return {2, 2};
        case 3: return turned ? Size{2, 3} : Size{3, 2};
        case 4: return turned ? Size{1, 2} : Size{2, 1};
        default: return {1, 1};
        }
    default: return {1, 1};
    }
}

} // namespace

int OtherTileData::kind() const {
    const bool isNumbered = tType == ItemType::fixedTile || tType == ItemType::firecracker;
    return isNumbered ? colorNum : ITEM_TYPES[int(tType)].kind;
}

int OtherTileData::rows() const {
    return sizeOf(*this).rows;
}
int OtherTileData::cols() const {
    return sizeOf(*this).cols;
}

LevelCell cellOf(int code) {
    constexpr int RANDOM = LevelCell::RANDOM_COLOR;
    if (code <= 0) return {};
    if (code <= 3) return {true, code - 1, 0, TILE_NONE};
    if (code <= 6) return {true, code - 4, 0, RANDOM};
    if (code <= 9) return {true, 1, code - 6, RANDOM};
    if (code <= 12) return {true, 2, code - 9, RANDOM};
    if (code <= 15) return {true, 0, code - 12, RANDOM};
    if (code <= 18) return {true, 0, 0, code}; // bombs have their kinds as codes
    return {true, 0, 0, RANDOM};
}

int codeOf(const LevelCell& cell) {
    for (int code = 0; code <= TILE_BOMB3; ++code)
        if (cellOf(code) == cell) return code;
    throw std::invalid_argument("no such cell");
}

LevelCell LevelData::cell(int i, int j) const {
    if (i < 0 || i >= rowCount() || j < 0 || j >= colCount()) return {};
    return cellOf(tileMatrix[i][j]);
}

int colorGoalSum(const LevelData& level) {
    std::int64_t sum = 0;
    for (const ElementTask& task : level.elementTasks) sum += task.count;
    return static_cast<int>(std::min<std::int64_t>(sum, std::numeric_limits<int>::max()));
}

std::array<int, 3> starThresholds(const LevelData& level) {
    const double sum = colorGoalSum(level);
    std::array<int, 3> thresholds{};
    for (std::size_t star = 0; star < thresholds.size(); ++star)
        thresholds[star] = static_cast<int>(std::min(std::floor(sum * level.percents[star] / 100), 1e9));
    return thresholds;
}
