#pragma once

// Changes from one screen to the next behind the gate: it covers the old screen, which ends; the new one's assets are
// loaded; the new screen is added and the gate uncovers it.

#include "app/Screen.hpp"

class Gate;

class ScreenManager : public Controller {
public:
    // Ignored while a gate covers the old screen or the new one still loads. While it uncovers, that is cut short.
    // The new gate, or null when the request was ignored.
    Gate* changeScreen(Owned<Screen> screen);

    Screen* currentScreen() const { return _currentScreen.get(); } // null between two screens
    bool isChangingProcess() const { return _isChangingProcess; } // from the request until the new screen stands
    Gate* gate() const { return _gate.get(); }                    // null when there is none
    void step() override;

    EventSender<ScreenManager, Screen*> onScreenChanged{this}; // the new screen has been added

private:
    void onDestroy() override;
    void onGateClosed();
    void onResourceLoaded();
    void onLoadFailed();
    void onGateEnd();

    Owned<Gate> _gate;
    Owned<Screen> _currentScreen;
    Owned<Screen> _incomeScreen;
    bool _isChangingProcess = false;
    bool _isCovered = false; // what nobody sees isn't stepped
};
