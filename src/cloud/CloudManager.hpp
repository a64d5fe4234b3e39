#pragma once

// Keeps the player's progress on the makers' server. So far it counts sessions and tells errors that waited.

#include "base/Object.hpp"

#include <functional>

class CloudManager : public Object {
public:
    void sync(bool shouldLogUserSession = false); // with true, one more session is counted

    // Compares the balance of diamonds with that of the server. Without a server the one here counts, and it succeeds at once.
    void syncDiamonds(Object* owner, std::function<void(bool hasSucceeded)> then);
};
