#pragma once

// The short way out of a level until its own dialogs stand: says how it ended, and leads to the next level, to this one
// again, or to the menu.

#include "rules/levels/TaskData.hpp"
#include "ui/Dialog.hpp"

class LevelDialog : public Dialog {
public:
    enum class Kind { won, lost };
    // The reason is the name of a text; none when the player left.
    LevelDialog(Kind kind, int levelNum, int score, int starCount, std::vector<TaskData> tasks = {},
                const char* reason = "")
        : _kind(kind),
          _levelNum(levelNum),
          _score(score),
          _starCount(starCount),
          _tasks(std::move(tasks)),
          _reason(reason) {}

    Kind kind() const { return _kind; }

private:
    void onMake() override;
    void addResult();
    void celebrate();
    void addReason();
    void addMissedGoals(double y);
    void comfort();
    void addWayOn(const char* text, int levelNum, double y);
    Action<> leaveTo(Action<> place);
    void goToLevel(int levelNum);
    void goToMenu();

    Kind _kind;
    int _levelNum, _score, _starCount;
    bool _isLeaving = false;
    std::vector<TaskData> _tasks; // of a lost level, to see how close it was
    std::string _reason;
};
