/*
 * Turns what the rules report into sounds, shakes, flights, panel updates and events of the level.
 * Calls are mostly passed straight on to the part that shows them, but a new score is only marked
 * and then drawn by update(). tileLands() and scored() share _hasFallen and _cascade to recognise
 * matches that came by falling, until turnEnded() clears both. The continue effect exists from
 * continueStarts() to continueEnded(), and continueMoveAdded() may come only between them.
 */
#include "play/LevelShow.hpp"

#include "app/Application.hpp"
#include "base/MathUtils.hpp"
#include "board/BoardEffects.hpp"
#include "board/BoardGround.hpp"
#include "board/BoardPieces.hpp"
#include "board/BoardTiles.hpp"
#include "board/BombEffects.hpp"
#include "board/HintFrames.hpp"
#include "board/LevelLayers.hpp"
#include "play/AdditionalMovesEffect.hpp"
#include "play/BalloonRabbit.hpp"
#include "play/ContinueEffect.hpp"
#include "play/Flyers.hpp"
#include "play/GameMenu.hpp"
#include "play/LevelNotices.hpp"
#include "play/LevelResults.hpp"
#include "play/MoveProgress.hpp"
#include "play/ScorePanel.hpp"
#include "play/StarProgress.hpp"
#include "play/TaskPanel.hpp"
#include "rules/levels/TaskData.hpp"
#include "sound/MusicManager.hpp"
#include "sound/SoundManager.hpp"

// On the board

void LevelShow::tileLands(const Tile&) {
    _hasFallen = true;
}
void LevelShow::moveRefused(const Tile&, const Tile&, Cell) {
    _level.moveRefusedEvent.dispatch();
}
void LevelShow::hintShown(Cell cell, const Cell* partner) {
    _level._hints->show(cell, partner);
    // The partner may be null and a cell may hold no tile; both are skipped, and the frame is
    // shown all the same.
    for (const Cell* hinted : {static_cast<const Cell*>(&cell), partner})
        if (const Tile* tile = hinted ? _level.state().tileAt(*hinted) : nullptr)
            _level._tiles->view(*tile).startHint();
}
void LevelShow::hintHidden() {
    _level._hints->hide();
    _level._tiles->stopHints();
}
// The longer it goes on by itself, the higher it sounds and the more it sparkles.
void LevelShow::scored(Cell middle, int points) {
    constexpr int MOST = 8;
    const Point place = _level.layers().centre(middle);
    // Clearing the flag here lets only the first match after a landing raise the cascade; others
    // that score before the next tile lands add nothing.
    if (std::exchange(_hasFallen, false)) {
        app().snd().playStep("Cascade", ++_cascade);
        // The third cascade throws 3 + 2 * 3 = 9 sparks; from the eighth on it stays at 3 + 2 * 8
        // = 19, while the number given to the sound goes on rising.
        _level._effects->throwSparks(place, 3 + 2 * std::min(_cascade, MOST));
    }
    _level._effects->flyingScore(place, points, _level._effects->finaleDelay(middle));
}
void LevelShow::bombExplodes(Cell cell, bool isPaired) {
    // In the finale a blast may be due later than it is reported, so the shake waits just as long,
    // on the clock of the game. A delay of 0 shakes at once, harder for a pair.
    if (const double wait = _level._effects->finaleDelay(cell); wait > 0)
        _level._gameClock->call(&_level, wait, [this] { _level.shake(9); });
    else
        _level.shake(isPaired ? 18 : 7);
}
void LevelShow::crossBombExplodes(Cell, bool isPaired) {
    _level.shake(isPaired ? 20 : 10);
}
void LevelShow::colorBombStarts(const Tile&, int partner) {
    // Three strengths: 34 when the partner is TILE_BOMB3, 22 for any other partner, 13 when it is
    // 0.
    _level.shake(partner == TILE_BOMB3 ? 34 : partner ? 22 : 13);
}
void LevelShow::firecrackerFlies(const Tile& tile) {
    _level._flyers->flyRocket(tile.tileNum, _level.centreOnStage(tile.cell()));
}

// Goals and counters

void LevelShow::flightStarts(const Flight& flight) {
    const Ref<Container> gift = flight.gift ? _level._ground->takeGift(*flight.gift) : nullptr;
    // Socks of every colour count for one goal, so they share its place on the panel.
    const int goal = isSock(flight.colorNum) ? int(TaskData::SOCKS) : flight.colorNum;
    const auto end = _level._gameMenu->taskPanel().getElementTaskPosByColor(goal);
    if (!end) {
        // The gift was already taken from the ground above, so without a goal to fly to it has to
        // be destroyed here.
        if (gift) gift->destroy();
        return;
    }
    // A gift's position is in units of the effect layer and is converted, so that both kinds of
    // start are on the stage.
    const Point start = gift ? _level.layers().effect->matrix() * gift->position() : _level.centreOnStage(flight.from);
    const bool isCovering = !gift && _level.state().tileAt(flight.from); // the bomb that was made of it
    _level._flyers->flyToGoal(flight, start, *end, gift, isCovering);
}
void LevelShow::goalCounted(int goal, bool isView) {
    // Only a count meant for the view reaches the panel, which shows grabbedViewCount and so can
    // lag behind what the rules have counted.
    if (isView)
        _level._gameMenu->taskPanel().onGoalCounted(goal, _level.state().goals.taskCells[goal].grabbedViewCount);
}
void LevelShow::starsChanged() {
    _level._gameMenu->starProgress().update();
}
void LevelShow::movesChanged() {
    _level._gameMenu->moveProgress().update(_level.state().leftMoves, _level.state().isCompleted);
}
void LevelShow::scoreChanged() {
    _isScoreStale = true;
}
void LevelShow::update() {
    ScorePanel* score = _level._gameMenu->scorePanel();
    // The mark is cleared even when there is no score panel.
    if (std::exchange(_isScoreStale, false) && score) score->update(_level.state().levelScore);
}

// Boosters, and what is bought

void LevelShow::handChanged() {
    _level.handChangedEvent.dispatch();
    // A takenBombNum of -1 means that no bomb is in the hand; the tiles hop only while a bomb or
    // the mitten is.
    const BoardState& state = _level.state();
    if (state.takenBombNum != -1 || state.isTakenMitten) _level.hopAll(0, 0.025); // "Take me!"
}
void LevelShow::continueStarts(int moves) {
    // The bought moves are moved out of the level: from here on the effect has them.
    _level._continueEffect = make<ContinueEffect>(_level, moves, std::move(_level._boughtMoves));
}
void LevelShow::continueMoveAdded() {
    _level._continueEffect->onMoveAdded();
}
void LevelShow::continueEnded() {
    _level._continueEffect.reset();
}

// The course of the level

void LevelShow::turnEnded() {
    // Reset before the event goes out, so that whatever a listener sets off starts a new cascade
    // from zero.
    _hasFallen = false;
    _cascade = 0;
    _level.turnEndedEvent.dispatch();
}
void LevelShow::tipAnswered() {
    _level.tipAnsweredEvent.dispatch();
}
void LevelShow::boosterHintDue() {
    _level.boosterHintEvent.dispatch();
}
void LevelShow::fiveMovesLeft() {
    _level._notices->onFiveMovesLeft();
    _level._rabbit->giveWay(LevelNotices::FIVE_MOVES_SHOWN);
}
void LevelShow::shufflingStarts() {
    _level._notices->onShufflingStarts();
}
void LevelShow::shufflingEnded() {
    _level._notices->onShufflingEnded();
}
void LevelShow::preCompleted() {
    constexpr double FANFARE = 3.3;
    // Kept in the level because LevelScreen hands it to onWon() after the finale.
    _level._isFirstWin = app().get<LevelResults>().book(_level.run(), _level.state());
    app().mus().makeWay(FANFARE);
    _level._gameMenu->stopBoosterHint();
    _level._notices->onPreCompleted();
}
void LevelShow::finaleDue() {
    _level._notices->onFinaleDue();
}
void LevelShow::moveToBombStarts(Cell to, int steps) {
    const BoardState& state = _level.state(); // the bells climb from the first move to the last
    const int count = state.leftMovesAfterWin, top = SoundManager::STEPS;
    // With leftMoves at count - 1 the step is 1. Up to STEPS moves climb by one each; with more,
    // the integer division spreads them, and the last, with 0 left, gets 1 + (count - 1) * top /
    // count, which is top.
    app().snd().playStep("Cascade", 1 + (count - state.leftMoves - 1) * top / std::max(count, top));
    const Point counter = _level._gameMenu->moveProgress().middle();
    // The counter's middle is in stage units, and the inverted matrix brings it into those of the
    // score layer.
    _level._bombs->throwMove(_level.layers().score->matrix().inverted() * counter, to, steps);
}
void LevelShow::completed() {
    _level.completedEvent.dispatch();
}
void LevelShow::preDefeated() {
    _level.preDefeatedEvent.dispatch();
}
void LevelShow::defeated() {
    _level.defeatEvent.dispatch();
}

void LevelShow::sound(BoardSound sound) {
    const BoardSoundData& data = BOARD_SOUNDS[int(sound)];
    if (data.variants == 1) return app().snd().playSound(data.name);
    std::string name = data.name;
    int& variant = _variants[size_t(sound)]; // never the same one twice in a row
    // Adding 1 to variants - 1 never leads back to the same index. With three variants and 1 heard
    // last, a step of 1 gives 2 and a step of 2 gives 0. The names count from 1, hence the + 1
    // below.
    variant = (variant + MathUtils::getRandomInt(1, data.variants - 1)) % data.variants;
    name.replace(name.find('*'), 1, std::to_string(variant + 1));
    app().snd().playSound(name);
}
void LevelShow::failed(std::string_view error) {
    // Thrown inside the boundary, so that an error told as text is handled there like an
    // exception.
    Errors::boundary("action of the board", [&] { throw std::runtime_error(std::string(error)); });
}
