#pragma once

// The player's face in its frame, which points down at a level. Its origin is the upper left corner of the picture.

#include "platform/display/Container.hpp"

class UserAvatar : public Container {
public:
    UserAvatar();

    void walkTo(Point place, double delay, double seconds, std::function<void()> onArrived); // in hops

private:
    void showHop(double hops); // since it set out

    Ref<Container> _figure; // stands on the point of its frame
    int _landed = 0;
};
