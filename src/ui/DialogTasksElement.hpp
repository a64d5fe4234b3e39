#pragma once

// A level's goals, as its dialogs show them.

#include "platform/display/Container.hpp"
#include "rules/levels/TaskData.hpp"

// One goal: its picture in a box, what is collected of it, and whether that is enough. Hangs from its upper left corner.
class DialogTaskView : public Container {
public:
    static constexpr double WIDTH = 160; // of the box, design units; the sign stands out to the left

    DialogTaskView(const TaskData& task, bool showSign);
};

// All goals beside each other.
class DialogTasksElement : public Container {
public:
    explicit DialogTasksElement(const std::vector<TaskData>& tasksData, bool needShowResult = true);

    double boxesWidth() const; // from the first box to the last, design units before any scale
};
