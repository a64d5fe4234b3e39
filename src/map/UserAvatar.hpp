#pragma once

// The player's face in its frame, which points down at a level. Its origin is the upper left corner of the picture.

#include "platform/display/Container.hpp"

class SampleMovie;

class UserAvatar : public Container {
public:
    UserAvatar();

    void walkTo(Point place, double seconds, std::function<void()> onArrived); // in hops

private:
    void onMake() override { play("avatar_idle"); }
    void play(const char* motion);

    Ref<Container> _figure; // stands on the tip of its pointer
    Ref<SampleMovie> _motion;
    int _steps = 0;
};
