#pragma once

// Silences and stops the game while the player is away or a full-screen advertisement covers it.

#include "framework/Controller.hpp"

class DeactivationManager : public Controller {
public:
    bool deactivate(); // false when the game is stopped already
    void activate();
    void deactivateByAds();
    void activateByAds();

    bool isAdShown() const { return _isAdShown; }
    bool canChangeActivateState() const { return _deactivated && !_isAdShown; }

private:
    bool _isAdShown = false;
    bool _deactivated = false;
};
