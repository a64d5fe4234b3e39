#pragma once

// A level of the garden. Whatever its end, the way leads back there.

#include "play/LevelScreen.hpp"

class BuildLevelScreen : public LevelScreen {
public:
    using LevelScreen::LevelScreen;
    Owned<Gate> makeGate() const override;

protected:
    void onWon() override;
    void onLost() override;
    void onOutOfMoves() override;
};
