#pragma once

// The short way out of a level until its own dialogs stand: says how it ended, and leads to the next level, to this one
// again, or to the menu.

#include "ui/InfoDialogs.hpp"

class LevelDialog : public SimpleInfoDialog {
public:
    enum class Kind { won, lost };
    LevelDialog(Kind kind, int levelNum, int score, int starCount)
        : _kind(kind), _levelNum(levelNum), _score(score), _starCount(starCount) {}

    Kind kind() const { return _kind; }

private:
    void onMake() override;
    void addButton(const char* text, int color, double y, Action<> action);
    void goToLevel(int levelNum);
    void goToMenu();

    Kind _kind;
    int _levelNum, _score, _starCount;
};
