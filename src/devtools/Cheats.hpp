#pragma once

// The makers' switchboard: keys that act at once, and a menu of buttons over whatever is shown. The key Ctrl opens and
// closes it, and so does a tap into the upper left corner.

#include "framework/View.hpp"

class CheatView;
struct Key;

class Cheats : public View {
public:
    void toggle();
    void hide();
    void updateScreen(); // builds the current screen anew

private:
    void onMake() override;
    void onDestroy() override;
    void createCornerButton();
    void onKey(const Key& key);
    void show();

    Ref<Container> _menu; // null while it is hidden
    std::vector<Owned<CheatView>> _panels;
    bool _isLoaded = false; // the interface's pictures are there
};
