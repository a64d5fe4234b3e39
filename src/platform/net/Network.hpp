#pragma once

// Whether there is a connection.

#include "base/EventSender.hpp"

class Network : public Object {
public:
    bool isReachable() const; // not switched off, and the machine has an address in some network
    // For the driver: acts as without a connection.
    void switchOff(bool off);
    bool isSwitchedOff() const { return _off; }

    EventSender<Network> changedEvent{this};

private:
    bool _off = false;
};
