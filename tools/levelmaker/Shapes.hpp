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

// Without cells that can't be part of three in a row, and without empty rows and columns around it.
Mask trimmed(Mask mask);

// Another board of the same idea: mirrored, sometimes a row or column shorter.
Mask varied(const Mask& mask, Random& random);
