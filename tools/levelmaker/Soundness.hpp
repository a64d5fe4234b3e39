#pragma once

#include "rules/levels/LevelData.hpp"

#include <string>
#include <vector>

class LevelsFile;

// What a good level keeps and the game doesn't check.
std::vector<std::string> findFaults(const LevelData& level);

// The same for a whole file, with the levels that it lacks.
std::vector<std::string> findFaults(const LevelsFile& file);
