/*
 * Keeps the goals and star thresholds and answers questions about progress; the counts themselves
 * are raised from outside.
 */
#include "rules/Goals.hpp"

#include <algorithm>

void Goals::addTask(int colorNum, int count, bool isColorTask) {
    taskCells.push_back({colorNum, count, isColorTask});
}

bool Goals::areFinished() const {
    // Without any task this is true.
    return std::all_of(taskCells.begin(), taskCells.end(), [](const TaskCell& task) { return task.isFinished(); });
}

bool Goals::isColorInTasks(int colorNum) const {
    // Piece tasks are passed over even if their number matches.
    return std::any_of(taskCells.begin(), taskCells.end(),
                       [&](const TaskCell& task) { return task.isColorTask && task.colorNum == colorNum; });
}

std::vector<TaskData> Goals::results() const {
    std::vector<TaskData> results;
    for (const TaskCell& task : taskCells) results.push_back({task.colorNum, task.goalCount, task.grabbedDataCount});
    return results;
}

int Goals::getTileGrabbedCount(int colorNum) const {
    int count = 0;
    for (const TaskCell& task : taskCells)
        if (task.colorNum == colorNum) count += task.grabbedDataCount;
    return count;
}

double Goals::progressMultiplier() const {
    const int last = countsForStars.back();
    // 30 tiles of 120 give 0.25. The comparison comes first, so a threshold of 0 gives 1 and is
    // never divided by.
    return totalGrabbedCount >= last ? 1 : double(totalGrabbedCount) / last;
}

void Goals::updateStars() {
    for (int k = 0; k < int(countsForStars.size()); ++k) {
        // Expects rising thresholds, as the last one reached decides: 25 tiles with 10, 20 and 30
        // make 2 stars. Below the first, starCount stays as it was.
        if (totalGrabbedCount >= countsForStars[k]) starCount = k + 1;
    }
}
