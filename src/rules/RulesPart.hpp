#pragma once

#include "rules/BoardClock.hpp"
#include "rules/Times.hpp"

struct Rules;

// Whoever works on a board: reaches the others through `loc`, and can ask to be called later.
class RulesPart {
public:
    explicit RulesPart(Rules& rules) : loc(rules) {}
    RulesPart(const RulesPart&) = delete;
    virtual ~RulesPart() { forgetCalls(); }

protected:
    void callLater(int steps, BoardClock::Function function);
    void forgetCalls();

    Rules& loc;

private:
    friend class BoardClock;
    int _pendingCalls = 0;
};
