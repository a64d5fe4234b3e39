#pragma once

#include "base/Random.hpp"

#include <filesystem>
#include <string>
#include <vector>

// Outlines of boards: rows of # for cells and . for holes.
using Mask = std::vector<std::string>;

struct Shape {
    std::string name;
    Mask mask;
};

std::vector<Shape> readShapes(const std::filesystem::path& file);

int countCells(const Mask& mask);

// Whether the cell can be part of three in a row, where isOpen(i, j) says which cells can; all around the board can't.
template <class IsOpen> bool canMatch(int i, int j, IsOpen isOpen) {
    const auto length = [&](int di, int dj) {
        int count = 1;
        for (int step = 1; isOpen(i + step * di, j + step * dj); ++step) ++count;
        for (int step = 1; isOpen(i - step * di, j - step * dj); ++step) ++count;
        return count;
    };
    return length(0, 1) >= 3 || length(1, 0) >= 3;
}

// Without cells that can't be part of three in a row, and without empty rows and columns around it.
Mask trimmed(Mask mask);

// Another board of the same idea: mirrored, sometimes a row or column shorter.
Mask varied(const Mask& mask, Random& random);
