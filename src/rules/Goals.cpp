#include "rules/Goals.hpp"

#include "rules/BoardShow.hpp"

#include <algorithm>

void Goals::addTask(int colorNum, int count, bool isColorTask) {
    taskCells.push_back({colorNum, count, isColorTask});
}

bool Goals::areFinished() const {
    return std::all_of(taskCells.begin(), taskCells.end(), [](const TaskCell& task) { return task.isFinished(); });
}

bool Goals::isColorInTasks(int colorNum) const {
    return std::any_of(taskCells.begin(), taskCells.end(),
                       [&](const TaskCell& task) { return task.isColorTask && task.colorNum == colorNum; });
}

double Goals::progressMultiplier() const {
    const int last = countsForStars.back();
    return totalGrabbedCount >= last ? 1 : double(totalGrabbedCount) / last;
}

void Goals::addCountToElementTask(int colorNum, bool isView, BoardShow& show) {
    for (int k = 0; k < int(taskCells.size()); ++k) {
        TaskCell& task = taskCells[k];
        if (task.colorNum != colorNum) continue;
        if (isView) {
            ++task.grabbedViewCount;
        } else {
            ++totalGrabbedCount;
            ++task.grabbedDataCount;
        }
        show.goalCounted(k, isView);
    }
    if (!isView) updateStars(show);
}

void Goals::addCountToOtherTask(int colorNum, bool isView, bool isData, BoardShow& show) {
    for (int k = 0; k < int(taskCells.size()); ++k) {
        TaskCell& task = taskCells[k];
        if (task.colorNum != colorNum || task.isColorTask) continue;
        if (isData) {
            ++task.grabbedDataCount;
            show.goalCounted(k, false);
        }
        if (isView) {
            ++task.grabbedViewCount;
            show.goalCounted(k, true);
        }
    }
}

void Goals::updateStars(BoardShow& show) {
    for (int k = 0; k < int(countsForStars.size()); ++k) {
        if (totalGrabbedCount >= countsForStars[k]) starCount = k + 1;
    }
    show.starsChanged();
}
