#pragma once

#include "levelmaker/Designer.hpp"
#include "levelmaker/Player.hpp"

#include <array>
#include <optional>

// How a finished level plays.
struct Figures {
    std::array<double, SKILLS> shares{}; // of won games, by skill
    double share(Skill skill) const { return shares[static_cast<int>(skill)]; }
    double crowdShare = 0; // with as many novices as the level will meet
    double stars = 0;      // of a decent player's won games, on average
    double movesLeft = 0;
    std::array<int, 4> earlyStars{}; // how many of those games brought 0 to 3, with a third of the moves left
    std::array<int, 4> lateStars{};  // and with none or one
    int hardestGoal = 0;             // the one that is met last most often
};

// Why a design was dropped.
enum class Fault {
    noRoom, // for its idea on its board
    stuck,
    reshuffled, // too often
    holes,
    tooManyPieces,
    tooLong,
    tooShort,
    wild,   // cascades win it without the player
    chance, // decides more than skill
};
const char* getName(Fault fault);

struct Tuned {
    LevelData level;
    Figures figures;
};

// Lets players try a design and sets goals, moves and stars by what they achieve.
// None when it is no good, and why: another design is better than more moves.
std::optional<Tuned> tune(const LevelData& level, const Plan& plan, std::uint64_t seed, Fault& fault);

// The same games for a level whose numbers stand already.
Figures measure(const LevelData& level, std::uint64_t seed, int games);
