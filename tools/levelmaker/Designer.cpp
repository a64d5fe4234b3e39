/*
 * Turns the plan of a level into a board and its numbers. design() chooses an outline and a random
 * sequence; a Designer then puts the plan's ingredients on one shared Sketch, the first as the
 * main idea, the others in smaller amounts. Pieces go onto a trial copy that is kept only if
 * isSound() accepts it. Snow, locks and bombs are set directly, so draw() tests the whole board
 * again before colours and goals are filled in. If the main ingredient or that last test fails,
 * there is no design.
 */
#include "levelmaker/Designer.hpp"

#include "rules/TileKind.hpp"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace {

// On a board of 60 cells this allows 20 blocked ones.
constexpr double MOST_BLOCKED = 0.34; // of a board's cells
constexpr double MOST_UNFED = 0.25;   // at the start, until the way is free
constexpr int PLAIN_SHAPE_TRIES = 6;  // attempts with the planned outline before another one is tried

class Designer {
public:
    // _size is worked out from _sketch, so _sketch has to stay declared before it. Plan and random
    // are kept as references and must outlive the Designer.
    Designer(const Plan& plan, const Mask& mask, Random& random)
        : _plan(plan), _random(random), _sketch(mask), _size(_sketch.cellCount() / 60.0) {}

    // Works once for each Designer, as it changes _sketch and moves _level out. An ingredient
    // beside the main one that finds no place is skipped and left out of the idea's text.
    std::optional<Design> draw(const std::string& shapeName) {
        Design design{.idea = shapeName};
        for (const Ingredient& ingredient : _plan.ingredients) {
            // Beside the idea there is room for less of everything else.
            const bool isMain = &ingredient == &_plan.ingredients.front();
            if (!add(ingredient, isMain ? 1 : 0.6)) {
                if (isMain) return {};
                continue;
            }
            design.idea +=
                std::string(isMain ? ": " : ", ") + getName(ingredient.piece) + " (" + getName(ingredient.layout) + ")";
        }
        // Trials demand unfedCount(true) == 0 but don't look at unfedCount(false); that one is
        // limited only here, to 15 of 60 cells.
        if (!isSound(_sketch) || _sketch.unfedCount(false) > MOST_UNFED * _sketch.cellCount()) return {};
        _sketch.finish(_level);
        setNumbers();
        design.level = std::move(_level);
        return design;
    }

private:
    // More of it on larger boards and in fuller levels.
    int amount(double least, double most, double part) {
        // Example: amount(6, 20, 1) with a plan amount of 0.5 on 60 cells is 13 before luck, and
        // 11 with the lowest factor of 0.85. Small boards and parts still get 1.
        const double luck = 0.85 + 0.3 * _random.unit();
        return std::max(1,
                        static_cast<int>(std::lround((least + (most - least) * _plan.amount) * part * _size * luck)));
    }

    // 1 to the toughest form of a piece, tougher ones in fuller levels.
    int strength(int most) {
        // A novelty is shown in its toughest form at once.
        if (_plan.isNovelty) return most;
        // With most = 5 and a plan amount of 0.2, reached is 1 + 2 = 3, so the result is 1 to 3.
        const int reached = 1 + static_cast<int>(most * (0.3 + _plan.amount));
        return 1 + _random.below(std::min(most, reached));
    }

    // Looks at all pieces, not just the newest, because a new one can cut off an older one. Gifts
    // need no match beside them, drop-downs need a way to the bottom, and the rest need a possible
    // match next to them.
    bool isSound(const Sketch& sketch) const {
        return sketch.blockedCount() <= MOST_BLOCKED * sketch.cellCount() && sketch.unfedCount(true) == 0 &&
               std::ranges::all_of(sketch.pieces(), [&](const OtherTileData& piece) {
                   if (piece.tType == ItemType::gift) return true;
                   if (piece.tType == ItemType::dropDown) return sketch.canReachBottom({piece.i, piece.j});
                   return sketch.hasMatchBeside(piece);
               });
    }

    // Counts steps along rows and columns, and only between pieces of the same type. Distance 2
    // forbids direct neighbours but allows diagonal ones; distance 1 forbids only the same cell.
    bool isApart(const OtherTileData& piece, Cell cell, int distance) const {
        return std::ranges::none_of(_sketch.pieces(), [&](const OtherTileData& other) {
            return other.tType == piece.tType && std::abs(other.i - cell.i) + std::abs(other.j - cell.j) < distance;
        });
    }

    // On failure _sketch and placed stay as they were. On success placed grows by what place()
    // reports, which needn't be one, so a caller's total can go past what it wanted.
    bool tryToPlace(OtherTileData piece, Cell cell, int& placed) {
        piece.i = cell.i;
        piece.j = cell.j;
        Sketch trial = _sketch;
        const int count = trial.place(piece);
        if (count == 0 || !isSound(trial)) return false;
        _sketch = std::move(trial);
        placed += count;
        return true;
    }

    // As many as wanted, along the layout, at least so far from each other.
    int scatter(const OtherTileData& piece, Layout layout, int count, int distance) {
        int placed = 0;
        for (Cell cell : _sketch.order(layout, _random)) {
            if (placed >= count) break;
            // isApart() sees the pieces that earlier rounds of this loop have placed, so the
            // distance holds within one call too.
            if (isApart(piece, cell, distance)) tryToPlace(piece, cell, placed);
        }
        return placed;
    }

    int distance() { return 1 + _random.below(3); }

    bool add(const Ingredient& ingredient, double part) {
        const Layout layout = ingredient.layout;
        switch (ingredient.piece) {
        case Piece::gifts: return addGifts(layout, part);
        case Piece::dropDowns: return addDropDowns(layout, part);
        case Piece::bags: return scatter({.tType = ItemType::bag}, layout, amount(3, 9, part), distance()) > 0;
        case Piece::candles:
            return scatter({.tType = ItemType::candle}, layout, amount(4, 12, part), 2 + _random.below(2)) > 0;
        case Piece::rocks: return addRocks(layout, part);
        case Piece::socks: return addSocks(layout, part);
        case Piece::firecrackers: return addFirecrackers(layout, part);
        case Piece::snowmen: return addSnowmen(layout, part);
        case Piece::propagators:
            // Two need a plan amount above 0.5 as the main idea, but above 0.83 beside one, where
            // part is 0.6.
            return scatter({.tType = ItemType::propagator}, layout, _plan.amount * part > 0.5 ? 2 : 1, 4) > 0;
        case Piece::locks: return addLocks(layout, part);
        case Piece::bombs: return addBombs(layout);
        }
        return false;
    }

    bool addGifts(Layout layout, double part) {
        const int wanted = amount(6, 20, part); // cells under gifts
        int covered = 0;
        // Each round adds one random gift, or the smallest form if that finds no place. If that
        // doesn't fit either, the board is full and the loop ends.
        while (covered < wanted) {
            OtherTileData gift{.tType = ItemType::gift, .colorNum = 1 + _random.below(4), .sockCount = 1};
            if (gift.colorNum > 2) gift.sockCount = 1 + _random.below(2);
            const int placed = scatter(gift, layout, 1, 1);
            if (placed == 0) {
                gift = {.tType = ItemType::gift, .colorNum = 1, .sockCount = 1};
                if (scatter(gift, layout, 1, 1) == 0) break;
            }
            // After the smaller form was used placed is still 0, so max() keeps the count moving.
            // rows() and cols() are then those of the smaller gift.
            covered += std::max(placed, 1) * gift.rows() * gift.cols();
        }
        if (covered == 0) return false;

        // Snow that hides nothing keeps the player guessing.
        const bool isDeep = strength(mostSnow(_plan.stage)) > 1;
        // From 1.2 to 2 times the covered cells: 10 cells under gifts give a field of 12 to 20.
        const int field = static_cast<int>(covered * (1.2 + 0.8 * _random.unit()));
        for (Cell cell : _sketch.figure(layout, field, _random))
            if (!_sketch.at(cell).isWall) _sketch.setSnow(cell, 1);
        // The cells of the field weren't kept, so they are found again by their snow; about half
        // of them become deeper.
        for (Cell cell : _sketch.order(layout, _random))
            if (isDeep && _sketch.at(cell).snow == 1 && _random.below(2) == 0) _sketch.setSnow(cell, 2);
        return true;
    }

    // The layout is ignored, since these pieces have to start high up.
    bool addDropDowns(Layout, double part) {
        const OtherTileData item{.tType = ItemType::dropDown};
        const int wanted = std::min(amount(1, 5, part), 4);
        int placed = 0;
        for (Cell cell : _sketch.order(Layout::top, _random)) {
            // Stopping at the first cell below the top third relies on Layout::top giving the
            // upper rows first. With 9 rows the last allowed i is 3.
            if (placed >= wanted || cell.i > _sketch.rowCount() / 3) break;
            if (isApart(item, cell, 2)) tryToPlace(item, cell, placed);
        }
        // How many more may follow: with amount 0.5 and part 1 it is 0 to 2.
        _level.dropDownCount = placed > 0 ? _random.below(1 + static_cast<int>(5 * _plan.amount * part)) : 0;
        _level.minMoves = 10;
        _level.maxMoves = 18;
        _level.maxOnStage = std::max(placed, 2);
        return placed > 0;
    }

    bool addRocks(Layout layout, double part) {
        const int hits = strength(mostRockHits(_plan.stage));
        static constexpr ItemType ROCKS[] = {ItemType::rock1, ItemType::rock2, ItemType::rock3, ItemType::rock4,
                                             ItemType::rock5};
        // Tough rocks take longer to clear, so there are fewer of them.
        const int wanted = amount(6, 18, part * (hits > 2 ? 0.7 : 1));
        int placed = 0;
        for (Cell cell : _sketch.figure(layout, wanted, _random)) {
            if (placed >= 1.5 * wanted) break;
            // One rock in four is a step weaker. The clamp keeps the index within ROCKS when hits
            // is 1.
            const int own = std::clamp(hits - (_random.below(4) == 0), 1, 5);
            tryToPlace({.tType = ROCKS[own - 1]}, cell, placed);
        }
        return placed > 0;
    }

    bool addSocks(Layout layout, double part) {
        static constexpr ItemType SOCKS[] = {ItemType::sock1, ItemType::sock2, ItemType::sock3};
        // An index into SOCKS, so largestSock() must not give more than 3.
        const int size = strength(largestSock(_plan.stage)) - 1;
        // Size 1 with a plan amount of 0.5 gives 12 + 5 + 0 to 4, that is 17 to 21.
        const int count = (size + 1) * 6 + static_cast<int>(10 * _plan.amount) + _random.below(5);
        const int wanted = size == 0 ? amount(2, 4, part) : 1 + _random.below(2);
        return scatter({.tType = SOCKS[size], .sockCount = count}, layout, wanted, 3) > 0;
    }

    bool addFirecrackers(Layout layout, double part) {
        const int wanted = amount(2, 7, part);
        int placed = 0;
        for (Cell cell : _sketch.order(layout, _random)) {
            if (placed >= wanted) break;
            // Relies on the four directions being consecutive numbers that start with
            // FIRECRACKER_RIGHT.
            const OtherTileData piece{.tType = ItemType::firecracker, .colorNum = FIRECRACKER_RIGHT + _random.below(4)};
            if (isApart(piece, cell, 2)) tryToPlace(piece, cell, placed);
        }
        return placed > 0;
    }

    // A hit snowman flies to a free seat, so there are always more seats than snowmen.
    bool addSnowmen(Layout layout, double part) {
        const int hits = 2 + _random.below(2 + static_cast<int>(2 * _plan.amount));
        const OtherTileData seat{.tType = ItemType::snowmanPlace};
        OtherTileData snowman = seat;
        snowman.sockCount = hits;
        snowman.hasSnowman = true;
        if (scatter(snowman, layout, std::min(amount(1, 4, part), 4), 2) == 0) return false;
        // When the layout has no room for a free seat, one anywhere on the board will do.
        return scatter(seat, layout, 2, 2) > 0 || scatter(seat, Layout::scattered, 1, 2) > 0;
    }

    bool addLocks(Layout layout, double part) {
        const int lock = strength(mostLocks(_plan.stage));
        for (Cell cell : _sketch.figure(layout, amount(8, 24, part), _random)) {
            // Only cells where a match can be made are locked, one in four of them a step weaker
            // but never below 1.
            if (_sketch.isPlain(cell) && _sketch.canMatchAt(cell))
                _sketch.setLock(cell, std::max(lock - (_random.below(4) == 0), 1));
        }
        return true;
    }

    bool addBombs(Layout layout) {
        int wanted = 2 + _random.below(3);
        for (Cell cell : _sketch.order(layout, _random)) {
            if (wanted <= 0) break;
            if (!_sketch.isPlain(cell) || _sketch.at(cell).snow > 0) continue;
            const int luck = _random.below(10);
            // Half of the draws give TILE_BOMB1, four in ten TILE_BOMB2 and one in ten TILE_BOMB3.
            _sketch.setBomb(cell, luck < 5 ? TILE_BOMB1 : luck < 9 ? TILE_BOMB2 : TILE_BOMB3);
            // Mirrored cells count as well, so wanted can drop below zero.
            wanted -= static_cast<int>(_sketch.mirrored(cell).size());
        }
        return true;
    }

    void setNumbers() {
        _level.num = _plan.num;
        _level.version = 1;
        _level.name = std::to_string(std::clamp(static_cast<int>(std::lround(10 * (1 - _plan.share))), 0, 10));
        _level.moves = 25;
        _level.percents = {100, 125, 150};

        std::vector<int> colors(LAST_COLOR);
        std::iota(colors.begin(), colors.end(), 1);
        // An event keeps its star whatever is drawn, so its plan needs a colorCount of at least 1
        // for this loop to end.
        while (static_cast<int>(colors.size()) > _plan.colorCount) {
            const int index = _random.below(static_cast<int>(colors.size()));
            if (!_plan.isEvent || colors[index] != TILE_STAR) colors.erase(colors.begin() + index);
        }
        _level.colors = colors;
        if (_plan.isEvent) {
            _level.colors.insert(std::ranges::find(_level.colors, TILE_STAR), TILE_STAR); // falls twice as often
            _level.elementTasks = {{TILE_STAR, _plan.eventGoal}};
            return;
        }
        // If no ingredient is a goal in itself, collecting colours has to carry the level: 2 or 3
        // colour goals instead of 1 or 2.
        const bool isHarvest = std::ranges::none_of(_plan.ingredients, isGoal, &Ingredient::piece);
        const int goals = isHarvest ? 2 + _random.below(2) : 1 + (_plan.ingredients.size() < 2 ? _random.below(2) : 0);
        for (int index = 0; index < goals; ++index) {
            const int color = _random.below(static_cast<int>(colors.size()));
            // Fewer colours fall more often each, so more are asked for: a harvest wants 24 with 5
            // colours, 30 with 4 and 20 with 6.
            _level.elementTasks.push_back({colors[color], (isHarvest ? 24 : 16) * 5 / _plan.colorCount});
            // Keeps a colour from being asked for twice. _level.colors was copied before and stays
            // complete.
            colors.erase(colors.begin() + color);
        }
        std::ranges::sort(_level.elementTasks, {}, &ElementTask::colorNum);
    }

    const Plan& _plan;
    Random& _random;
    Sketch _sketch;
    double _size; // 1 for a usual board
    LevelData _level;
};

} // namespace

std::optional<Design> design(const Plan& plan, const std::vector<Shape>& shapes, std::uint64_t seed, int attempt) {
    // The same plan, shapes, seed and attempt give the same level again.
    Random random(seed ^ (std::uint64_t(plan.num) << 32) ^ (std::uint64_t(attempt) << 8));
    // Attempts 0 to 5 keep the planned outline. Later ones draw an index that is odd or even like
    // the level's number, so at least one such outline must be left besides the planned one and
    // those of the neighbours.
    std::size_t shape = plan.shape;
    // Neighbours never take a stand-in from the same half of the outlines, nor each other's own.
    while (attempt >= PLAIN_SHAPE_TRIES && (shape % 2 != std::size_t(plan.num) % 2 || shape == plan.shape ||
                                            std::ranges::count(plan.shapesBeside, shape) > 0))
        shape = random.below(static_cast<int>(shapes.size()));
    return Designer(plan, varied(shapes[shape].mask, random), random).draw(shapes[shape].name);
}
