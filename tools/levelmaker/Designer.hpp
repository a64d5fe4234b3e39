#pragma once

#include "levelmaker/Plan.hpp"

#include <optional>
#include <string>

struct Design {
    LevelData level;
    std::string idea; // in words, for the report
};

// Draws a level after its plan. Another attempt gives another level of the same idea; some fail and give none.
// Moves, stars and the size of the colour goals are first guesses, to be corrected by playing.
std::optional<Design> design(const Plan& plan, const std::vector<Shape>& shapes, std::uint64_t seed, int attempt);
