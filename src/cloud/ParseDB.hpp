#pragma once

// The records that the game keeps on the makers' server.

#include "base/Object.hpp"
#include "cloud/ErrorRecord.hpp"

class ParseDB : public Object {
public:
    // With where the player is just now. Then tells whether it has arrived.
    void saveErrorData(Object* owner, const ErrorRecord& error, std::function<void(bool)> then = {});
};
