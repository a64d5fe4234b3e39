#include "levelmaker/Maker.hpp"

#include "assets/Parallel.hpp"
#include "levelmaker/Handmade.hpp"
#include "levelmaker/Soundness.hpp"

#include <algorithm>
#include <atomic>
#include <iostream>
#include <stdexcept>

namespace {

constexpr int MOST_ATTEMPTS = 60;
constexpr int FEWEST_COLORS = 4;
constexpr int MOST_COLORS = 6;
constexpr int MOST_TUNINGS = 12;  // of a board drawn by hand
constexpr int GAMES_BY_HAND = 60; // with each level whose numbers are given, too

// What the next design should do otherwise.
void learn(Plan& plan, Fault fault, int attempt) {
    switch (fault) {
    case Fault::noRoom: plan.amount *= 0.95; break;
    case Fault::stuck:
    case Fault::reshuffled:
    case Fault::holes:
        // Fewer colours leave more swaps on a crowded board, but five are more interesting.
        if (plan.colorCount > FEWEST_COLORS && attempt % 3 == 2)
            --plan.colorCount;
        else
            plan.amount *= 0.93;
        break;
    case Fault::tooManyPieces:
    case Fault::tooLong: plan.amount *= 0.88; break;
    case Fault::tooShort: plan.amount = std::min(1.2 * plan.amount + 0.05, 1.0); break;
    case Fault::wild: plan.colorCount = std::min(plan.colorCount + 1, MOST_COLORS); break;
    case Fault::chance: break;
    }
    if (attempt % 12 != 11) return;
    if (plan.ingredients.size() > 1) {
        plan.ingredients.pop_back();
        return;
    }
    for (Piece piece : {Piece::bags, Piece::candles, Piece::gifts}) // they go on any board
        if (std::ranges::count(plan.piecesBeside, piece) == 0) plan.ingredients = {{piece, Layout::scattered}};
}

MadeLevel makeLevel(const Plan& plan, const std::vector<Shape>& shapes, std::uint64_t seed) {
    Plan wish = plan;
    std::vector<Fault> faults;
    for (int attempt = 0; attempt < MOST_ATTEMPTS; ++attempt) {
        const auto design = ::design(wish, shapes, seed, attempt);
        Fault fault = Fault::noRoom;
        if (design && findFaults(design->level).empty()) {
            if (auto tuned = tune(design->level, wish, seed, fault))
                return {std::move(tuned->level), design->idea, tuned->figures, plan.share, std::move(faults)};
        }
        faults.push_back(fault);
        learn(wish, fault, attempt);
    }
    throw std::runtime_error("no good level " + std::to_string(plan.num) + ": " + getName(faults.back()));
}

std::runtime_error refusalOf(const LevelData& drawn, const std::string& fault) {
    return std::runtime_error("draw level " + std::to_string(drawn.num) + " otherwise: " + fault);
}

// The board stays as it was drawn; in the first hour goals, moves and stars follow from how it plays.
MadeLevel makeByHand(const LevelData& drawn, std::uint64_t seed) {
    const bool isTuned = drawn.num >= FIRST_CONTEST && drawn.num < FIRST_PLANNED;
    LevelData checked = drawn;
    if (isTuned) checked.percents = {100, 125, 150}; // whatever is drawn
    if (const auto wrong = findFaults(checked); !wrong.empty()) throw refusalOf(drawn, wrong.front());
    if (!isTuned) return {drawn, "by hand", measure(drawn, seed, GAMES_BY_HAND)};
    Plan plan = planFirstHour(drawn.num);
    std::vector<Fault> faults;
    for (int attempt = 0; attempt < MOST_TUNINGS; ++attempt) {
        Fault fault;
        if (auto tuned = tune(drawn, plan, seed + attempt, fault))
            return {std::move(tuned->level), "by hand", tuned->figures, plan.share, std::move(faults)};
        faults.push_back(fault);
        learn(plan, fault, attempt);
    }
    throw refusalOf(drawn, getName(faults.back()));
}

} // namespace

std::vector<MadeLevel> makeLevels(const std::filesystem::path& sources, std::uint64_t seed, int first, int last) {
    const std::vector<Shape> shapes = readShapes(sources / "shapes.txt");
    std::vector<LevelData> handmade = readHandmade(sources / "handmade.xml");
    std::vector<Plan> plans = planGame(shapes, seed);
    std::erase_if(plans, [&](const Plan& plan) {
        return std::ranges::find(handmade, plan.num, &LevelData::num) != handmade.end();
    });
    const auto isUnwanted = [=](const auto& level) { return level.num < first || level.num > last; };
    std::erase_if(handmade, isUnwanted);
    std::erase_if(plans, isUnwanted);

    std::vector<MadeLevel> made(handmade.size() + plans.size());
    std::atomic<int> done = 0;
    forEachIndex(made.size(), [&](std::size_t index) {
        if (index < handmade.size())
            made[index] = makeByHand(handmade[index], seed);
        else
            made[index] = makeLevel(plans[index - handmade.size()], shapes, seed);
        if (++done % 500 == 0) std::cerr << done << " levels\n";
    });
    std::ranges::sort(made, {}, [](const MadeLevel& one) { return one.level.num; });
    return made;
}
