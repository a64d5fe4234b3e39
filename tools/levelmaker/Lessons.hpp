#pragma once

#include "rules/Cell.hpp"

#include <vector>

class Board;

// What a player does with the board.
struct Touch {
    enum class Kind { swap, doubleTap, place } kind = Kind::swap; // place: a booster on the first cell
    Cell cell;
    Cell to;
    int booster = 0;
};

void makeTouch(Board& board, const Touch& touch);

// What the tips of a level ask for, in order.
std::vector<Touch> getLesson(int levelNum);
