/*
 * Works out figures from the plain data of a level without changing it: the name of a phase, the
 * snow on a gift, the leading colour and the progress in percent.
 */
#include "rules/BoardState.hpp"

#include <algorithm>

const char* getPhaseName(Phase phase) {
    // Has to keep the order of Phase, whose value is the index.
    static constexpr const char* NAMES[] = {"play", "won", "finale", "bombs", "waiting", "complete", "offer", "lost"};
    return NAMES[int(phase)];
}

int BoardState::snowUnder(const Gift& gift) const {
    int layers = 0;
    for (int i = gift.i; i < gift.i + gift.rows(); ++i) {
        for (int j = gift.j; j < gift.j + gift.cols(); ++j) layers += backMatrix.getValue(i, j).matchNum;
    }
    return layers;
}

int BoardState::getDominateColorOnStage(bool shouldBeFree) const {
    std::array<int, LAST_COLOR + 1> counts{};
    for (Cell cell : cells()) {
        const Tile* tile = tileAt(cell);
        if (tile && tile->isColor() && !(shouldBeFree && tile->lockNum > 0)) ++counts[tile->tileNum];
    }
    return int(std::max_element(counts.begin() + 1, counts.end()) - counts.begin());
}

int BoardState::calculateFUUUFactor() const {
    int total =
        giftCountIndexGoal + bagCountIndexGoal + sockCountIndexGoal + firecrackerCountIndexGoal + snowmanCountIndexGoal;
    // Gifts start as fully done and lose the snow that still lies on them: a goal of 10 layers
    // with 4 left gives 6.
    int done = giftCountIndexGoal + bagCountIndexGrabbed + sockCountIndexGrabbed + firecrackerCountIndexGrabbed +
               snowmanCountIndexGrabbed;
    for (const Gift& gift : gifts) done -= snowUnder(gift);
    for (const TaskCell& task : goals.taskCells) {
        if (!task.isColorTask && task.colorNum != TILE_DROPDOWN && task.colorNum != TILE_CANDLE) continue;
        total += task.goalCount;
        // Capped, so that a surplus in one goal can't make up for another.
        done += std::min(task.goalCount, task.grabbedDataCount);
    }
    // Adding 0.5 rounds to the nearest: 2 of 3 gives 67. Without goals it is 0, which also avoids
    // a division by zero.
    return total > 0 ? int(100. * done / total + 0.5) : 0;
}
