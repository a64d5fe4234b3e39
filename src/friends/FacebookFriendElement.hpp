#pragma once

// Somebody's row in a list of friends: their number there, face, name and level. Whom the player hasn't seen there yet is
// marked as new.

#include "platform/display/Container.hpp"

struct FriendData;

class FacebookFriendElement : public Container {
public:
    static constexpr double WIDTH = 760, HEIGHT = 180; // design units

    FacebookFriendElement(int number, const FriendData& who, bool isYou = false);

private:
    void markAsNew();
};
