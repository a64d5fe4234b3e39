#pragma once

// One of the three stars of a level's result, around its middle. An earned one lights up after the delay, or is lit from
// the start.

#include "platform/display/Container.hpp"

class CompleteStar : public Container {
public:
    // Number from 0, place in design units, rotation in degrees, delay in seconds.
    CompleteStar(int num, Point pos, double scale, double rotation, double delay, bool isAchieved,
                 bool animated = true);

private:
    Ref<Container> addStar(const char* halfName, double scale); // drawn as its left half
    void light();

    int _num;
    Ref<Container> _lit;
};
