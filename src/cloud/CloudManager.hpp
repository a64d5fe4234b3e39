#pragma once

// Keeps the player's progress on the makers' server.

#include "base/Object.hpp"

class CloudManager : public Object {
public:
    void sync(bool shouldLogUserSession = false); // with true, one more session is counted
};
