#include "play/ChestEventLevelScreen.hpp"

#include "app/Application.hpp"
#include "board/LevelLayers.hpp"
#include "eventui/ChestEventInfoDialogs.hpp"
#include "eventui/ChestEventTipDialog.hpp"
#include "eventui/EventCompleteDialog.hpp"
#include "play/GameLocation.hpp"
#include "play/PreDefeatDialog.hpp"
#include "screens/AppLayers.hpp"
#include "screens/ScreenManager.hpp"
#include "screens/Ways.hpp"
#include "sound/SoundManager.hpp"

namespace {

// Only the button that buys moves stays in view, below the question.
class ChestEventPreDefeatDialog : public PreDefeatDialog {
public:
    using PreDefeatDialog::PreDefeatDialog;

private:
    void onGiveUp() override {
        constexpr double FADE = 0.2; // seconds
        if (!_isResponsive || _question) return;
        app().snd().playSound("ClickS");
        Container& layer = *app().layers().dialog;
        const double buttonY = layer.globalToLocal(_useBtn->localToGlobal({_useBtn->pivotX(), 0})).y;
        const auto leave = Action<>(this, [this] {
            putButtonBack();
            PreDefeatDialog::onGiveUp();
        });
        _question = app().screens().currentScreen()->addDialog(make<ChestEventPreDefeatExitDialog>(buttonY, leave));
        _lifted = layer.addChild(make<Container>());
        _lifted->setPosition(_panel->position());
        _lifted->setScale(_panel->scaleX());
        _lifted->takeOver(_useBtn);
        clock().tween(_panel.get(), FADE).fadeTo(0);
    }
    void onUseContinue() override {
        if (_question) _question->startDestroy();
        if (_lifted) {
            clock().removeTweens(_panel.get()); // it may still be fading out
            _panel->setAlpha(1);
        }
        putButtonBack();
        PreDefeatDialog::onUseContinue();
    }
    void putButtonBack() {
        if (!_lifted) return;
        _panel->takeOver(_useBtn);
        std::exchange(_lifted, nullptr)->destroy();
    }
    void onDestroy() override {
        putButtonBack();
        PreDefeatDialog::onDestroy();
    }

    Link<Dialog> _question;
    Ref<Container> _lifted;
};

} // namespace

ChestEventLevelScreen::ChestEventLevelScreen(LevelRun run) : LevelScreen(run) {}
ChestEventLevelScreen::~ChestEventLevelScreen() = default;

void ChestEventLevelScreen::add() {
    LevelScreen::add();
    if (!level()) return;
    _tip = make<ChestEventTipDialog>(*level()->layers().gameMenu);
    level()->layers().tile->touchEvent().listenOnce<&ChestEventTipDialog::leave>(_tip.get());
}

void ChestEventLevelScreen::askBeforeGivingUp(Action<> giveUp) {
    addDialog(make<ChestEventPauseExitDialog>(std::move(giveUp)));
}

void ChestEventLevelScreen::onWon() {
    addDialog(make<EventCompleteDialog>());
}

void ChestEventLevelScreen::onLost() {
    Ways::toMap({.isAfterChestLevel = true});
}

void ChestEventLevelScreen::onOutOfMoves() {
    addDialog(make<ChestEventPreDefeatDialog>(*level()));
}

void ChestEventLevelScreen::onDestroy() {
    _tip.reset();
    LevelScreen::onDestroy();
}
