#include "rules/levels/TipFactory.hpp"

namespace {

using Kind = TipData::Kind;
constexpr bool left = false, right = true;
using enum TipData::Extra;

// The tips of a level in the order in which they are told. The first row says the text "tip_1", and so on: a new lesson
// goes to the end, whatever its level, so that the others keep their texts.
const std::vector<TipData>& table() {
    // Level, moves made, delay, kind; the cells that stay lit and those to be moved, each by its row and column; side and
    // row of the bubble; what is special; the booster.
    static const std::vector<TipData> TIPS = {
        {1, 0, 1.5, Kind::swap, "22 23 33 43", "22 23", right, 2},
        {1, 1, 0.5, Kind::swap, "32 23 33 34", "23 33", left, 2},
        {1, 2, 0.5, Kind::swap, "40 41 42 52", "52 42", left, 2},
        {2, 0, 1.5, Kind::swap, "30 31 32 33", "30 31", right, 2, skipBelow},
        {2, 1, 0, Kind::tapAnywhere, "32 42 33 43", "", left, 3},
        {3, 0, 1.5, Kind::swap, "32 23 33 34 35", "23 33", right, 2},
        {3, 1, 0, Kind::doubleTap, "33", "33", left, 2},
        {3, 2, 0, Kind::tapAnywhere, "21 31 22 32 33 43 34 44 35 45", "", right, 2},
        {4, 0, 1.5, Kind::swap, "32 23 33 43 53 34", "23 33", right, 2, skipBelow},
        {4, 1, 0, Kind::doubleTap, "53", "53", left, 4},
        {5, 0, 1.5, Kind::tapAnywhere, "53 55", "", right, 5},
        {6, 0, 1.5, Kind::swap, "42 43 34 44 54 64 45", "34 44", right, 3},
        {6, 1, 0, Kind::swap, "54 64", "64 54", left, 5},
        {7, 0, 1.5, Kind::booster, "", "", left, 0, none, 1},
        {7, 0, 0, Kind::tapOnCell, "34", "", right, 2},
        {7, 0, 0.1, Kind::swap, "34 44", "34 44", left, 3},
        {8, 0, 1.5, Kind::booster, "", "", left, 0, none, 2},
        {8, 0, 0, Kind::tapOnCell, "34", "", right, 2},
        {8, 0, 0, Kind::doubleTap, "34", "34", left, 2, skipBelow},
        {9, 0, 1.5, Kind::swap, "34 44", "34 44", right, 3},
        {10, 0, 1.5, Kind::swap, "32 33 43 53 34 44 54", "32 33", right, 3},
        {10, 1, 0, Kind::swap, "34 44 54 35 45 55 36", "36 35", left, 3},
        {10, 2, 0, Kind::tapAnywhere, "34 44 54", "", right, 3, boostersFree},
        {11, 0, 1.5, Kind::booster, "", "", left, 0, none, 3},
        {11, 0, 0, Kind::tapOnCell, "64", "", right, 5},
        {11, 0, 0, Kind::swap, "64 65", "64 65", left, 6},
        {12, 0, 1.5, Kind::swap, "34 44", "34 44", left, 3},
        {13, 0, 1.5, Kind::booster, "", "", left, 0, none, 4},
        {13, 0, 0, Kind::tapOnCell, "64", "", right, 4},
        {14, 0, 1.5, Kind::swap, "31 32 42 52 33 64 37", "33 32", left, 1, skipBelow},
        {17, 0, 1.5, Kind::swap, "22 13 23 14 24 34 44 54", "13 23", right, 1, skipBelow},
        {17, 1, 0, Kind::swap, "14 24 34 44 54 15 25 26", "15 25", left, 1, skipBelow},
        {21, 0, 1.5, Kind::swap, "32 33 43 53 34", "34 33", right, 3},
        {21, 1, 0, Kind::swap, "22 32 23 33 24", "33 23", right, 2, skipBelow},
        {21, 2, 0, Kind::tapAnywhere, "32", "", right, 3, boostersFree},
        {31, 0, 1.5, Kind::swap, "14 24 34 25 26", "14 24", left, 1, skipBelow},
        {31, 1, 0, Kind::swap, "32 33 43 53 34", "32 33", right, 3},
        {31, 2, 0, Kind::tapAnywhere, "34", "", left, 3, boostersFree},
        {41, 0, 1.5, Kind::swap, "35 36 46 56 47", "35 36", left, 3},
        {41, 1, 0, Kind::swap, "34 44 45 46 47", "34 44", left, 3},
        {41, 2, 0, Kind::swap, "44 45 36 46 47", "36 46", left, 3},
        {51, 0, 1.5, Kind::swap, "24 25 26 36 27", "36 26", left, 2, skipBelow},
        {51, 1, 0, Kind::swap, "62 63 73 83 64", "62 63", right, 6},
        {61, 0, 1.5, Kind::tapAnywhere, "44", "", right, 4},
        {61, 0, 0, Kind::swap, "34 44 35 45 36", "45 35", left, 3},
        {71, 0, 1.5, Kind::tapAnywhere, "33 43 34 44", "", left, 3, boostersFree},
        {81, 0, 1.5, Kind::swap, "33 43 53 44 54 45 55", "33 43", right, 3},
        {81, 1, 0, Kind::swap, "33 43 53 44 54 45 55", "33 43", right, 3},
        {81, 2, 0, Kind::tapAnywhere, "53 54 55", "", left, 4, boostersFree},
    };
    return TIPS;
}

} // namespace

std::vector<Cell> TipData::cells(const char* text) {
    std::vector<Cell> cells;
    for (; *text; ++text)
        if (*text != ' ') {
            cells.push_back({text[0] - '0', text[1] - '0'});
            ++text;
        }
    return cells;
}

std::string TipData::textName() const {
    return "tip_" + std::to_string(this - table().data() + 1);
}

const TipData* TipFactory::getTipDataByLevelNumAndTipNum(int levelNum, int tipNum) {
    for (const TipData& tip : table())
        if (tip.levelNum == levelNum && --tipNum == 0) return &tip;
    return nullptr;
}

bool TipFactory::isTipInTheLevel(int levelNum) {
    return getTipDataByLevelNumAndTipNum(levelNum, 1);
}

bool TipFactory::canUseBoostersDuringTip(int levelNum, int moveIndex) {
    for (const TipData& tip : table()) {
        if (tip.levelNum != levelNum) continue;
        if (tip.booster) return true;
        if (tip.moveNum == moveIndex && tip.blockBooster()) return false;
    }
    return true;
}
