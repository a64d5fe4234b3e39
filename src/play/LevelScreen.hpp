#pragma once

// The screen on which one level is played. It turns what happens to the level into dialogs, and lets the level stand
// still while one of them asks for it. A kind of level that ends in ways of its own overrides what it needs, and
// Ways::levelScreen() picks it.

#include "player/LevelRun.hpp"
#include "screens/Screen.hpp"

class GameLocation;

class LevelScreen : public Screen {
public:
    explicit LevelScreen(LevelRun run) : Screen(ScreenNames::LEVEL_SCREEN), _run(run) {}

    void add() override;
    void step() override;
    void setPauseStatus(bool isPause);
    void onRemoveDialog(Dialog* dialog) override;

    bool isBackKeyIgnored() const override;
    void onBackKey() override { onPause(); } // after the end only dialogs answer it
    void onReturn() override { onPause(); }
    void updateButtonsPos() override;
    int leftMoves() const override;
    double topPanelHeight() const override;
    std::vector<ResourceLoadLibrary> getResourcesLibraryForDownload() const override;

    // The player wants to leave a running level: asks, once something would be lost, or lets it be given up at once.
    virtual void askBeforeGivingUp(Action<> giveUp);
    GameLocation* level() const { return _level.get(); } // null when the levels file lacks it

protected:
    // What the player sees then: dialogs, or another screen. All is booked.
    virtual void onWon();
    virtual void onLost();
    virtual void onOutOfMoves(); // the level waits for continueLevel() or giveUp()
    void onDestroy() override;

    const LevelRun _run;

private:
    void onComplete();
    void onDefeat();
    void onPause();
    void offerToRemoveAds();
    bool isRunning() const; // and not ended

    Owned<GameLocation> _level;
    bool _isCompleted = false; // once for each screen
};
