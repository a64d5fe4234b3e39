#pragma once

#include "rules/Board.hpp"

#include <nlohmann/json_fwd.hpp>
#include <string>
#include <string_view>

// A board in words: what tests read and write, and what anyone sees who plays without a picture.
// Cells are [row, column].

nlohmann::json describeCell(Cell cell);
nlohmann::json describeBoard(const Board& board);
nlohmann::json describeSwaps(const Board& board);
std::string drawBoard(const BoardState& state); // rows of kinds, as readLevel() takes them

struct TextLevel {
    LevelData level;
    BoardOptions options;
};

// A level drawn as text. Each row of the grid is a line of cells, parted by blanks:
//   3       a tile of that kind     0   an empty cell     -1  no cell     ?   a random colour
//   3+2     with lock level 2       3~1 on a layer of snow
//   28=10   a sock for 10 tiles     36=3  a seat whose guest needs 3 hits     (large socks: the rest of their cells is 0)
// Lines that begin with a word set something else:
//   moves 20    colors 1,2,3    goals 1:20,3:5    refill 3,1,4 (the first refilled colours)    percents 100,125,150
//   dropdowns COUNT MIN MAX ONSTAGE    gift ROW COLUMN SHAPE ROTATION    num 120
// Without goals it asks for tiles that it doesn't have, and so never ends by itself.
// Throws std::invalid_argument with the line that it can't read.
TextLevel readLevel(std::string_view text);
