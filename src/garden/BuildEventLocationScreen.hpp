#pragma once

// The garden on screen: what has been built, what can be bought, and the way into its next level.
//
// What the player has to see there comes one after the other, and no button leads away before. Each frame asks whether
// something is still going on; nobody has to tell that it's over.

#include "screens/Screen.hpp"

class BuildEventCurrencyChestAnimator;
class BuildEventCurrencyCounter;
class BuildEventUpgradeLocation;
class BuildLivesCounter;
class BuildTutorialsManager;
class DiamondCounter;
class StaticMovie;
class TexturedButton;
class TouchButton;

class BuildEventLocationScreen : public Screen {
public:
    explicit BuildEventLocationScreen(bool isOutOfLives)
        : Screen(ScreenNames::BUILD_EVENT), _isOutOfLives(isOutOfLives) {}

    void add() override;
    void step() override;
    void onResize() override;
    void updateButtonsPos() override;
    bool isBackKeyIgnored() const override { return true; }
    std::vector<ResourceLoadLibrary> getResourcesLibraryForDownload() const override;
    Owned<Gate> makeGate() const override;

    bool isAtRest() const; // nothing moves that the player waits for, and nothing is going to
    BuildEventUpgradeLocation& upgradeLocation() const { return *_upgradeLocation; }
    void showLivesDialog();
    void openShop(); // of diamonds

    // For the lessons
    Ref<Container> playButton() const;
    const Ref<Container>& diamondCounter() const;
    const Ref<Container>& currencyCounter() const;

private:
    void onDestroy() override;
    void createBackGround() override;
    void createInterface();
    Ref<TouchButton> createMovieButton(const char* movie, const char* name, Action<> onTouched);
    bool isBusy() const;
    void createActionButton();
    void showHowToPlay();
    void onPhoto();
    void onPlay();
    void onBack();

    bool _isOutOfLives; // that comes first of all
    Ref<StaticMovie> _backElement;
    Owned<BuildEventUpgradeLocation> _upgradeLocation;
    Owned<BuildLivesCounter> _livesCounter;
    Owned<BuildEventCurrencyCounter> _currencyCounter;
    Owned<DiamondCounter> _diamondCounter;
    Owned<BuildEventCurrencyChestAnimator> _chests;
    Ref<TexturedButton> _actionBtn;
    Ref<TouchButton> _backButton, _infoButton;
    Owned<BuildTutorialsManager> _lessons;
};
