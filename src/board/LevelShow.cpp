#include "board/LevelShow.hpp"

#include "app/Application.hpp"
#include "base/MathUtils.hpp"
#include "board/BoardEffects.hpp"
#include "board/BoardGround.hpp"
#include "board/BoardPieces.hpp"
#include "board/BoardTiles.hpp"
#include "board/BombEffects.hpp"
#include "board/HintFrames.hpp"
#include "board/LevelLayers.hpp"
#include "board/SockView.hpp"
#include "play/ContinueEffect.hpp"
#include "play/Flyers.hpp"
#include "play/GameMenu.hpp"
#include "play/LevelNotices.hpp"
#include "play/MoveProgress.hpp"
#include "play/ScorePanel.hpp"
#include "play/StarProgress.hpp"
#include "play/TaskPanel.hpp"
#include "rules/levels/TaskData.hpp"
#include "sound/MusicManager.hpp"
#include "sound/SoundManager.hpp"

// Tiles

void LevelShow::tileMade(const Tile& tile, Entry entry) {
    _level._tiles->onMade(tile, entry);
    _level._pieces->onMade(tile);
    if (entry == Entry::grows) _level._bombs->onBombMade(tile.cell());
}
void LevelShow::tileFalls(const Tile& tile, Cell from) {
    _level._tiles->onFalls(tile, from);
}
void LevelShow::tileLands(const Tile& tile) {
    _level._tiles->onLands(tile);
    _hasFallen = true;
}
void LevelShow::tilesSwap(const Tile& top, const Tile& below) {
    _level._tiles->onSwap(top, below);
}
void LevelShow::tileGone(const Tile& tile, Exit exit) {
    _level._tiles->onGone(tile, exit);
}
void LevelShow::lockBroken(const Tile& tile) {
    _level._tiles->onLockBroken(tile);
}
void LevelShow::snowCleared(Cell cell, int left) {
    _level._ground->onSnowCleared(cell, left);
    _level._effects->throwSnow(_level.layers().centre(cell), left);
}
void LevelShow::tileRecolored(const Tile& tile, int delay) {
    _level._tiles->onRecolored(tile, delay);
}
void LevelShow::tileLit(const Tile& tile, bool on) {
    _level._tiles->view(tile).setLit(on);
}
void LevelShow::tileStarred(const Tile& tile, bool on) {
    _level._tiles->view(tile).setStarred(on);
}
void LevelShow::notAllowed(Cell cell) {
    _level._effects->notInvalid(_level.layers().centre(cell));
}
void LevelShow::hintShown(Cell cell, const Cell* partner) {
    _level._hints->show(cell, partner);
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
    static constexpr const char* NOTES[] = {"Cascade1S", "Cascade2S", "Cascade3S", "Cascade4S",
                                            "Cascade5S", "Cascade6S", "Cascade7S", "Cascade8S"};
    constexpr int MOST = int(std::size(NOTES));
    const Point place = _level.layers().centre(middle);
    if (std::exchange(_hasFallen, false)) {
        _cascade = std::min(_cascade + 1, MOST);
        app().snd().playSound(NOTES[_cascade - 1]);
        _level._effects->throwSparks(place, 3 + 2 * _cascade);
    }
    _level._effects->flyingScore(place, points);
}

// Bombs

void LevelShow::bombExplodes(Cell cell, bool isBig) {
    _level._effects->explosion1(_level.layers().centre(cell), isBig);
    _level.shake(isBig ? 16 : 7);
}
void LevelShow::crossBombExplodes(Cell cell) {
    _level._effects->explosion2(_level.layers().centre(cell));
    _level.shake(10);
}
void LevelShow::arrowStarts(int arrow, Direction direction, Cell from, Cell lane, bool isGliding) {
    _level._bombs->onArrowStarts(arrow, direction, from, lane, isGliding);
}
void LevelShow::arrowHits(int arrow, const Tile&) {
    _level._bombs->onArrowHits(arrow);
}
void LevelShow::arrowGone(int arrow) {
    _level._bombs->onArrowGone(arrow);
}
void LevelShow::colorBombStarts(const Tile& bomb) {
    _level._bombs->onColorBombStarts(_level._tiles->view(bomb));
}
void LevelShow::rayStarts(Cell from, Cell to, int delay, int steps) {
    _level._bombs->onRayStarts(from, to, delay, steps);
}

// Goal pieces and blockers

void LevelShow::candleLit(const Tile& tile) {
    _level._pieces->onCandleLit(tile);
}
void LevelShow::bagHit(const Tile& tile) {
    _level._pieces->onBagHit(tile);
}
void LevelShow::rockHit(const Tile& tile) {
    _level._pieces->onRockHit(tile);
}
void LevelShow::firecrackerLit(const Tile& tile) {
    _level._pieces->onFirecrackerLit(tile);
}
void LevelShow::firecrackerFlies(const Tile& tile) {
    _level._flyers->flyRocket(tile.tileNum, _level.centreOnStage(tile.cell()));
}
void LevelShow::dropDownLeaves(const Tile& tile) {
    _level._pieces->onDropDownLeaves(tile);
}
void LevelShow::tileFliesIntoSock(const Tile& sock, int colorNum, Cell from, int delay) {
    _level._pieces->onTileFliesIntoSock(sock, colorNum, from, delay);
}
void LevelShow::sockCounted(const Tile& sock) {
    _level._tiles->view(sock).sock()->count(sock.startCount);
}
void LevelShow::snowmanHit(const Tile& seat) {
    _level._pieces->onSnowmanHit(seat);
}
void LevelShow::snowmanMoves(const Tile& from, const Tile& to, int steps) {
    _level._pieces->onSnowmanMoves(from, to, steps);
}
void LevelShow::snowmanLeaves(const Tile& seat) {
    _level._pieces->onSnowmanLeaves(seat);
}
void LevelShow::propagatorHit(const Tile& tile, bool wasAwake) {
    _level._pieces->onPropagatorHit(tile, wasAwake);
}
void LevelShow::propagatorWakes(const Tile& tile) {
    _level._pieces->onPropagatorWakes(tile);
}
void LevelShow::propagatorShoots(const Tile& tile, Cell target) {
    _level._pieces->onPropagatorShoots(tile, target);
}
void LevelShow::minionVanishes(const Tile& tile) {
    _level._pieces->onMinionVanishes(tile);
}
void LevelShow::giftMoves(const Gift& gift) {
    _level._ground->onGiftMoves(gift);
}
void LevelShow::giftFreed(const Gift& gift) {
    _level._ground->onGiftFreed(gift);
}

// Goals and counters

void LevelShow::flightStarts(const Flight& flight) {
    const Ref<Container> gift = flight.gift ? _level._ground->takeGift(*flight.gift) : nullptr;
    const int goal = isSock(flight.colorNum) ? int(TaskData::SOCKS) : flight.colorNum;
    const auto end = _level._gameMenu->taskPanel().getElementTaskPosByColor(goal);
    if (!end) {
        if (gift) gift->destroy();
        return;
    }
    const Point start = gift ? _level.layers().effect->matrix() * gift->position() : _level.centreOnStage(flight.from);
    _level._flyers->flyToGoal(flight, start, *end, gift);
}
void LevelShow::goalCounted(int goal, bool isView) {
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
    if (std::exchange(_isScoreStale, false)) _level._gameMenu->scorePanel().update(_level.state().levelScore);
}

// Boosters, and what is bought

void LevelShow::handChanged() {
    _level.handChangedEvent.dispatch();
}
void LevelShow::mittenStarts(Cell cell) {
    _level._effects->mitten(_level.layers().centre(cell));
}
void LevelShow::continueStarts(int moves) {
    _level._continueEffect = make<ContinueEffect>(_level, moves);
}
void LevelShow::continueMoveAdded() {
    _level._continueEffect->onMoveAdded();
}
void LevelShow::continueEnded() {
    _level._continueEffect.reset();
}

// The course of the level

void LevelShow::turnEnded() {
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
}
void LevelShow::shufflingStarts() {
    _level._notices->onShufflingStarts();
}
void LevelShow::shufflingEnded() {
    _level._notices->onShufflingEnded();
}
void LevelShow::preCompleted() {
    constexpr double FANFARE = 3.3;
    app().mus().makeWay(FANFARE);
    _level._notices->onPreCompleted();
}
void LevelShow::finaleDue() {
    _level.board().startFinale();
}
void LevelShow::moveToBombStarts(Cell to, int steps) {
    const Point counter = _level._gameMenu->moveProgress().middle();
    _level._bombs->onMoveToBombStarts(_level.layers().score->matrix().inverted() * counter, to, steps);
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
    std::string name = data.name;
    if (const auto star = name.find('*'); star != std::string::npos)
        name.replace(star, 1, std::to_string(MathUtils::getRandomInt(1, data.variants)));
    app().snd().playSound(name);
}
void LevelShow::failed(std::string_view error) {
    Errors::boundary("action of the board", [&] { throw std::runtime_error(std::string(error)); });
}
