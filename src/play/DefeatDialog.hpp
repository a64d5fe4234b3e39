#pragma once

// A lost level: what was missing, and the rabbit who says that it will work next time.

#include "play/StarsTasksDialog.hpp"
#include "player/LevelRun.hpp"

struct BoardState;

class DefeatDialog : public StarsTasksDialog {
public:
    DefeatDialog(LevelRun run, const BoardState& state) : _run(run), _state(state) {}

protected:
    virtual void onMap();
    virtual void onRetry();

private:
    void onMake() override;
    void comfort();
    void restart();

    const LevelRun _run;
    const BoardState& _state; // of the level below
};
