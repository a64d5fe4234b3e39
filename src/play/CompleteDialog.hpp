#pragma once

// A won level: the stars land, the score counts up, the rabbit jumps for joy. It leads on to the next level.

#include "play/StarsTasksDialog.hpp"
#include "player/LevelRun.hpp"

struct BoardState;

class CompleteDialog : public StarsTasksDialog {
public:
    CompleteDialog(LevelRun run, const BoardState& state) : _run(run), _state(state) {}

protected:
    virtual void onNext();
    void onClose() override;

private:
    void onMake() override;
    enum class Extra { none, share, removeAds };
    static Extra getExtra();
    void countScore();
    void celebrate();
    double getPhoneScale() const override;
    double getTabletScale() const override;

    const LevelRun _run;
    const BoardState& _state; // of the level below
};
