#pragma once

#include <vector>

// The player's best results and failures, as the save data keeps them.
struct LevelRecords {
    std::vector<int>& scores; // level n at n - 1
    std::vector<int>& stars;  // the same
    std::vector<int>& loses;  // level n at n
    int& maxDoneLevel;
};

// Raises what is better than before. True when the level was won for the first time.
bool writeWin(LevelRecords records, int levelNum, int score, int starCount);
int getLoses(const LevelRecords& records, int levelNum);
void clearLoses(LevelRecords records, int levelNum);
int writeLoss(LevelRecords records, int levelNum); // the failures so far, this one among them
