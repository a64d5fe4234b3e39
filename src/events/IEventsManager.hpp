#pragma once

// What the registry knows of a timed event.

#include "framework/Controller.hpp"

class IEventsManager : public Controller {
public:
    virtual bool IsEventReady() const = 0; // it may be offered to the player
    // Brings together what the makers say now (ExternalConfig::event()) and what is saved.
    virtual void refreshEventDataFromConfig() = 0;
};
