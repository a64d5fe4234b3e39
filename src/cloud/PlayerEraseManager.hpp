#pragma once

// Forgets the player, on the makers' server and then here. It stops at the first removal that fails: nothing here is touched
// then, and it can be tried again.

#include "base/EventSender.hpp"

class PlayerEraseManager : public Object {
public:
    void deleteUserAccount();
    static void forgetHere(); // what lies on this device
    bool isBusy() const { return _isBusy; }

    EventSender<PlayerEraseManager, bool> completed{this}; // whether nothing is left

private:
    void end(bool isRemoved);
    void closeRequest();
    void forget();

    bool _isBusy = false;
};
