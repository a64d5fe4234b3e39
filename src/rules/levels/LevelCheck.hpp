#pragma once

#include <string>
#include <vector>

struct LevelData;

constexpr int MAX_BOARD_SIZE = 9; // rows and columns

// Levels come from files that may have been downloaded. This is the one place that looks whether a record can be
// trusted: it takes out or mends what a board couldn't bear, and says what it changed.
void mendLevel(LevelData& level, std::vector<std::string>& problems);

// False for a level that nobody could play to its end, like an empty draft. No board should be built from it.
bool isPlayable(const LevelData& level);
