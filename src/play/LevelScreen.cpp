/*
 * Builds the level of one run, steps it, and answers its events with dialogs. A win or a loss goes
 * to LevelResults first, then to the virtual onWon() or onLost(), and last to the ads if the mode
 * has them. The level is paused when a dialog opens over it, and onRemoveDialog() lets it go on.
 * Without a record for the level _level stays null, which is why step(), setPauseStatus() and the
 * getters test it.
 */
#include "play/LevelScreen.hpp"

#include "app/Application.hpp"
#include "app/Launch.hpp"
#include "app/Main.hpp"
#include "base/MathUtils.hpp"
#include "play/CompleteDialog.hpp"
#include "play/DefeatDialog.hpp"
#include "play/GameLevels.hpp"
#include "play/GameLocation.hpp"
#include "play/GameMenu.hpp"
#include "play/GameModes.hpp"
#include "play/LevelResults.hpp"
#include "play/PauseDialog.hpp"
#include "play/PreDefeatDialog.hpp"
#include "player/AppData.hpp"
#include "screens/Ways.hpp"
#include "services/AdManager.hpp"
#include "services/Banner.hpp"
#include "services/RewardedAdsManager.hpp"
#include "shop/AdsDialogs.hpp"
#include "shop/BoostersDialog.hpp"
#include "sound/MusicManager.hpp"

void LevelScreen::add() {
    Screen::add();
    Banner::show();
    createBackGround();
    app().mus().playLoop(GameModes::dataOf(_run.mode).music);
    // A record carried by the run itself goes before the one that GameLevels has for the number.
    auto record = _run.record ? *_run.record : app().get<GameLevels>().manager().getLevelDataByNum(_run.num);
    if (!record) { // it has been reported
        // The change of screen waits for a delayed call, so that add() returns before this screen
        // is left.
        addDelayedCall(0, [] { Ways::toMenu(); });
        return;
    }
    const std::uint64_t seed = Main::instance().launch().seed;
    // A seed of 0 means that none was given, and a random one is drawn; any other is used as it
    // is, so the level starts from the same seed each time.
    _level = make<GameLocation>(_run, std::move(*record), seed ? seed : MathUtils::random().next());
    // The flag is cleared as it is read, so one reward gives one move and the next level starts
    // without it.
    if (std::exchange(app().get<RewardedAdsManager>().additionalMoveNeeded, false)) _level->board().addExtraMove();
    app().get<AdManager>().fullscreenShownEvent.addListener<&LevelScreen::offerToRemoveAds>(this);
    _level->completedEvent.addListener(this, [this] { onComplete(); });
    _level->defeatEvent.addListener(this, [this] { onDefeat(); });
    _level->preDefeatedEvent.addListener(this, [this] {
        constexpr double BREATH = 0.5; // to see that it was the last move
        addDelayedCall(BREATH, [this] {
            if (_level->board().phase() == Phase::offer) onOutOfMoves(); // nobody has ended it meanwhile
        });
    });
    _level->pauseEvent.addListener(this, [this] { onPause(); });
    _level->boostersEvent.addListener(this, [this](GameLocation*, const std::string& booster) {
        setPauseStatus(true);
        addDialog(make<BoostersDialog>(booster));
    });
}

std::vector<ResourceLoadLibrary> LevelScreen::getResourcesLibraryForDownload() const {
    ResourceLoadLibrary back = createResourceForBack();
    back.light = GameModes::lightOf(_run);
    return {back};
}

void LevelScreen::step() {
    if (_level) _level->step();
    Screen::step();
}

void LevelScreen::setPauseStatus(bool isPause) {
    if (_level) _level->setPauseStatus(isPause);
}

// The phase of the offer doesn't count as running: no pause dialog opens then, and closing a
// dialog doesn't lift the pause.
bool LevelScreen::isRunning() const {
    return _level && _level->board().phase() == Phase::play;
}

void LevelScreen::onPause() {
    if (!isRunning() || !Dialog::openedDialogs.empty()) return; // a pop-up doesn't keep it from pausing
    setPauseStatus(true);
    addDialog(make<PauseDialog>(this));
}

// Two may be open; the level goes on when the last one has gone, unless it is lost by now.
void LevelScreen::onRemoveDialog(Dialog* dialog) {
    Screen::onRemoveDialog(dialog);
    if (isRunning() && Dialog::openedDialogs.empty()) setPauseStatus(false);
}

void LevelScreen::onComplete() {
    // A second completedEvent ends here, so a win is booked, shown and followed by an ad just
    // once.
    if (std::exchange(_isCompleted, true)) return;
    // Booked before onWon(), so that whatever an override shows finds the result already stored.
    app().get<LevelResults>().onWon(_run, _level->state(), _level->isFirstWin());
    onWon();
    if (GameModes::dataOf(_run.mode).hasAds) app().get<AdManager>().showFullscreenAd(ADLOCATION_INTERLEVEL);
}

void LevelScreen::onDefeat() {
    app().get<LevelResults>().onLost(_run, _level->state());
    onLost();
    if (GameModes::dataOf(_run.mode).hasAds) app().get<AdManager>().showFullscreenAd(ADLOCATION_GAMEOVER);
}

void LevelScreen::onWon() {
    addDialog(make<CompleteDialog>(_run, _level->state()));
}
void LevelScreen::onLost() {
    addDialog(make<DefeatDialog>(_run, _level->state()));
}
void LevelScreen::onOutOfMoves() {
    addDialog(make<PreDefeatDialog>(*_level));
}

void LevelScreen::askBeforeGivingUp(Action<> giveUp) {
    const BoardState& state = _level->state();
    // With no move made and no booster used nothing is lost, so the action runs before this method
    // returns. Otherwise it waits for the answer; PauseDialog::onQuit() looks at the current
    // dialog afterwards to tell the two apart.
    if (!state.wasOneMove && !state.isUsedAtLeastABooster) return giveUp();
    auto question = make<RestartLevelConfirmDialog>();
    // The action is captured by value, as the parameter is gone by the time the player answers.
    question->confirmEvent.addListener(this, [giveUp] { giveUp(); });
    addDialog(std::move(question));
}

// After the first one, and then now and again.
void LevelScreen::offerToRemoveAds() {
    constexpr int EVERY = 50;
    const int count = ++app().data().adsCount;
    app().data().write();
    // With EVERY at 50 the dialog comes at the counts 1, 51, 101 and so on. The count is saved
    // above each time, whether the dialog comes or not.
    if (count % EVERY == 1) addDelayedCall(0.1, [this] { addDialog(make<NoAdsDialog>()); });
}

bool LevelScreen::isBackKeyIgnored() const {
    if (!_level) return false;
    const BoardState& state = _level->state();
    const Dialog* dialog = Dialog::currentDialog();
    const bool isWatching = state.isCompleted || state.isPreDefeated || state.isContinuing;
    // While the level is finishing, offering moves or continuing, the key is swallowed until a
    // dialog has fully appeared that can answer it.
    return isWatching && !(dialog && dialog->isDialogFinishedAppearing());
}

void LevelScreen::updateButtonsPos() {
    if (_level) _level->gameMenu().updatePositions();
}

int LevelScreen::leftMoves() const {
    // -1 means that there is no level, since 0 is a real count.
    return _level ? _level->state().leftMoves : -1;
}

double LevelScreen::topPanelHeight() const {
    return GameLocation::TOP_MENU_HEIGHT;
}

void LevelScreen::onDestroy() {
    Screen::onDestroy();
    _level.reset();
}
