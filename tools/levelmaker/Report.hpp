#pragma once

#include "levelmaker/Maker.hpp"

#include <filesystem>

// Writes what the makers of the game want to know: a table of all levels, a summary, and sheets of thirty boards each.
void writeReport(const std::vector<MadeLevel>& levels, const std::filesystem::path& folder);
