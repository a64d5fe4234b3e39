#pragma once

#include "rules/levels/LevelData.hpp"

#include <string>
#include <vector>

// Draws many boards side by side as an SVG picture, to see at a glance whether they are all different ideas.
struct SheetEntry {
    LevelData level;
    std::string caption;
};
std::string drawSheet(const std::vector<SheetEntry>& entries, int columns);
