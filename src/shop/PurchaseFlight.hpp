#pragma once

// What was bought leaps out of its pack and flies to where it is counted: diamonds to their counter, which counts them as they
// land, boosters to their slots. It is all in the bank already: however the flight ends, the counters are right then.

#include "framework/View.hpp"
#include "player/Goods.hpp"

class BonusAnimator;

class PurchaseFlight : public View {
public:
    // From a place in pixels of the screen. Unless the boosters' slots are in view, they slide up for it.
    PurchaseFlight(Rewards contents, Point from, bool hasSlots)
        : _contents(std::move(contents)), _from(from), _hasSlots(hasSlots) {}

    EventSender<PurchaseFlight> landedEvent{this}; // the last one

private:
    void onMake() override;
    void onDestroy() override;
    void launch(int good, int number);
    void onLanded(int good);

    const Rewards _contents;
    const Point _from;
    const bool _hasSlots;
    Owned<BonusAnimator> _slots;
    int _diamonds = 0, _flyingDiamonds = 0, _landedDiamonds = 0; // bought; pictures, each for several of them
    int _flying = 0, _landed = 0;                                // pictures, with those of boosters
};
