#pragma once

// Answers from outside (network, phone services, the system's dialogs) wait here until the next step begins, so that
// none comes inside the call that asked for it.

#include "base/Object.hpp"

#include <functional>

class Inbox : public Object {
public:
    // Dropped when the owner is gone by then.
    void post(Object* owner, std::function<void()> answer);
    // At the start of a step. What is posted meanwhile waits for the next one.
    void deliver();

private:
    struct Answer {
        Link<Object> owner;
        std::function<void()> run;
    };
    std::vector<Answer> _answers;
};
