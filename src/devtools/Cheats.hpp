#pragma once

// The makers' switchboard: keys that act at once, and a menu of buttons over whatever is shown. The key Ctrl opens and
// closes it, and so does a tap into the upper left corner, but for the level editor, which has buttons of its own there.

#include "framework/View.hpp"
#include "rules/Board.hpp"

class CheatView;
class DevOverlay;
class LayoutHelper;
class LevelWorkshop;
class StatsDisplay;
struct Key;

class Cheats : public View {
public:
    static inline std::function<void()> onQCheat; // what the key Q does: set by a developer's own code

    ~Cheats() override;
    void toggle(); // once the interface's pictures are there
    void hide();
    void updateScreen(); // builds the current screen anew
    void toggleStats();
    void showLogs();

private:
    void onMake() override;
    void onDestroy() override;
    void createCornerButton();
    void onKey(const Key& key);
    void onQ();
    void show();
    Ref<DisplayObject> createStatus() const;
    void addOverlay(Owned<DevOverlay> overlay);

    Owned<LevelWorkshop> _workshop;
    Ref<Container> _menu; // null while it is hidden
    std::vector<Owned<CheatView>> _panels;
    Owned<LayoutHelper> _layoutHelper;
    Owned<StatsDisplay> _stats;
    std::vector<Owned<DevOverlay>> _overlays;
    bool _isLoaded = false; // the interface's pictures are there
};

// Brings the running level to one of its ends. Nothing happens without one, or when it has ended.
void cheatLevel(Board::Cheat what);
