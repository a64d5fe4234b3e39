/*
 * Ends a tried-out level with the game's own dialogs, but with other ways out of them. The two
 * subclasses hold the actions that lead back or start the level again, and run them only if
 * leave() returns true.
 */
#include "devtools/editor/TestLevelScreen.hpp"

#include "app/Application.hpp"
#include "play/CompleteDialog.hpp"
#include "play/DefeatDialog.hpp"
#include "play/GameLocation.hpp"
#include "screens/ScreenManager.hpp"

namespace {

class TestCompleteDialog : public CompleteDialog {
public:
    TestCompleteDialog(LevelRun run, const BoardState& state, Action<> wayBack)
        : CompleteDialog(std::move(run), state), _wayBack(std::move(wayBack)) {}

private:
    // A trial has no next level, so going on is the same as closing.
    void onNext() override { onClose(); }
    void onClose() override {
        if (leave()) _wayBack();
    }

    const Action<> _wayBack;
};

class TestDefeatDialog : public DefeatDialog {
public:
    TestDefeatDialog(LevelRun run, const BoardState& state, Action<> wayBack, Action<> playAgain)
        : DefeatDialog(std::move(run), state), _wayBack(std::move(wayBack)), _playAgain(std::move(playAgain)) {}

private:
    void onMap() override {
        if (leave()) _wayBack();
    }
    void onRetry() override {
        if (leave()) _playAgain();
    }

    const Action<> _wayBack, _playAgain;
};

} // namespace

void TestLevelScreen::onWon() {
    addDialog(make<TestCompleteDialog>(_run, level()->state(), _wayBack));
}

void TestLevelScreen::onLost() {
    // again() runs when the player chooses to retry, not when the dialog opens; the new screen
    // gets the same run and way back.
    const Action<> playAgain(this, [this] { app().screens().changeScreen(again(), false); });
    addDialog(make<TestDefeatDialog>(_run, level()->state(), _wayBack, playAgain));
}
