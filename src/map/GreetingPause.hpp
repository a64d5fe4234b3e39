#pragma once

// Who plays on hears at most one in a while of the greetings that can wait. The map remembers it from visit to visit.

#include "base/Object.hpp"
#include "base/TimeUtils.hpp"

class GreetingPause : public Object {
public:
    void begin() { _since = TimeUtils::now(); }
    bool isOver() const { return TimeUtils::hasPassed(LENGTH, _since); }

private:
    static constexpr Date LENGTH = 15 * TimeUtils::MINUTE;

    Date _since = TimeUtils::NEVER;
};
