#pragma once

// A level's goals and stars, as its dialogs show them.

#include "platform/display/Container.hpp"
#include "rules/levels/TaskData.hpp"

// One goal: its picture in a box, what is collected of it, and whether that is enough. Hangs from its upper left corner.
class DialogTaskView : public Container {
public:
    DialogTaskView(const TaskData& task, bool showSign);
};

// All goals beside each other.
class DialogTasksElement : public Container {
public:
    explicit DialogTasksElement(const std::vector<TaskData>& tasksData, bool needShowResult = true);
};

// One of the three stars, around its middle. An earned one lights up after the delay, or is lit from the start.
class CompleteStar : public Container {
public:
    // Place in design units, rotation in degrees, delay in seconds.
    CompleteStar(int num, Point pos, double scale, double rotation, double delay, bool isAchieved,
                 bool animated = true);

private:
    Ref<Container> addStar(const char* halfName, double scale); // drawn as its left half
    void light();

    int _num;
    Ref<Container> _lit;
};
