#pragma once

// The base of managers and logic objects. What it made ends in onDestroy(), its callbacks end with it.

#include "platform/time/Clock.hpp"

class Controller : public Object {
public:
    virtual void step() {} // once a frame, called by the owner

protected:
    // Runs on the global clock after the delay, but never before 0.02 s; repeats 0: until this or the call is destroyed.
    Link<DelayedCall> addDelayedCall(double seconds, std::function<void()> function, int repeats = 1);
};
