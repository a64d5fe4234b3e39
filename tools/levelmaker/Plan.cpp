#include "levelmaker/Plan.hpp"

#include "events/BuildEventUpgradeObjectsConfig.hpp"
#include "rules/levels/LevelsFile.hpp"
#include "rules/levels/TipFactory.hpp"

#include <algorithm>
#include <cmath>
#include <deque>
#include <map>

namespace {

struct PieceInfo {
    Piece piece;
    const char* name;
    int first; // level that introduces it
    bool isGoal;
};

constexpr PieceInfo PIECES[] = {
    {Piece::gifts, "gifts", 2, true},
    {Piece::dropDowns, "drop-downs", 5, true},
    {Piece::bags, "bags", 10, true},
    {Piece::candles, "candles", 14, true},
    {Piece::rocks, "rocks", 17, false},
    {Piece::socks, "socks", 21, true},
    {Piece::locks, "locks", 25, false},
    {Piece::firecrackers, "firecrackers", 41, true},
    {Piece::bombs, "bombs", 46, false},
    {Piece::snowmen, "snowmen", 51, true},
    {Piece::propagators, "propagators", 61, false},
};

const PieceInfo& infoOf(Piece piece) {
    return *std::ranges::find(PIECES, piece, &PieceInfo::piece);
}

// A tougher form of a known piece gets an easy level of its own, too.
struct Novelty {
    int num;
    Piece piece;
};
constexpr Novelty NOVELTIES[] = {
    {66, Piece::locks},
    {76, Piece::socks},
};

constexpr int RHYTHM = 7;   // every seventh level is hard
constexpr int ROUNDS = 3;   // and every third of those is a peak
constexpr int EPISODE = 20; // levels that favour one piece

// Share of won games over the seven levels from one hard level to the next: relief, then more and more effort.
constexpr double SHARES[RHYTHM] = {0.41, 0.82, 0.74, 0.66, 0.73, 0.64, 0.57};
constexpr double EASING[ROUNDS] = {0.05, 0, -0.03}; // from one peak to the next
constexpr double PEAK = 0.27;

constexpr double EASY = 0.88; // where a new piece comes up

constexpr int EVENT_LEVELS = LevelsFile::LAST_EVENT_LEVEL - LevelsFile::FIRST_EVENT_LEVEL + 1;

class Planner {
public:
    Planner(const std::vector<Shape>& shapes, std::uint64_t seed) : _shapes(shapes), _random(seed) {}

    Plan next(int num) {
        Plan plan{.num = num, .stage = num};
        const bool isHard = num % RHYTHM == 0;
        const double experience = std::min(std::log(num / 15.0) / std::log(40), 1.0); // full at 600
        plan.share = SHARES[num % RHYTHM] + EASING[num / RHYTHM % ROUNDS];
        if (num % (RHYTHM * ROUNDS) == 0) plan.share = PEAK;
        plan.share += (1 - experience) * 0.12 * (isHard ? 2 : 1);
        plan.novices = 0.6 - 0.4 * experience;
        plan.amount =
            std::clamp(0.15 + 0.45 * experience + (isHard ? 0.25 : 0) + 0.25 * (_random.unit() - 0.5), 0.0, 1.0);
        plan.colorCount = chooseColorCount(isHard, experience);

        const auto novelty = std::ranges::find(NOVELTIES, num, &Novelty::num);
        if (novelty != std::end(NOVELTIES)) {
            plan.ingredients = {{novelty->piece, chooseLayout()}};
            plan.amount = 0.2;
            plan.isNovelty = true;
            plan.share = EASY;
            remember(plan);
        } else {
            chooseIngredients(plan, experience);
        }
        plan.shape = chooseShape();
        return plan;
    }

    Plan nextEvent(int index) {
        constexpr int OPENS_AT = 18; // the garden: whoever stays there for a while still knows what he sees
        const double progress = double(index) / (EVENT_LEVELS - 1);
        const int stage = std::max(OPENS_AT, 2 * index);
        Plan plan{.num = LevelsFile::FIRST_EVENT_LEVEL + index, .stage = stage, .isEvent = true};
        plan.share = 0.85 - 0.3 * progress - (index % 5 == 4 ? 0.12 : 0);
        plan.novices = 0.3;
        plan.amount = 0.2 + 0.5 * progress;
        plan.colorCount = 5;
        // Colour 2 pays what is built in the garden: all levels together bring what all of it costs. It rises by half from
        // the first to the last, and the first pays the first build of all.
        const double mean = double(BuildEventUpgradeObjectsConfig::priceOfAll()) / EVENT_LEVELS;
        plan.eventGoal = static_cast<int>(std::ceil(mean * (0.8 + 0.4 * progress)));
        chooseIngredients(plan, progress);
        plan.shape = chooseShape();
        return plan;
    }

private:
    int chooseColorCount(bool isHard, double experience) {
        const double luck = _random.unit();
        if (isHard) return luck < 0.4 * experience ? 6 : 5;
        if (luck < 0.1) return 4;
        return luck < 0.1 + 0.2 * experience ? 6 : 5;
    }

    void chooseIngredients(Plan& plan, double experience) {
        const double luck = _random.unit();
        std::size_t count = 1;
        if (luck < 0.35 + 0.5 * experience) count = 2;
        if (luck < 0.45 * experience - 0.05) count = 3;
        if (plan.stage / EPISODE != _episode) {
            _episode = plan.stage / EPISODE;
            _favourite = PIECES[_random.below(std::size(PIECES))].piece;
        }
        while (plan.ingredients.size() < count) {
            const bool isFirst = plan.ingredients.empty();
            std::vector<double> weights;
            for (const PieceInfo& info : PIECES) weights.push_back(weigh(info, plan, isFirst));
            const Piece piece = PIECES[draw(weights)].piece;
            // Walls belong around what they guard.
            const bool isGuard = !isFirst && (piece == Piece::rocks || piece == Piece::locks) && _random.below(2) == 0;
            plan.ingredients.push_back({piece, isGuard ? Layout::around : chooseLayout()});
        }
        remember(plan);
    }

    double weigh(const PieceInfo& info, const Plan& plan, bool isFirst) const {
        const auto isTaken = [&](const Ingredient& other) { return other.piece == info.piece; };
        if (plan.stage <= info.first || std::ranges::any_of(plan.ingredients, isTaken)) return 0;
        const auto next = std::ranges::find(NOVELTIES, plan.stage + 1, &Novelty::num);
        if (isFirst && next != std::end(NOVELTIES) && next->piece == info.piece) return 0;
        double weight = info.isGoal || !isFirst ? 1 : 0.4;
        if (plan.stage - info.first <= 6) weight *= 4; // what is new comes back soon
        if (info.piece == _favourite) weight *= 1.7;
        for (std::size_t back = 0; isFirst && back < _mains.size(); ++back)
            if (_mains[back] == info.piece) weight *= back < 2 ? 0 : 0.4;
        return weight;
    }

    std::size_t draw(const std::vector<double>& weights) {
        double sum = 0;
        for (double weight : weights) sum += weight;
        double left = sum * _random.unit();
        for (std::size_t index = 0; index < weights.size(); ++index) {
            left -= weights[index];
            if (left < 0) return index;
        }
        return std::ranges::max_element(weights) - weights.begin();
    }

    Layout chooseLayout() {
        Layout layout;
        do {
            layout = static_cast<Layout>(_random.below(LAYOUTS));
        } while (layout == Layout::around || std::ranges::find(_layouts, layout) != _layouts.end());
        _layouts.push_front(layout);
        if (_layouts.size() > 5) _layouts.pop_back();
        return layout;
    }

    // A deck that is shuffled when it is used up; the last ones don't come up again at once.
    std::size_t chooseShape() {
        if (_deck.empty()) {
            std::vector<std::size_t> cards(_shapes.size());
            for (std::size_t index = 0; index < cards.size(); ++index) {
                cards[index] = index;
                std::swap(cards[index], cards[_random.below(static_cast<int>(index) + 1)]);
            }
            const auto isRecent = [this](std::size_t shape) {
                return std::ranges::find(_lastShapes, shape) != _lastShapes.end();
            };
            std::stable_partition(cards.begin(), cards.end(), std::not_fn(isRecent));
            _deck.assign(cards.begin(), cards.end());
            _lastShapes.clear();
        }
        const std::size_t shape = _deck.front();
        _deck.pop_front();
        _lastShapes.push_back(shape);
        if (_lastShapes.size() > _shapes.size() / 2) _lastShapes.pop_front();
        return shape;
    }

    void remember(const Plan& plan) {
        _mains.push_front(plan.ingredients.front().piece);
        if (_mains.size() > 4) _mains.pop_back();
    }

    const std::vector<Shape>& _shapes;
    Random _random;
    std::deque<std::size_t> _deck;
    std::deque<std::size_t> _lastShapes;
    std::deque<Piece> _mains; // latest first
    std::deque<Layout> _layouts;
    int _episode = -1;
    Piece _favourite = Piece::gifts;
};

int stepsReached(int stage, std::initializer_list<int> starts) {
    return static_cast<int>(std::ranges::count_if(starts, [stage](int start) { return stage >= start; }));
}

} // namespace

const char* getName(Piece piece) {
    return infoOf(piece).name;
}
bool isGoal(Piece piece) {
    return infoOf(piece).isGoal;
}

int mostRockHits(int stage) {
    return 1 + stepsReached(stage, {17, 31, 57, 81});
}
int mostLocks(int stage) {
    return stepsReached(stage, {25, 36, 66});
}
int mostSnow(int stage) {
    return 1 + stepsReached(stage, {29});
}
int largestSock(int stage) {
    return 1 + stepsReached(stage, {71, 76});
}

Plan planFirstHour(int num) {
    constexpr double LATER[RHYTHM] = {0.5, 0.9, 0.85, 0.75, 0.85, 0.75, 0.7};
    double share = LATER[num % RHYTHM];
    if (num <= 11)
        share = 0.97;
    else if (num <= 14)
        share = 0.85;
    else if (num == 15 || num == 22)
        share = 0.55; // the first hurdles: no lesson stands there
    if (TipFactory::isTipInTheLevel(num)) share = std::max(share, EASY);
    const double novices = num <= 15 ? 1 : 0.6; // nobody else is there yet
    return {.num = num, .stage = num, .amount = 0.35, .novices = novices, .share = share};
}

std::vector<Plan> planGame(const std::vector<Shape>& shapes, std::uint64_t seed) {
    std::vector<Plan> plans;
    Planner map(shapes, seed);
    for (int num = FIRST_PLANNED; num <= LevelsFile::LAST_MAP_LEVEL; ++num)
        if (!TipFactory::isTipInTheLevel(num)) plans.push_back(map.next(num));
    Planner event(shapes, seed + 1);
    for (int index = 0; index < EVENT_LEVELS; ++index) plans.push_back(event.nextEvent(index));
    for (std::size_t index = 1; index < plans.size(); ++index) {
        Plan &before = plans[index - 1], &after = plans[index];
        after.shapesBeside.push_back(before.shape);
        after.piecesBeside.push_back(before.ingredients.front().piece);
        before.shapesBeside.push_back(after.shape);
        before.piecesBeside.push_back(after.ingredients.front().piece);
    }
    return plans;
}
