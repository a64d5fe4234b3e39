#pragma once

// The player's face in its frame, which points down at a level. Its origin is the upper left corner of the picture.

#include "platform/display/Container.hpp"
#include "platform/display/Texture.hpp"

class SampleMovie;

class UserAvatar : public Container {
public:
    static constexpr double SIZE = 100; // of players' pictures on the map, design units …
    static double scale();              // … and how much larger they are on phones

    void showFace(const TextureRef& face);
    void walkTo(Point place, double seconds, std::function<void()> onArrived); // in hops

private:
    void onMake() override;
    void play(const char* motion);

    Ref<Container> _figure; // stands on the tip of its pointer
    Ref<SampleMovie> _motion;
    int _steps = 0;
};
