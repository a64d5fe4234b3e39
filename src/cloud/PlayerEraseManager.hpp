#pragma once

// Removes the player from the makers' server, and then their progress here. It stops at the first removal that fails: nothing
// here is touched then, and it can be tried again.

#include "base/EventSender.hpp"

class PlayerEraseManager : public Object {
public:
    void deleteUserAccount(); // the caller saves the game afterwards
    bool isBusy() const { return _isBusy; }

    EventSender<PlayerEraseManager, bool> completed{this}; // whether all is removed

private:
    void end(bool isRemoved);
    void clearProgress();

    bool _isBusy = false;
};
