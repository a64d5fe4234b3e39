#pragma once

// Loads what outlives the screens: first what the gate needs, then the pictures, movies and fonts of the interface and the
// board. Without them there is no game: what is missing ends it with a message.

#include "framework/Controller.hpp"
#include "framework/SpecialResourceManager.hpp"

class CommonLoad : public Controller {
public:
    void loadGate();
    void loadUI();
    EventSender<CommonLoad> loadedEvent{this};   // the gate's and the texts
    EventSender<CommonLoad> loadedUIEvent{this}; // everything

    const SpecialResourceManager& gate() const { return *_gate; }
    const SpecialResourceManager& ui() const { return *_ui; }

private:
    Owned<SpecialResourceManager> load(std::vector<ResourceLoadLibrary> sets, void (CommonLoad::*onLoaded)());
    void onGateLoaded();
    void onUILoaded();

    Owned<SpecialResourceManager> _gate;
    Owned<SpecialResourceManager> _ui;
};
