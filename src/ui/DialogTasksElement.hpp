#pragma once

// A level's goals, as its dialogs show them.

#include "framework/TextUtil.hpp"
#include "platform/display/Container.hpp"
#include "player/LevelRun.hpp"
#include "rules/levels/TaskData.hpp"

class LibraryKinora;

// A goal's box. Places are design units from its upper left corner.
struct DialogTasksLook {
    const LibraryKinora& library;
    const char* back; // a still movie
    Point middle;     // of the goal's picture
    Point count;      // of its text
    TextStyle text;
    AtlasRef signs;
    const char* met; // the one for what was missed is "icon_off"
    Rect sign;
    GameMode mode = GameMode::NORMAL; // whose tiles are shown

    static DialogTasksLook ofMap();
};

// One goal: its picture in a box, what is collected of it, and whether that is enough. Hangs from its upper left corner.
class DialogTaskView : public Container {
public:
    DialogTaskView(const TaskData& task, bool showSign, const DialogTasksLook& look);
};

// All goals beside each other.
class DialogTasksElement : public Container {
public:
    explicit DialogTasksElement(const std::vector<TaskData>& tasksData, bool needShowResult = true,
                                const DialogTasksLook& look = DialogTasksLook::ofMap());

    double boxesWidth() const { return _boxesWidth; } // from the first box to the last, design units before any scale

private:
    double _boxesWidth;
};
