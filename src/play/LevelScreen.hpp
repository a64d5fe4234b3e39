#pragma once

// The screen on which one level is played. It turns what happens to the level into dialogs, and lets the level stand still
// while one of them asks for it.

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
    std::vector<ResourceLoadLibrary> getResourcesLibraryForDownload() const override {
        return {createResourceForBack()};
    }

protected:
    virtual void onComplete();
    virtual void onDefeat();
    virtual void onPreDefeat();
    void onDestroy() override;

    const LevelRun _run;
    Owned<GameLocation> _level; // null when the levels file lacks it

private:
    void onPause();
    void offerToRemoveAds();
    bool isRunning() const; // and not ended

    bool _isAddedCompleteDialog = false; // once for each screen
};
