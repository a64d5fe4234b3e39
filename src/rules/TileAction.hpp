#pragma once

#include "base/Pool.hpp"
#include "rules/MatchData.hpp"
#include "rules/RulesPart.hpp"

#include <limits>

// Something that takes time on the board: a match that vanishes, a bomb that fires, a piece that leaves.
// The turn moves on when all of them have ended, so each has to end on every path.
class TileAction : public RulesPart, public Pooled {
public:
    using RulesPart::RulesPart;

    virtual const char* name() const = 0;
    virtual void doAction() = 0;

    bool isStarted = false;
    bool isEnded = false;
    int endsAt = std::numeric_limits<int>::max(); // step; until it is known, never

protected:
    void end();
    void endLater(int steps = Times::FINISH_DELAY);
};
