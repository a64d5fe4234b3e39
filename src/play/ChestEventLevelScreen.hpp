#pragma once

// A level of the chest event: its banner, its key, and a question before its try is lost.

#include "play/LevelScreen.hpp"

class ChestEventTipDialog;

class ChestEventLevelScreen : public LevelScreen {
public:
    explicit ChestEventLevelScreen(LevelRun run);
    ~ChestEventLevelScreen() override;

    void add() override;
    void askBeforeGivingUp(Action<> giveUp) override;

private:
    void onWon() override;
    void onLost() override;
    void onOutOfMoves() override;
    void onDestroy() override;

    Owned<ChestEventTipDialog> _tip;
};
