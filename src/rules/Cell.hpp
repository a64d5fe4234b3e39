#pragma once

// A place on the board and the four ways from it. Rows count from 0 at the top, columns from 0 at the left.

#include "base/Pool.hpp"

struct Cell {
    int i = -1; // row
    int j = -1; // column

    friend constexpr bool operator==(Cell, Cell) = default;
    friend constexpr Cell operator+(Cell a, Cell b) { return {a.i + b.i, a.j + b.j}; }
    friend constexpr Cell operator-(Cell a, Cell b) { return {a.i - b.i, a.j - b.j}; }
};

using Cells = PoolVector<Cell>; // of a match, a blast, a ray

// "all" is a hit on the piece's own cell: it counts as coming from every side.
enum class Direction { up, right, down, left, all };

constexpr Cell offset(Direction direction) {
    switch (direction) {
    case Direction::up: return {-1, 0};
    case Direction::right: return {0, 1};
    case Direction::down: return {1, 0};
    case Direction::left: return {0, -1};
    case Direction::all: break;
    }
    return {0, 0};
}

constexpr bool areNeighbors(Cell a, Cell b) {
    const Cell d = a - b;
    return d.i * d.i + d.j * d.j == 1;
}

// Where a finger went that moved at this angle: 0 left, 90 up, 180 right, 270 down.
// Down is a narrower sector than the others, left a wider one.
constexpr Direction swipeDirection(double angle) {
    if (angle > 45 && angle <= 135) return Direction::up;
    if (angle > 135 && angle <= 225) return Direction::right;
    if (angle > 225 && angle <= 305) return Direction::down;
    return Direction::left;
}
