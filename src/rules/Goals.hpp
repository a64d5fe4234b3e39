#pragma once

#include "rules/levels/TaskData.hpp"

#include <array>
#include <vector>

// A goal of the running level, as the panel shows it.
struct TaskCell {
    int colorNum = 0; // the kind that it counts
    int goalCount = 0;
    bool isColorTask = false;
    int grabbedDataCount = 0; // taken from the board: decides whether the level is won
    int grabbedViewCount = 0; // arrived at the panel

    bool isFinished() const { return grabbedDataCount >= goalCount; }
};

// The goals of a level, and the stars that come with the collected tiles.
class Goals {
public:
    std::vector<TaskCell> taskCells; // in the panel's order
    int totalGrabbedCount = 0;       // colour tiles and drop-downs
    std::array<int, 3> countsForStars{};
    int starCount = 0;

    void addTask(int colorNum, int count, bool isColorTask);
    bool areFinished() const;
    bool isColorInTasks(int colorNum) const;
    std::vector<TaskData> results() const;       // how far the player came, for the dialogs
    int getTileGrabbedCount(int colorNum) const; // for its goals
    // The bar above the board: the part of the last star's tiles that is collected, at most 1.
    double progressMultiplier() const;
    void updateStars();
};
