#pragma once

// The first screen: a spring landscape with the game's name, the play button, and for returning players the story's.

#include "screens/Screen.hpp"

class TouchButton;

class MainMenu : public Screen {
public:
    MainMenu() : Screen(ScreenNames::MAIN_MENU) {}

    void add() override;
    void updateButtonsPos() override;
    void onResize() override;
    void onReturn() override { askForPrivacy(); }
    std::vector<ResourceLoadLibrary> getResourcesLibraryForDownload() const override;

private:
    void createBackGround() override;
    void createButtons();
    void askForPrivacy();
    void onPolicyAccepted();
    void greet(); // with what can't wait until the map
    void onPlay();
    void onStory();

    bool _isUILocked = true; // until the privacy policy is accepted
    Ref<Container> _playButtonHolder;
    Ref<TouchButton> _storyButton;
};
