/*
 * Builds the pause panel, changes the settings on it, and lets the player leave in one of two
 * ways. Going on ends in onClose(), quitting in quit(), and _isPressed lets only the first of them
 * act. quit() merely starts the removal; the level is given up later, in onRemove(). The confirm
 * dialog below passes a yes on through its confirmEvent.
 */
#include "play/PauseDialog.hpp"

#include "app/Application.hpp"
#include "play/GameLocation.hpp"
#include "play/LevelScreen.hpp"
#include "player/AppData.hpp"
#include "screens/ScreenManager.hpp"
#include "sound/SoundManager.hpp"
#include "ui/AnimatedButtons.hpp"
#include "ui/CrossPromoIcon.hpp"
#include "ui/SoundsIndicators.hpp"

namespace { // design units
constexpr Point SOUND{308, 400}, MUSIC{702, 400};
constexpr double LABEL_ABOVE = 170; // its switch
} // namespace

void PauseDialog::onMake() {
    Dialog::onMake();
    setSize(1008, 1170);
    createBlackBack();
    createDialog();
    createTitle(getText("paused"));
    // One action for the touch outside, the resume button, the close button and present(), so that
    // all of them go through the guard in onClose().
    const auto goOn = Action<>(this, [this] { onClose(); });
    createTouchButtonFullScreen(goOn);
    addNonTouchableImage();

    const TextStyle label{.size = 64, .maxWidth = 380, .vertical = "center"};
    addText(getText("sound"), SOUND - Point{0, LABEL_ABOVE}, label);
    addText(getText("music"), MUSIC - Point{0, LABEL_ABOVE}, label);
    addText(getText("hints"), {504, 546}, label);
    _sounds = make<SoundsIndicators>(*_panel, SOUND, MUSIC);
    const auto nextTime = Action<>::of<&PauseDialog::onHint>(this);
    _hintButton = addButton("hints", {504, 686},
                            make<StaticTextButton>(std::nullopt, "btn_long_blue_bg", hintCaption(), nextTime));
    addButton("quit", {350, 914}, "btn_b_b", "icon_quit", Action<>::of<&PauseDialog::onQuit>(this));
    addButton("resume", {658, 914}, "btn_g_b", "icon_play", goOn);
    createCloseButton(goOn);
    _promoIcon = make<CrossPromoIcon>();
    if (_promoIcon->isInited()) addChild(_promoIcon->content());
    present(goOn);
}

std::string PauseDialog::hintCaption() const {
    const int seconds = app().data().hintTime;
    // A hint time of 0 or less is shown as switched off.
    return seconds > 0 ? std::to_string(seconds) + " " + getText("sec") : getText("off");
}

void PauseDialog::onHint() {
    constexpr int COUNT = int(std::size(AppData::HINT_TIMES));
    AppData& data = app().data();
    // A stored time that isn't in the list leaves the index at 0, so the next press picks the
    // second entry. After the last entry the modulo below starts again with the first.
    int index = 0;
    for (int i = 0; i < COUNT; ++i)
        if (AppData::HINT_TIMES[i] == data.hintTime) index = i;
    app().snd().playSound("ClickS");
    data.hintTime = AppData::HINT_TIMES[(index + 1) % COUNT];
    // The running board is told at once; the stored value alone wouldn't reach it here.
    if (_screen) _screen->level()->board().setHintTime(data.hintTime);
    _hintButton->setText(hintCaption());
    data.write();
}

void PauseDialog::onClose() {
    if (std::exchange(_isPressed, true)) return;
    Dialog::onClose();
}

void PauseDialog::onQuit() {
    // Only tested here and not set, since the player may decline the question and must still be
    // able to use this dialog.
    if (_isPressed) return;
    app().snd().playSound("ClickS");
    if (!_screen) return quit();
    // quit() either runs within this call or waits for the answer to a question.
    _screen->askBeforeGivingUp(Action<>::of<&PauseDialog::quit>(this));
    if (currentDialog() != this) makeRoomFor(*currentDialog()); // it has a question
}

void PauseDialog::quit() {
    if (std::exchange(_isPressed, true)) return;
    _isQuitting = true;
    startDestroy();
}

void PauseDialog::onRemove() {
    // Comes before the base call: LevelScreen::onRemoveDialog() lifts the pause of a level that is
    // still in play once no dialog is open.
    if (_isQuitting && _screen)
        _screen->level()->board().giveUp(); // its loss opens the next dialog, and the level stays paused
    Dialog::onRemove();
}

void PauseDialog::removeBlackBack() {
    Dialog::removeBlackBack();
    // The icon was added to the dialog only if it was inited, so the same test decides whether
    // there is something to fade.
    if (_promoIcon->isInited()) clock().tween(_promoIcon->content().get(), TIME).fadeTo(0);
}

void PauseDialog::onDestroy() {
    _sounds.reset();
    _promoIcon.reset();
    Dialog::onDestroy();
}

void RestartLevelConfirmDialog::onYesHandler() {
    YesNoInfoDialog::onYesHandler();
    // The question starts to go before the event is sent, so a listener that closes the dialog
    // beneath finds it already leaving.
    startDestroy();
    confirmEvent.dispatch();
}
