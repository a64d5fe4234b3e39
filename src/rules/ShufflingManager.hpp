#pragma once

#include "rules/RulesPart.hpp"

// Gives the ordinary tiles of a board without moves new colours, in place.
class ShufflingManager : public RulesPart {
public:
    using RulesPart::RulesPart;

    void start();

private:
    void recolor();
    void hideView();

    int _viewNum = 0; // which start the word waits for
};
