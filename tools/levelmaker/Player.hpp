#pragma once

#include "rules/levels/LevelData.hpp"

#include <cstdint>
#include <vector>

// Players of different skill, who play levels with the game's own rules.
enum class Skill {
    follower, // makes the moves that the game shows to the idle
    novice,   // takes the best of the few matches that he sees
    decent,   // overlooks some
    expert,   // sees what falls after a match, too
};
constexpr int SKILLS = 4;

struct Game {
    bool isWon = false;
    bool isStuck = false; // the board never came to rest, or left nothing to do
    int moves = 0;        // made until the goals were met, or all of them
    int collected = 0;    // tiles that count for the stars, with the finale's if it was played
    int stars = 0;
    int reshuffles = 0;
    int holes = 0;                          // empty cells, at the rest that had most of them
    std::vector<int> needed;                // for each goal of the panel, colours first
    std::vector<std::vector<int>> progress; // after each move: what was collected for each goal

    int movesFor(std::size_t goal) const; // made until it was met, or all of them
};

enum class Ending { withGoals, withFinale };
// In a level with a lesson everybody does first what its tips say.
Game playGame(const LevelData& level, Skill skill, std::uint64_t seed, Ending ending);
