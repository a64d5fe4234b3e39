/*
 * Turns steps, touches and requests from outside into calls to the parts of one Rules object. A
 * step first runs the calls that are due, then closes the step for the actions, and frees tiles
 * last. A touch goes through press, swipe and release, which share the cell pressed last, a press
 * kept from a busy time, and whether the touch counts. The phase isn't stored: it is worked out
 * from the flags of the state each time it is asked for.
 */
#include "rules/Board.hpp"

#include "rules/LevelCreator.hpp"
#include "rules/Rules.hpp"

Board::Board(LevelData level, std::uint64_t seed, std::vector<BoardShow*> shows, BoardOptions options)
    : _rules(std::make_unique<Rules>(std::move(shows), seed, std::move(options))) {
    // Must come before createLevel(), which is given nothing but the rules and so finds the level
    // there.
    _rules->levelData = std::move(level);
    createLevel(*_rules);
}

Board::~Board() = default;

void Board::step() {
    _rules->timeline.step();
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
    // Several flags may be set at once, so the order decides. With isCompleted and
    // forceBombExplode both set the answer is finale; asked the other way round it would be won.
    if (rules.isDefeated) return Phase::lost;
    if (rules.isWon) return Phase::complete;
    if (rules.isWaitingForComplete) return Phase::waiting;
    if (rules.endOfLevel.isTurningMovesToBombs()) return Phase::bombs;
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
    const auto swaps = findSwaps(_rules->tileMatrix);
    return {swaps.begin(), swaps.end()};
}

bool Board::acceptsTouches() const {
    return !_rules->isBusy() && !_rules->isShufflingViewShown && !_rules->hasEnded();
}

void Board::press(Cell cell) {
    _isTouched = acceptsTouches();
    // A press on a busy board is kept for pressAgain(); one that counts wipes what was kept.
    _earlyPress = _isTouched ? Cell{} : cell;
    if (!_isTouched || _rules->isHammerProcess) return;
    Tile* tile = _rules->tileAt(cell);
    // The booster comes first: if it takes the tile, the press selects nothing and the cell
    // pressed last stays as it was.
    if (!tile || _rules->boosters.useOn(*tile)) return;
    _lastTileCoordinates = cell;
    _rules->tileChanger.onPress(*tile);
}

// Whoever plays fast is down before the last tile has landed.
void Board::pressAgain() {
    // Cell{} stands for no cell. press() wipes the kept cell once it is accepted, so a kept press
    // is played only once.
    if (_earlyPress != Cell{} && acceptsTouches()) press(_earlyPress);
}

void Board::swipe(Direction direction) {
    pressAgain();
    if (!_isTouched || !acceptsTouches() || _rules->isTakenMitten || _rules->takenBombNum != -1) return;
    if (_lastTileCoordinates == Cell{}) return;
    Tile* tile = _rules->tileAt(_lastTileCoordinates + offset(direction));
    if (!tile) return;
    // Forgotten before the move, so a second swipe of the same touch stops at the check above. A
    // swipe towards a cell without a tile returns earlier and leaves the cell for another
    // direction.
    _lastTileCoordinates = {};
    _rules->tileChanger.onSwipe(*tile, direction);
}

void Board::release(bool counts) {
    // A touch that was taken away mustn't start anything, so its kept press is dropped unplayed.
    if (counts) pressAgain();
    _isTouched = false;
    _earlyPress = {};
    if (!acceptsTouches()) return;
    _rules->tileChanger.onRelease(_rules->tileAt(_lastTileCoordinates));
}

void Board::swap(Cell from, Cell to) {
    press(from);
    // Takes the same path as a finger. Cells that aren't neighbours match no direction, which
    // leaves a mere press and release.
    for (Direction direction : {Direction::up, Direction::right, Direction::down, Direction::left}) {
        if (from + offset(direction) == to) swipe(direction);
    }
    release();
}

bool Board::takeBooster(int booster) {
    _earlyPress = {}; // it wasn't meant for the booster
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
        _rules->endOfLevel.endGreeting();
    else
        _rules->endOfLevel.skipMovesToBombs();
}

void Board::startFinale() {
    _rules->endOfLevel.startFinale();
}

void Board::continueLevel(std::array<int, 3> bombs) {
    if (phase() != Phase::offer) return;
    // Ends the offer phase, so a second call returns at the check above and the continue is
    // counted once.
    _rules->isPreDefeated = false;
    ++_rules->continuesUsed;
    _rules->boosters.startContinue(5, bombs);
}

void Board::addExtraMove() {
    _rules->boosters.addExtraMove();
}

void Board::giveUp() {
    _rules->endOfLevel.defeat();
}

void Board::cheat(Cheat what) {
    _rules->cheats.ask(what);
}

void Board::setLog(BoardLog* log) {
    _rules->log = log;
}
