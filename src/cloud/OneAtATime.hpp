#pragma once

// A task that takes its time and must not overlap with itself. Those who ask while it runs share one more run, which follows.

#include "base/Object.hpp"

#include <functional>

class OneAtATime : public Object {
public:
    using Then = std::function<void(bool hasSucceeded)>;

    explicit OneAtATime(std::function<void()> run) : _run(std::move(run)) {}

    void ask(Object* owner = nullptr, Then then = {});
    void answer(
        bool hasSucceeded); // those who asked for this run, maybe before its end; they hear it once they see the game
    void end(bool hasSucceeded);

private:
    void start();

    struct Caller {
        Link<Object> owner;
        Then then;
    };
    std::function<void()> _run;
    std::vector<Caller> _callers, _waiting;
    bool _isRunning = false;
    bool _isAskedAgain = false;
};
