#pragma once

// Changes from one screen to the next behind the gate: it covers the old screen, which ends; the new one's assets are
// loaded; the new screen is added and the gate uncovers it.

#include "screens/Screen.hpp"

class Gate;

class ScreenManager : public Controller {
public:
    // Ignored while a gate covers the old screen or the new one still loads. While it uncovers, that is cut short.
    // Answers whether the change has begun. The makers' tools also change without a gate: then the old screen ends at once,
    // and nobody stands there until the new one has loaded.
    bool changeScreen(Owned<Screen> screen, bool withGate = true);

    Screen* currentScreen() const { return _currentScreen.get(); }    // null between two screens
    bool isChangingProcess() const { return _isChangingProcess; }     // from the request until the new screen stands
    Gate* gate() const { return _gate.get(); }                        // null when there is none
    const SpecialResourceManager& assets() const { return *_assets; } // of the current screen
    void step() override;

    EventSender<ScreenManager> onChangeEvent{this};            // the old screen is gone, behind the gate
    EventSender<ScreenManager, Screen*> onScreenChanged{this}; // the new screen has been added
    EventSender<ScreenManager> onGateDestroyed{this};          // the new screen is in full view

private:
    void onMake() override;
    void onDestroy() override;
    void leaveOldScreen();
    void load();
    void onResourceLoaded();
    void onLoadFailed(SpecialResourceManager*, const std::string& problem);
    void onGateEnd();

    Owned<Gate> _gate;
    Owned<Screen> _currentScreen;
    Owned<Screen> _incomeScreen;
    Owned<SpecialResourceManager> _assets;
    bool _isChangingProcess = false;
    bool _isCovered = false; // what nobody sees isn't stepped
};
