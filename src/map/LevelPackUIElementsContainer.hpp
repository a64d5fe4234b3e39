#pragma once

// What lies over the map and doesn't glide: the counters of stars and diamonds.

#include "framework/View.hpp"

class DiamondCounter;

class LevelPackUIElementsContainer : public View {
    void onMake() override;
    void onDestroy() override;
    void createStarsCounter(double y);

    Owned<DiamondCounter> _diamondCounter;
};
