#pragma once

// A lost level of the garden: a life has gone, and these goals were missing.

#include "garden/BuildDialogs.hpp"
#include "player/LevelRun.hpp"

struct BoardState;

class BuildDefeatDialog : public BuildBaseDialog {
public:
    BuildDefeatDialog(LevelRun run, const BoardState& state) : _run(run), _state(state) {}

private:
    void onMake() override;
    void createLostLife();
    void createGoals();
    void onRetry();
    void onGarden();

    const LevelRun _run;
    const BoardState& _state; // of the level below
};
