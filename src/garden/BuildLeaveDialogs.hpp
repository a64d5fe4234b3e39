#pragma once

// Whoever leaves a level of the garden loses the suns collected there. These dialogs say how many, and ask.

#include "garden/BuildDialogs.hpp"

struct BoardState;
class BuildContinueOffer;

class BuildLeaveDialog : public BuildBaseDialog {
protected:
    explicit BuildLeaveDialog(const BoardState& state) : _state(state) {}
    void onMake() override;
    double getPhoneScale() const override { return 1.18; } // it is wide

    const BoardState& _state; // of the level below
};

// In a paused level. Beside the panel, the back key and "no" mean no.
class BuildExitLevelDialog : public BuildLeaveDialog {
public:
    explicit BuildExitLevelDialog(const BoardState& state) : BuildLeaveDialog(state) {}
    EventSender<BuildExitLevelDialog> confirmEvent{this};

private:
    void onMake() override;
    void onYes();
};

// When the moves have run out. The offer of more stays: its button glides here from where it was.
class BuildPreDefeatClose : public BuildLeaveDialog {
public:
    BuildPreDefeatClose(const BoardState& state, Point button) : BuildLeaveDialog(state), _button(button) {} // pixels
    ~BuildPreDefeatClose() override;
    EventSender<BuildPreDefeatClose> OnSelectGiveUp{this};
    EventSender<BuildPreDefeatClose> OnSelectContinue{this}; // the listener ends it

private:
    void onMake() override;
    void onDestroy() override;
    void tweenDialog() override;
    void onDialogShowEnd() override;
    void startDestroy() override;
    void joinPanel(); // the offer
    void onExit();
    void onUseContinue();

    const Point _button;
    Owned<BuildContinueOffer> _offer;
};
