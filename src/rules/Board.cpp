#include "rules/Board.hpp"

#include "rules/LevelCreator.hpp"
#include "rules/Rules.hpp"

BoardOptions getBoardOptions(int levelNum) {
    // The first cascades of these levels are always the same: their tips count on it.
    static const std::pair<int, std::vector<int>> FIRST_COLORS[] = {
        {1, {2, 4, 3, 4, 3, 1}},  {2, {4, 2, 3}},           {3, {2, 2, 6, 6, 1, 5, 2, 2, 1, 2, 2, 3}},
        {4, {2, 4, 6, 4}},        {6, {2, 4, 3, 4, 3}},     {10, {2, 4, 1, 4, 3, 1}},
        {17, {2, 4, 1}},          {21, {1, 2, 3, 1, 1, 4}}, {31, {1, 3, 1, 1, 1, 3}},
        {41, {2, 1, 5, 3, 4, 6}}, {51, {1, 2, 3}},          {81, {1, 2, 3, 1, 2, 3}},
    };
    BoardOptions options;
    options.hasFinale = levelNum > 3;
    for (const auto& [num, colors] : FIRST_COLORS) {
        if (num == levelNum) options.fixedFallingTiles = colors;
    }
    return options;
}

Board::Board(LevelData level, std::uint64_t seed, BoardShow& show, BoardOptions options)
    : _rules(std::make_unique<Rules>(show, seed, std::move(options))) {
    _rules->levelData = std::move(level);
    _rules->hintManager.setHintTime(_rules->options.hintTime);
    createLevel(*_rules);
}

Board::~Board() = default;

void Board::step() {
    _rules->timeline.step([this](Timed* owner, int what, int arg) {
        try {
            owner->onTime(what, arg);
        } catch (const std::exception& error) { // the other calls of this step still have to come
            _rules->show.failed(error.what());
        }
    });
    _rules->actionHandler.endStep();
    _rules->tileManager.freeTiles();
}

const BoardState& Board::state() const {
    return *_rules;
}

int Board::now() const {
    return _rules->timeline.now();
}

Phase Board::phase() const {
    const Rules& rules = *_rules;
    if (rules.isDefeated) return Phase::lost;
    if (rules.isWon) return Phase::complete;
    if (rules.isWaitingForComplete) return Phase::waiting;
    if (rules.endOfTurn.isTurningMovesToBombs()) return Phase::bombs;
    if (rules.forceBombExplode) return Phase::finale;
    if (rules.isCompleted) return Phase::won;
    return rules.isPreDefeated ? Phase::offer : Phase::play;
}

bool Board::isAtRest() const {
    const Phase now = phase();
    return !_rules->isBusy() && !_rules->isShufflingViewShown && !_rules->isHammerProcess && now != Phase::won &&
           now != Phase::finale && now != Phase::bombs;
}

std::vector<std::string> Board::getActionNames() const {
    std::vector<std::string> names;
    for (const auto& action : _rules->actionHandler.actions()) names.push_back(action->name());
    return names;
}

std::vector<std::pair<Cell, Cell>> Board::getSwaps() const {
    return findSwaps(_rules->tileMatrix);
}

bool Board::acceptsTouches() const {
    return !_rules->isBusy() && !_rules->isShufflingViewShown && !_rules->hasEnded();
}

void Board::press(Cell cell) {
    _isTouched = acceptsTouches();
    if (!_isTouched || _rules->isHammerProcess) return;
    Tile* tile = _rules->tileAt(cell);
    if (!tile || _rules->boosters.useOn(*tile)) return;
    _lastTileCoordinates = cell;
    _rules->tileChanger.onPress(*tile);
}

void Board::swipe(Direction direction) {
    if (!_isTouched || !acceptsTouches() || _rules->isTakenMitten || _rules->takenBombNum != -1) return;
    if (_lastTileCoordinates == Cell{}) return;
    Tile* tile = _rules->tileAt(_lastTileCoordinates + offset(direction));
    if (!tile) return;
    _lastTileCoordinates = {};
    _rules->tileChanger.onSwipe(*tile, direction);
}

void Board::release() {
    _isTouched = false;
    if (!acceptsTouches()) return;
    _rules->tileChanger.onRelease(_rules->tileAt(_lastTileCoordinates));
}

void Board::swap(Cell from, Cell to) {
    press(from);
    for (Direction direction : {Direction::up, Direction::right, Direction::down, Direction::left}) {
        if (from + offset(direction) == to) swipe(direction);
    }
    release();
}

bool Board::takeBooster(int booster) {
    return _rules->boosters.take(booster);
}

void Board::giveBackBooster() {
    _rules->boosters.giveBack();
}

void Board::setTip(TipRule tip) {
    _rules->tip = std::move(tip);
    _rules->hintManager.onPlayerTurn();
    if (!_rules->isBusy()) _rules->hintManager.startUnVisibleHintTime();
}

void Board::setHintTime(int seconds) {
    _rules->hintManager.setHintTime(seconds);
}

void Board::skip() {
    if (phase() == Phase::won)
        _rules->endOfTurn.endGreeting();
    else
        _rules->endOfTurn.skipMovesToBombs();
}

void Board::startFinale() {
    _rules->endOfTurn.startFinale();
}

void Board::continueLevel(std::array<int, 3> bombs) {
    if (phase() != Phase::offer) return;
    _rules->isPreDefeated = false;
    ++_rules->continuesUsed;
    _rules->boosters.startContinue(5, bombs);
}

void Board::addExtraMove() {
    _rules->boosters.addExtraMove();
}

void Board::giveUp() {
    _rules->endOfTurn.defeat();
}

void Board::setLog(BoardLog* log) {
    _rules->log = log;
}
