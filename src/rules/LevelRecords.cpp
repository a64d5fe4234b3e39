#include "rules/LevelRecords.hpp"

#include <algorithm>

namespace {

// Event levels have numbers far above those of the map, so the lists grow as needed.
int& at(std::vector<int>& values, int index) {
    if (index >= int(values.size())) values.resize(index + 1);
    return values[index];
}

void raise(int& value, int to) {
    value = std::max(value, to);
}

} // namespace

bool writeWin(LevelRecords records, int levelNum, int score, int starCount) {
    raise(at(records.scores, levelNum - 1), score);
    raise(at(records.stars, levelNum - 1), starCount);
    const bool isFirst = levelNum > records.maxDoneLevel;
    raise(records.maxDoneLevel, levelNum);
    return isFirst;
}

int getLoses(const LevelRecords& records, int levelNum) {
    return levelNum < int(records.loses.size()) ? records.loses[levelNum] : 0;
}

void clearLoses(LevelRecords records, int levelNum) {
    at(records.loses, levelNum) = 0;
}

int writeLoss(LevelRecords records, int levelNum) {
    return ++at(records.loses, levelNum);
}
