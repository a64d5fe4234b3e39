#pragma once

#include "rules/Cell.hpp"

#include <vector>

class Board;

// One touch that a tip of a level asks for.
struct Touch {
    enum class Kind { swap, doubleTap, place } kind = Kind::swap; // place: a booster on the first cell
    Cell cell;
    Cell to;
    int booster = 0;
};

struct Lesson {
    int num; // of its level
    std::vector<Touch> touches;
    std::vector<Cell> shownAtLast; // what the last tip points at
};

const std::vector<Lesson>& getLessons();
const Lesson* findLesson(int levelNum); // null where nothing is taught

void makeTouch(Board& board, const Touch& touch);
