#pragma once

// What the phone's back key does: the newest open dialog answers it; without one it pauses the level or asks whether to
// leave the game.

#include "framework/Controller.hpp"

class BackKey : public Controller {
public:
    void press();

    // Each dialog says what the key does as long as it is open; the action's owner is the dialog.
    void addBackButtonCurrentAction(Action<> action); // throws without an owner or a function
    void removeBackButtonCurrentAction(const Object* owner);
    void clearAllBackButtonCurrentActions() { _actions.clear(); }

private:
    bool isIgnored() const;

    std::vector<Action<>> _actions;
    bool _isAnswered = true; // the pause after the last press is over
};
