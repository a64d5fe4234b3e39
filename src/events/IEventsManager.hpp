#pragma once

// What the registry knows of a timed event.

#include "base/TimeUtils.hpp"
#include "framework/Controller.hpp"

class IEventsManager : public Controller {
public:
    virtual bool IsEventReady() const = 0; // it may be offered to the player
    // Brings together what the makers say now (ExternalConfig::event()) and what is saved.
    virtual void refreshEventDataFromConfig() = 0;
};

// An event that comes back: a window in which it runs, then a pause.
class ITimeredEvent {
public:
    virtual ~ITimeredEvent() = default;

    virtual Date TimeForNewMs() const = 0;    // until the next round begins
    virtual Date TimeLeftMs() const = 0;      // of this round; 0 outside of its window
    virtual int CurrentIteration() const = 0; // from 1; 0 before the first one
    virtual bool IsEventValid() const = 0;    // the window is open
    virtual void updateData() = 0;            // by the device's clock
};
