#pragma once

// Keeps the player's progress on the makers' server. So far it counts sessions and tells errors that waited.

#include "base/Object.hpp"

class CloudManager : public Object {
public:
    void sync(bool shouldLogUserSession = false); // with true, one more session is counted
};
