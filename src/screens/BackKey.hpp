#pragma once

// What the phone's back key does: the newest action that a dialog has registered, else it pauses the level or asks
// whether to leave the game.

#include "framework/Controller.hpp"

class BackKey : public Controller {
public:
    void press();

    // Dialogs register how to dismiss them; the action's owner is the dialog.
    void addBackButtonCurrentAction(Action<> action); // throws without an owner or a function
    void removeBackButtonCurrentAction(const Object* owner);
    void clearAllBackButtonCurrentActions() { _actions.clear(); }

private:
    bool isIgnored() const;
    Action<> extractCurrentBackButtonActionFromStack();

    std::vector<Action<>> _actions;
    bool _isAnswered = true; // the pause after the last press is over
};
