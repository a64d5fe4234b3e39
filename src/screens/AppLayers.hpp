#pragma once

// The layers of the display, from bottom to top.

#include "platform/display/Container.hpp"

class AppLayers : public Object {
public:
    explicit AppLayers(Container& root);

    const Ref<Container> screen;      // the screen's own content
    const Ref<Container> dialog;      // its dialogs
    const Ref<Container> diamonds;    // counters and reward shows, above the dialogs
    const Ref<Container> gate;        // the curtain between two screens
    const Ref<Container> cheat;       // the makers' panel
    const Ref<Container> superDialog; // what must cover everything: the blocker, notices
};
