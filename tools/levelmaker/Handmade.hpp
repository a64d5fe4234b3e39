#pragma once

#include "rules/levels/LevelData.hpp"

#include <filesystem>
#include <vector>

// Levels drawn by hand, with their boards as text. The file itself says how.
std::vector<LevelData> readHandmade(const std::filesystem::path& file);
