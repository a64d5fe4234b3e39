#pragma once

// Whether there is a connection.

#include "base/Object.hpp"

#include <optional>

class Network : public Object {
public:
    bool isReachable() const; // the machine has an address in some network
    // For the driver: acts as without a connection, or as with one, whatever the machine has.
    void switchOff(bool off) { _isOff = off; }
    bool isSwitchedOff() const { return _isOff.value_or(false); }

private:
    std::optional<bool> _isOff;
};
