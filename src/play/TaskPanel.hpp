#pragma once

// The goals of the level at the top of the screen: what is wanted, how much of it has arrived, and a tick when it is done.

#include "framework/View.hpp"
#include "player/LevelRun.hpp"

class StaticMovie;
class TextField;
struct TaskCell;

// One goal. What counts for the level is the rules' business; this shows what has landed here.
class TaskCellView : public View {
public:
    TaskCellView(const TaskCell& task, GameMode mode);

    int colorNum() const { return _colorNum; }
    void setGrabbedViewCount(int count); // never goes back
    int grabbedViewCount() const { return _grabbedViewCount; }
    void hop(bool on);         // again and again, until it's done
    Point flyEndPoint() const; // within the panel

private:
    void onMake() override;
    void finish();

    int _colorNum, _goalCount;
    GameMode _mode;
    int _grabbedViewCount = 0;
    bool _isDone = false;
    Ref<StaticMovie> _back;
    Ref<Container> _icon;
    Ref<TextField> _counter;
};

class TaskPanel : public View {
public:
    TaskPanel(Container& parent, const std::vector<TaskCell>& tasks, GameMode mode)
        : _parent(parent), _tasks(tasks), _mode(mode) {}

    // Above the dialogs, where the goals that are still missing hop.
    void putOnTopLayer();
    void removeFromTopLayer();

    void onGoalCounted(int goal, int grabbedViewCount); // nothing has to fly here for it
    void onLanded(int kind);
    std::optional<Point> getElementTaskPosByColor(int kind) const; // stage units; none without such a goal

private:
    void onMake() override;
    void onDestroy() override;

    Container& _parent;
    const std::vector<TaskCell>& _tasks;
    const GameMode _mode;
    std::vector<Owned<TaskCellView>> _cells;
};
