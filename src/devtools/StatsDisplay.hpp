#pragma once

// How fast the game is drawn just now, in the upper left corner.

#include "framework/View.hpp"

#include <chrono>

class TextField;

class StatsDisplay : public View {
private:
    using Time = std::chrono::steady_clock;

    void onMake() override;
    void update();

    Ref<TextField> _text;
    Time::time_point _since;
    int _frames = 0; // drawn until then
};
