// What the tips of the first levels let a player do, in order.

#include "levelmaker/Lessons.hpp"

#include "rules/Board.hpp"

#include <algorithm>

namespace {

Touch swap(Cell from, Cell to) {
    return {Touch::Kind::swap, from, to};
}
Touch doubleTap(Cell cell) {
    return {Touch::Kind::doubleTap, cell, {}};
}
Touch place(int booster, Cell cell) {
    return {Touch::Kind::place, cell, {}, booster};
}

} // namespace

const std::vector<Lesson>& getLessons() {
    static const std::vector<Lesson> lessons = {
        {1, {swap({2, 2}, {2, 3}), swap({2, 3}, {3, 3}), swap({5, 2}, {4, 2})}, {}},
        {2, {swap({3, 0}, {3, 1})}, {{3, 2}, {4, 2}, {3, 3}, {4, 3}}},
        {3, {swap({2, 3}, {3, 3}), doubleTap({3, 3})}, {{2, 1}, {3, 1}, {4, 5}}},
        {4, {swap({2, 3}, {3, 3}), doubleTap({5, 3})}, {}},
        {5, {}, {{5, 3}, {5, 5}}},
        {6, {swap({3, 4}, {4, 4}), swap({6, 4}, {5, 4})}, {}},
        {7, {place(1, {3, 4}), swap({3, 4}, {4, 4})}, {}},
        {8, {place(2, {3, 4}), doubleTap({3, 4})}, {}},
        {9, {swap({3, 4}, {4, 4})}, {}},
        {10, {swap({3, 2}, {3, 3}), swap({3, 6}, {3, 5})}, {{3, 4}, {4, 4}, {5, 4}}},
        {11, {place(3, {6, 4}), swap({6, 4}, {6, 5})}, {}},
        {12, {swap({3, 4}, {4, 4})}, {}},
        {13, {place(4, {6, 4})}, {}},
        {14, {swap({3, 3}, {3, 2})}, {}},
        {17, {swap({1, 3}, {2, 3}), swap({1, 5}, {2, 5})}, {}},
        {21, {swap({3, 4}, {3, 3}), swap({3, 3}, {2, 3})}, {{3, 2}}},
        {31, {swap({1, 4}, {2, 4}), swap({3, 2}, {3, 3})}, {{3, 4}}},
        {41, {swap({3, 5}, {3, 6}), swap({3, 4}, {4, 4}), swap({3, 6}, {4, 6})}, {}},
        {51, {swap({3, 6}, {2, 6}), swap({6, 2}, {6, 3})}, {}},
        {61, {swap({4, 5}, {3, 5})}, {}},
        {71, {}, {{3, 3}, {4, 3}, {3, 4}, {4, 4}}},
        {81, {swap({3, 3}, {4, 3}), swap({3, 3}, {4, 3})}, {{5, 3}, {5, 4}, {5, 5}}},
    };
    return lessons;
}

const Lesson* findLesson(int levelNum) {
    const auto found = std::ranges::find(getLessons(), levelNum, &Lesson::num);
    return found == getLessons().end() ? nullptr : &*found;
}

void makeTouch(Board& board, const Touch& touch) {
    if (touch.kind == Touch::Kind::swap) {
        board.swap(touch.cell, touch.to);
        return;
    }
    if (touch.kind == Touch::Kind::place) board.takeBooster(touch.booster);
    for (int taps = touch.kind == Touch::Kind::place ? 1 : 2; taps > 0; --taps) {
        board.press(touch.cell);
        board.release();
    }
}
