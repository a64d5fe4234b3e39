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

    // Whether the key is answered at all. The pause of 0.5 s after each answered press shares the flag, so its end also
    // lifts a block set meanwhile.
    void setABBAllowed(bool allowed) { _isAnswered = allowed; }

private:
    bool isIgnored() const;
    Action<> extractCurrentBackButtonActionFromStack();

    std::vector<Action<>> _actions;
    bool _isAnswered = true;
};
