#pragma once

#include "levelmaker/Tuner.hpp"

#include <filesystem>
#include <string>
#include <vector>

// One level of the finished game, with what is to be known about it.
struct MadeLevel {
    LevelData level;
    std::string idea;
    Figures figures;
    double share = 0;          // planned, of games that a decent player wins; 0 where its numbers were given
    std::vector<Fault> faults; // of earlier designs, which were dropped
};

// Makes all levels with numbers from `first` to `last`, on all cores. `sources` is the folder with the outlines and the
// levels made by hand. The same seed gives the same levels.
std::vector<MadeLevel> makeLevels(const std::filesystem::path& sources, std::uint64_t seed, int first, int last);
