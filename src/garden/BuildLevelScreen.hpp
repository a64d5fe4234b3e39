#pragma once

// A level of the garden. Whatever its end, the way leads back there.

#include "play/LevelScreen.hpp"

class BuildLevelScreen : public LevelScreen {
public:
    using LevelScreen::LevelScreen;
    static bool start(int levelNum); // it takes a life, unless the way there is barred

    std::vector<ResourceLoadLibrary> getResourcesLibraryForDownload() const override;
    Owned<Gate> makeGate() const override;
    bool isBackKeyIgnored() const override; // once it has ended
    void askBeforeGivingUp(Action<> giveUp) override;

protected:
    void onWon() override;
    void onLost() override;
    void onOutOfMoves() override;
};
