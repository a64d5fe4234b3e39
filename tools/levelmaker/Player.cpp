#include "levelmaker/Player.hpp"

#include "base/Random.hpp"
#include "levelmaker/Lessons.hpp"
#include "rules/Board.hpp"
#include "rules/BoardShow.hpp"

#include <algorithm>
#include <cmath>

namespace {

constexpr int LONGEST_REST = 60 * 120; // steps; a board that is busy for longer will be for ever
constexpr int SIZE = 9;

// What a swap is worth, by looking at the board alone.
class Judge {
public:
    Judge(const BoardState& board, Skill skill) : _board(board), _skill(skill) {
        for (int i = 0; i < board.rowCount(); ++i)
            for (int j = 0; j < board.colCount(); ++j) {
                const Tile* tile = board.tileMatrix.getValue(i, j);
                _kinds[i][j] = tile ? tile->tileNum : TILE_NONE;
                _isMobile[i][j] = tile && tile->isMobile();
            }
        for (const Gift& gift : board.gifts)
            if (!gift.isWaitingForRemove)
                for (int i = gift.i; i < gift.i + gift.rows(); ++i)
                    for (int j = gift.j; j < gift.j + gift.cols(); ++j) _hasGift[i][j] = true;
        for (const TaskCell& goal : board.goals.taskCells)
            if (goal.isColorTask && !goal.isFinished()) _isWanted[goal.colorNum] = true;
        for (int i = 0; i < board.rowCount(); ++i)
            for (int j = 0; j < board.colCount(); ++j) _hitValues[i][j] = valueOfHit(i, j);
    }

    double valueOf(Cell from, Cell to) {
        const Tile* first = _board.tileAt(from);
        const Tile* second = _board.tileAt(to);
        if (first->isBonus() || second->isBonus()) return valueOfBombs(*first, *second);
        std::swap(_kinds[from.i][from.j], _kinds[to.i][to.j]);
        const double value = valueOfRun(from) + valueOfRun(to) + valueOfDropDowns(from, to);
        std::swap(_kinds[from.i][from.j], _kinds[to.i][to.j]);
        return value;
    }

private:
    int kindAt(int i, int j) const {
        return i >= 0 && j >= 0 && i < _board.rowCount() && j < _board.colCount() ? _kinds[i][j] : TILE_NONE;
    }

    // A detonation in the cell: what leaves it, or what the piece there takes.
    double valueOfHit(int i, int j) const {
        const Tile* tile = _board.tileMatrix.getValue(i, j);
        if (!tile) return 0;
        if (tile->isColor()) return valueOfTile(i, j, tile->tileNum);
        if (tile->isBonus()) return 4;
        return valueOfNeighbor(i, j, Direction::all);
    }

    double valueOfTile(int i, int j, int kind) const {
        const Tile* tile = _board.tileMatrix.getValue(i, j);
        if (tile && tile->lockNum > 0) return 2;
        double value = 1 + 0.05 * i;
        if (_isWanted[kind]) value += 4;
        if (_hasGift[i][j] && _board.backMatrix.getValue(i, j).matchNum > 0) value += 5;
        for (int above = i - 1; above >= 0; --above)
            if (kindAt(above, j) == TILE_DROPDOWN) value += 4; // it comes down by one
        return value;
    }

    // `side`: where the match lies, seen from the piece.
    double valueOfNeighbor(int i, int j, Direction side) const {
        const Tile* piece = _board.tileMatrix.getValue(i, j);
        if (!piece || piece->detonated) return 0;
        switch (piece->tileNum) {
        case TILE_CANDLE: return piece->isFired ? 0 : 9;
        case RABBIT_HAT: return 5;
        case SNOWMAN_PLACE: return piece->hasSnowman ? 6 : 0;
        case TILE_MINION: return 3;
        case TILE_PROPAGATOR: return 2;
        case FIRECRACKER_RIGHT: return side == Direction::left || side == Direction::all ? 5 : 0;
        case FIRECRACKER_DOWN: return side == Direction::up || side == Direction::all ? 5 : 0;
        case FIRECRACKER_LEFT: return side == Direction::right || side == Direction::all ? 5 : 0;
        case FIRECRACKER_UP: return side == Direction::down || side == Direction::all ? 5 : 0;
        case SOCK_SMALL:
        case SOCK_MIDDLE:
        case SOCK_BIG: return side == Direction::all || piece->isFull ? 0 : SOCK;
        default: return piece->rockNum > 0 ? 2 : 0;
        }
    }

    int runThrough(Cell cell, Cell way, std::array<Cell, SIZE>& run) const {
        const int kind = _kinds[cell.i][cell.j];
        int length = 0;
        Cell start = cell;
        while (kindAt(start.i - way.i, start.j - way.j) == kind) start = start - way;
        for (Cell next = start; kindAt(next.i, next.j) == kind; next = next + way) run[length++] = next;
        return length;
    }

    double valueOfRun(Cell cell) const {
        const int kind = _kinds[cell.i][cell.j];
        if (!isColor(kind)) return 0;
        std::array<Cell, 2 * SIZE> cells;
        int count = 0;
        for (Cell way : {Cell{0, 1}, Cell{1, 0}}) {
            std::array<Cell, SIZE> run;
            const int length = runThrough(cell, way, run);
            if (length < 3) continue;
            for (int k = 0; k < length; ++k)
                if (count == 0 || !(run[k] == cell)) cells[count++] = run[k];
        }
        if (count == 0) return 0;

        double value = 0, hits = 0;
        bool feedsSock = false;
        for (int k = 0; k < count; ++k) {
            const auto [i, j] = cells[k];
            value += valueOfTile(i, j, kind);
            for (auto [side, way] : {std::pair{Direction::down, Cell{-1, 0}},
                                     {Direction::up, Cell{1, 0}},
                                     {Direction::right, Cell{0, -1}},
                                     {Direction::left, Cell{0, 1}}}) {
                const double hit = valueOfNeighbor(i + way.i, j + way.j, side);
                if (hit == SOCK)
                    feedsSock = true;
                else
                    hits += hit;
            }
        }
        if (feedsSock) return SOCK * count; // and nothing else comes of it
        static constexpr double BOMB_VALUES[] = {0, 0, 0, 0, 9, 13, 18};
        value += hits + BOMB_VALUES[std::min(count, 6)];
        if (_skill == Skill::expert) value += 0.6 * valueOfFall(cells.data(), count);
        return value;
    }

    // What matches once the tiles above have come down, without those that nobody knows yet.
    double valueOfFall(const Cell* cells, int count) const {
        auto kinds = _kinds;
        std::array<bool, SIZE> isChanged{};
        for (int k = 0; k < count; ++k) {
            kinds[cells[k].i][cells[k].j] = TILE_NONE;
            isChanged[cells[k].j] = true;
        }
        for (int j = 0; j < _board.colCount(); ++j) {
            if (!isChanged[j]) continue;
            int free = _board.rowCount() - 1;
            for (int i = free; i >= 0; --i) {
                if (!_board.backMatrix.getValue(i, j).isPlayable || (kinds[i][j] != TILE_NONE && !_isMobile[i][j])) {
                    free = i - 1;
                } else if (kinds[i][j] != TILE_NONE) {
                    std::swap(kinds[i][j], kinds[free][j]);
                    --free;
                }
            }
        }
        double value = 0;
        for (int i = 0; i < _board.rowCount(); ++i) {
            for (int j = 0; j < _board.colCount(); ++j) {
                const int kind = kinds[i][j];
                if (!isColor(kind)) continue;
                const double worth = _isWanted[kind] ? 15 : 4;
                if (j + 2 < _board.colCount() && kinds[i][j + 1] == kind && kinds[i][j + 2] == kind) value += worth;
                if (i + 2 < _board.rowCount() && kinds[i + 1][j] == kind && kinds[i + 2][j] == kind) value += worth;
            }
        }
        return value;
    }

    double valueOfDropDowns(Cell from, Cell to) const {
        if (from.i == to.i) return 0;
        const Cell low = from.i > to.i ? from : to;
        return _kinds[low.i][low.j] == TILE_DROPDOWN ? 6 : 0;
    }

    double valueOfArea(Cell cell, int reach) const {
        double value = 0;
        for (int i = std::max(cell.i - reach, 0); i <= std::min(cell.i + reach, _board.rowCount() - 1); ++i)
            for (int j = std::max(cell.j - reach, 0); j <= std::min(cell.j + reach, _board.colCount() - 1); ++j)
                value += _hitValues[i][j];
        return value;
    }

    double valueOfCross(Cell cell, int reach) const {
        double value = 0;
        for (int i = 0; i < _board.rowCount(); ++i)
            for (int j = 0; j < _board.colCount(); ++j)
                if (std::abs(i - cell.i) <= reach || std::abs(j - cell.j) <= reach) value += _hitValues[i][j];
        return value;
    }

    double valueOfColor(int color) const {
        double value = 0;
        for (int i = 0; i < _board.rowCount(); ++i)
            for (int j = 0; j < _board.colCount(); ++j)
                if (_kinds[i][j] == color) value += _hitValues[i][j];
        return value;
    }

    // Bombs fire where the swap brings them.
    double valueOfBombs(const Tile& first, const Tile& second) const {
        const int a = first.tileNum, b = second.tileNum;
        if (first.isBonus() && second.isBonus()) {
            if (a == TILE_BOMB3 || b == TILE_BOMB3) return 0.8 * valueOfArea(first.cell(), SIZE);
            if (a == TILE_BOMB1 && b == TILE_BOMB1) return valueOfArea(first.cell(), 2);
            return valueOfCross(first.cell(), 1);
        }
        const Tile& bomb = first.isBonus() ? first : second;
        const Tile& other = first.isBonus() ? second : first;
        // A single bomb could still be paired: it has to be worth it.
        switch (bomb.tileNum) {
        case TILE_BOMB1: return valueOfArea(other.cell(), 1) - 12;
        case TILE_BOMB2: return valueOfCross(other.cell(), 0) - 15;
        default: return (other.isColor() ? valueOfColor(other.tileNum) : 0) - 15;
        }
    }

    static constexpr double SOCK = 3.5; // for each tile

    const BoardState& _board;
    Skill _skill;
    std::array<std::array<int, SIZE>, SIZE> _kinds{};
    std::array<std::array<bool, SIZE>, SIZE> _isMobile{};
    std::array<std::array<bool, SIZE>, SIZE> _hasGift{};
    std::array<std::array<double, SIZE>, SIZE> _hitValues{};
    std::array<bool, LAST_COLOR + 1> _isWanted{};
};

Touch chooseTouch(const Board& board, const std::vector<std::pair<Cell, Cell>>& swaps, Skill skill, Random& random) {
    if (const auto& hint = board.state().hintPoints; skill == Skill::follower && !hint.empty()) {
        if (hint.size() == 1) return {Touch::Kind::doubleTap, hint[0]};
        return {Touch::Kind::swap, hint[0], hint[1]};
    }
    const double seen = skill == Skill::novice   ? 3.0 / static_cast<double>(swaps.size())
                        : skill == Skill::decent ? 0.75
                                                 : 1;
    Judge judge(board.state(), skill);
    std::pair<Cell, Cell> best = swaps[random.below(static_cast<int>(swaps.size()))];
    double bestValue = -1e9;
    for (const auto& [from, to] : swaps) {
        if (random.unit() > seen) continue;
        const double value = judge.valueOf(from, to) + 0.5 * random.unit();
        if (value > bestValue) {
            bestValue = value;
            best = {from, to};
        }
    }
    return {Touch::Kind::swap, best.first, best.second};
}

int countHoles(const BoardState& board) {
    int holes = 0;
    for (int i = 0; i < board.rowCount(); ++i)
        for (int j = 0; j < board.colCount(); ++j)
            if (board.isPlayable(i, j) && !board.tileMatrix.getValue(i, j)) ++holes;
    return holes;
}

// Steps until the board waits for the player; false when it never does.
bool waitForRest(Board& board) {
    for (int step = 0; step < LONGEST_REST; ++step) {
        if (board.isAtRest() || board.phase() != Phase::play) return true;
        board.step();
    }
    return false;
}

bool waitForEnd(Board& board) {
    for (int step = 0; step < LONGEST_REST; ++step) {
        if (board.phase() == Phase::complete) return true;
        board.skip();
        board.step();
    }
    return false;
}

} // namespace

int Game::movesFor(std::size_t goal) const {
    const auto isMet = [&](const std::vector<int>& collected) { return collected[goal] >= needed[goal]; };
    return static_cast<int>(std::ranges::find_if(progress, isMet) - progress.begin());
}

Game playGame(const LevelData& level, Skill skill, std::uint64_t seed, Ending ending) {
    struct Show : BoardShow {
        int reshuffles = 0;
        void shufflingStarts() override { ++reshuffles; }
    } show;
    Random random(~seed);
    Board board(level, seed, {&show}, getBoardOptions(level.num));
    const BoardState& state = board.state();
    Game game;
    for (const TaskCell& goal : state.goals.taskCells) game.needed.push_back(goal.goalCount);
    const std::vector<Touch> lesson = getLesson(level.num);
    for (std::size_t touches = 0;; ++touches) {
        if (!waitForRest(board)) {
            game.isStuck = true;
            break;
        }
        std::vector<int> collected;
        for (const TaskCell& goal : state.goals.taskCells) collected.push_back(goal.grabbedDataCount);
        game.progress.resize(state.doneMoveCount());
        game.progress.push_back(std::move(collected));
        game.holes = std::max(game.holes, countHoles(state));
        if (board.phase() != Phase::play) break;
        if (touches < lesson.size()) {
            makeTouch(board, lesson[touches]);
            continue;
        }
        const auto swaps = board.getSwaps();
        if (swaps.empty()) {
            game.isStuck = true;
            break;
        }
        makeTouch(board, chooseTouch(board, swaps, skill, random));
    }
    game.isStuck |= state.isDefeatAfter5Shuffling;
    game.moves = state.doneMoveCount();
    game.isWon = state.isCompleted;
    if (game.isWon && ending == Ending::withFinale) game.isStuck = !waitForEnd(board);
    game.collected = state.goals.totalGrabbedCount;
    game.stars = state.goals.starCount;
    game.reshuffles = show.reshuffles;
    return game;
}
