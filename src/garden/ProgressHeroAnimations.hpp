#pragma once

// The rabbit that waits beside the next chest. Tapped, it starts, jumps for joy and waits on.

#include "framework/View.hpp"

class Movie;

class ProgressHeroAnimations : public View {
private:
    void onMake() override;
    void wait();
    void onHeroTap();
    void show(Ref<Movie> movie); // in place of the last one

    Ref<Movie> _movie;
    bool _isAwake = false;
};
