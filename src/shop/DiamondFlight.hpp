#pragma once

// Bought diamonds leap out of their pack and fly to the counter, which counts them as they land. They are in the bank
// already: whatever ends the flight, the counters show all of them then.

#include "framework/View.hpp"

class DiamondFlight : public View {
public:
    DiamondFlight(int count, Point from) : _count(count), _from(from) {} // from there, in pixels of the screen

    EventSender<DiamondFlight> landedEvent{this}; // the last one

private:
    void onMake() override;
    void onDestroy() override;
    void launch(int number, Point from, Point to);
    void onLanded();

    const int _count;
    const Point _from;
    int _flying = 0, _landed = 0; // pictures, each for several diamonds
};
