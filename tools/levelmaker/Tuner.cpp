#include "levelmaker/Tuner.hpp"

#include "base/Random.hpp"
#include "rules/levels/TaskData.hpp"

#include <algorithm>
#include <cmath>
#include <set>

namespace {

constexpr int PROBES = 24; // games that show how fast things go
constexpr int FIRST_PROBES = 5;
constexpr int TRIALS = 80;      // games that decide on the move limit
constexpr int STAR_GAMES = 100; // for each of two skills
constexpr int FINAL_GAMES = 60; // for each skill, with the finished level
constexpr int ENDLESS = 9999;   // tiles of a goal that nobody meets
constexpr int LONGEST = 45;     // moves
constexpr int SHORTEST = 10;
constexpr int MOST_MOVES = 40;
constexpr double MOST_SPREAD = 1.8;     // of the limit over what half of the players need
constexpr double MOST_RESHUFFLES = 0.8; // in a game, on average
constexpr double MOST_HOLES = 0.2;      // of the cells
constexpr double MOST_ERROR = 0.1;      // of the share of won games
constexpr int LEAST_COLOR_GOAL = 8;
constexpr double MOST_TILES = 17; // that go in one move, on average

int quantile(std::vector<int> values, double share) {
    const auto nth = values.begin() + std::min<std::ptrdiff_t>(std::ssize(values) * share, std::ssize(values) - 1);
    std::ranges::nth_element(values, nth);
    return *nth;
}

std::vector<Game> play(const LevelData& level, Skill skill, std::uint64_t seed, int games, Ending ending) {
    std::vector<Game> played;
    for (int game = 0; game < games; ++game) played.push_back(playGame(level, skill, seed + game, ending));
    return played;
}

bool isEarly(int movesLeft, const LevelData& level) {
    return 3 * movesLeft >= level.moves;
}

std::optional<Fault> findFault(const std::vector<Game>& games, const LevelData& level, double patience = 1) {
    int cells = 0;
    for (const auto& row : level.tileMatrix)
        cells += static_cast<int>(std::ranges::count_if(row, [](int code) { return code > 0; }));
    int holes = 0, reshuffles = 0, stuck = 0;
    for (const Game& game : games) {
        holes += game.holes;
        reshuffles += game.reshuffles;
        stuck += game.isStuck;
    }
    const int count = static_cast<int>(games.size());
    if (stuck > 0) return Fault::stuck;
    if (reshuffles > patience * MOST_RESHUFFLES * count) return Fault::reshuffled;
    if (holes > patience * MOST_HOLES * cells * count) return Fault::holes;
    return {};
}

class Tuner {
public:
    Tuner(const LevelData& level, const Plan& plan, std::uint64_t seed, Fault& fault)
        : _fault(fault), _level(level), _plan(plan), _seed(seed + 1000 * static_cast<std::uint64_t>(plan.num)) {}

    std::optional<Tuned> run() {
        if (!setColorGoals() || !setMoves()) return {};
        setStars();
        Figures figures = measure(_level, _seed + 500, FINAL_GAMES);
        figures.crowdShare =
            _plan.novices * figures.share(Skill::novice) + (1 - _plan.novices) * figures.share(Skill::decent);
        // Chance has its say in the trials; nobody shall meet a level that is far from its place.
        if (std::abs(figures.crowdShare - _plan.share) > MOST_ERROR) {
            _fault = Fault::chance;
            return {};
        }
        _level.name = std::to_string(std::clamp<int>(std::lround(10 * (1 - figures.crowdShare)), 0, 10));
        return Tuned{_level, figures};
    }

private:
    // Colours are to be complete at about the same time as everything else.
    bool setColorGoals() {
        const std::size_t colorGoals = _level.elementTasks.size();
        const bool hasPieces = getTasks(_level).size() > colorGoals;
        LevelData probe = _level;
        probe.moves = LONGEST;
        for (ElementTask& task : probe.elementTasks) task.count = hasPieces ? 1 : ENDLESS;
        // Most designs that are no good show it soon.
        auto games = play(probe, Skill::decent, _seed, FIRST_PROBES, Ending::withGoals);
        if (const auto fault = findFault(games, _level, 2)) return refuse(*fault);
        if (hasPieces && std::ranges::none_of(games, &Game::isWon)) return refuse(Fault::tooManyPieces);
        std::ranges::move(play(probe, Skill::decent, _seed + FIRST_PROBES, PROBES - FIRST_PROBES, Ending::withGoals),
                          std::back_inserter(games));
        if (const auto fault = findFault(games, _level)) return refuse(*fault);

        std::vector<int> lengths;
        std::vector<double> rates(colorGoals); // tiles in a move
        for (const Game& game : games) {
            lengths.push_back(game.isWon ? game.moves : LONGEST);
            for (std::size_t goal = 0; goal < colorGoals; ++goal)
                rates[goal] += double(game.progress.back()[goal]) / std::max(game.moves, 1) / PROBES;
        }
        const std::set<int> colors(_level.colors.begin(), _level.colors.end());
        if (!_plan.isEvent && rates[0] * static_cast<double>(colors.size()) > MOST_TILES) return refuse(Fault::wild);
        const int forPieces = hasPieces ? quantile(lengths, 0.6) : 0;
        if (forPieces > MOST_MOVES) return refuse(Fault::tooManyPieces);
        if (_plan.isEvent) return true; // its goal is a price

        // Colours come last: then the stars, which count them, follow the moves that are left.
        const double length = std::max(1.15 * forPieces, 4 + 8 * Random(_seed).unit() + 12 * _plan.amount);
        for (std::size_t goal = 0; goal < colorGoals; ++goal)
            _level.elementTasks[goal].count = std::max(static_cast<int>(length * rates[goal]), LEAST_COLOR_GOAL);
        return true;
    }

    bool setMoves() {
        LevelData trial = _level;
        trial.moves = LONGEST;
        const int novices = static_cast<int>(std::lround(_plan.novices * TRIALS));
        auto games = play(trial, Skill::decent, _seed + 100, TRIALS - novices, Ending::withGoals);
        if (const auto fault = findFault(games, _level)) return refuse(*fault);
        std::ranges::move(play(trial, Skill::novice, _seed + 200, novices, Ending::withGoals),
                          std::back_inserter(games));
        std::vector<int> moves;
        for (const Game& game : games) moves.push_back(game.isWon ? game.moves : LONGEST + 1);
        _level.moves = quantile(moves, _plan.share);
        if (_level.moves > MOST_SPREAD * quantile(moves, 0.5)) return refuse(Fault::chance);
        if (_level.moves < SHORTEST) return refuse(Fault::tooShort);
        return _level.moves <= MOST_MOVES || refuse(Fault::tooLong);
    }

    // One star for everybody who wins; two for nearly all who have a third of the moves left, three for half of them.
    void setStars() {
        std::vector<std::pair<int, int>> won; // moves left, tiles collected
        for (Skill skill : {Skill::novice, Skill::decent})
            for (const Game& game : play(_level, skill, _seed + 300, STAR_GAMES, Ending::withFinale))
                if (game.isWon) won.emplace_back(_level.moves - game.moves, game.collected);
        if (won.empty()) return;
        std::ranges::sort(won, std::greater());
        std::vector<int> collected; // in hard levels: by the best fifth
        for (const auto& [left, tiles] : won)
            if (isEarly(left, _level) || 5 * collected.size() < won.size()) collected.push_back(tiles);
        const auto percentOf = [&](double share) {
            return 5 * std::floor(20.0 * quantile(collected, share) / colorGoalSum(_level));
        };
        const double second = std::max(percentOf(0.1), 105.0);
        _level.percents = {100, second, std::max(percentOf(0.5), second + 10)};
    }

    bool refuse(Fault fault) {
        _fault = fault;
        return false;
    }

    Fault& _fault;
    LevelData _level;
    const Plan& _plan;
    std::uint64_t _seed;
};

} // namespace

const char* getName(Fault fault) {
    static constexpr const char* NAMES[] = {"no room for the idea",
                                            "stuck",
                                            "reshuffled too often",
                                            "full of holes",
                                            "too many pieces",
                                            "too long",
                                            "too short",
                                            "wild cascades",
                                            "left to chance"};
    return NAMES[static_cast<int>(fault)];
}

std::optional<Tuned> tune(const LevelData& level, const Plan& plan, std::uint64_t seed, Fault& fault) {
    return Tuner(level, plan, seed, fault).run();
}

Figures measure(const LevelData& level, std::uint64_t seed, int games) {
    Figures figures;
    std::vector<int> lastGoals;
    int won = 0;
    for (int skill = 0; skill < SKILLS; ++skill) {
        const Ending ending = Skill(skill) == Skill::decent ? Ending::withFinale : Ending::withGoals; // for the stars
        for (const Game& game : play(level, Skill(skill), seed, games, ending)) {
            if (lastGoals.empty()) lastGoals.resize(game.needed.size());
            std::size_t last = 0;
            for (std::size_t goal = 1; goal < game.needed.size(); ++goal)
                if (game.movesFor(goal) > game.movesFor(last)) last = goal;
            ++lastGoals[last];
            if (!game.isWon) continue;
            figures.shares[skill] += 1.0 / games;
            if (Skill(skill) != Skill::decent) continue;
            ++won;
            figures.stars += game.stars;
            const int left = level.moves - game.moves;
            figures.movesLeft += left;
            if (isEarly(left, level)) ++figures.earlyStars[game.stars];
            if (left <= 1) ++figures.lateStars[game.stars];
        }
    }
    figures.stars /= std::max(won, 1);
    figures.movesLeft /= std::max(won, 1);
    figures.hardestGoal = static_cast<int>(std::ranges::max_element(lastGoals) - lastGoals.begin());
    return figures;
}
