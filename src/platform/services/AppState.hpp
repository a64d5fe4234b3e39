#pragma once

// Whether the player sees the game. The window (or the driver) tells it; hidden or minimised is the background.

#include "base/EventSender.hpp"

#include <functional>

class AppState : public Object {
public:
    bool isActive() const { return _active; } // in the foreground

    // Runs at once in the foreground, else on the return there, after foregroundEvent.
    void whenActive(Object* owner, std::function<void()> call);

    void quit() { _quitting = true; } // the main loop ends after this step
    bool isQuitting() const { return _quitting; }

    EventSender<AppState> backgroundEvent{this};
    EventSender<AppState> foregroundEvent{this};

    void setActive(bool active); // what the window reports; a repeated report changes nothing

private:
    struct Waiting {
        Link<Object> owner;
        std::function<void()> call;
    };
    std::vector<Waiting> _waiting;
    bool _active = true;
    bool _quitting = false;
};
