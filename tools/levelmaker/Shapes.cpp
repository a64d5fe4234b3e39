/*
 * Reads outlines of boards from a text file and makes variants of them. varied copies an outline,
 * mirrors it, shortens it and cuts holes by chance, then has trimmed remove what became useless,
 * and falls back to the trimmed original if too little is left. The steps rely on rows of equal
 * length, which readShapes enforces.
 */
#include "levelmaker/Shapes.hpp"

#include <algorithm>
#include <fstream>
#include <stdexcept>

namespace {

constexpr int SMALLEST = 5; // rows and columns of a shortened board
constexpr int ROOMY = 50;   // cells of a board that can do without some

int rowsOf(const Mask& mask) {
    return static_cast<int>(mask.size());
}
int colsOf(const Mask& mask) {
    return mask.empty() ? 0 : static_cast<int>(mask[0].size());
}

// Any place off the board counts as closed, and so canMatch can walk outwards without checking the
// edges itself.
bool isCell(const Mask& mask, int i, int j) {
    return i >= 0 && i < rowsOf(mask) && j >= 0 && j < colsOf(mask) && mask[i][j] == '#';
}

void cutRow(Mask& mask, int i) {
    mask.erase(mask.begin() + i);
}
void cutColumn(Mask& mask, int j) {
    for (std::string& row : mask) row.erase(j, 1);
}

bool isEmptyRow(const std::string& row) {
    return row.find('#') == std::string::npos;
}
bool isEmptyColumn(const Mask& mask, int j) {
    return std::ranges::none_of(mask, [j](const std::string& row) { return row[j] == '#'; });
}

// Holes and cut corners, the same on both sides.
Mask punched(Mask mask, Random& random) {
    // Needs at least five rows, because the random row is drawn from rows - 4 choices: with 9 rows
    // it is one of 2 to 6, which spares two rows at either end.
    const int rows = rowsOf(mask), cols = colsOf(mask);
    // Also cuts the mirrored column. In the middle of 9 columns both are column 4; of 8 columns
    // they are 3 and 4.
    const auto cut = [&](int i, int j) { mask[i][j] = mask[i][cols - 1 - j] = '.'; };
    const int row = 2 + random.below(rows - 4);
    switch (random.below(6)) {
    case 0: // a pond in the middle
        for (int i = row; i < std::min(row + 2, rows - 2); ++i) cut(i, (cols - 1) / 2);
        break;
    case 1: cut(row, 2); break;                                    // two windows
    case 2: cut(2, 2), cut(rows - 3, 2); break;                    // four
    case 3: cut(row, 0), cut(row, 1); break;                       // a waist
    case 4: cut(0, 0), cut(rows - 1, 0); break;                    // corners
    case 5: cut(0, (cols - 1) / 2), cut(1, (cols - 1) / 2); break; // a notch
    }
    return mask;
}

} // namespace

// A shape is a name line followed by its rows, up to an empty line. Several empty lines in a row
// do no harm, and a comment between rows doesn't end the shape.
std::vector<Shape> readShapes(const std::filesystem::path& file) {
    std::ifstream in(file);
    std::vector<Shape> shapes;
    bool isNew = true;
    for (std::string line; std::getline(in, line);) {
        if (line.starts_with("# ")) continue; // a comment; a row of cells has no blanks
        if (line.empty()) {
            isNew = true;
        } else if (isNew) {
            shapes.push_back({line, {}});
            isNew = false;
        } else {
            Mask& mask = shapes.back().mask;
            if (!mask.empty() && line.size() != mask[0].size())
                throw std::runtime_error(file.string() + ": rows of different lengths in " + shapes.back().name);
            mask.push_back(line);
        }
    }
    if (shapes.empty()) throw std::runtime_error("no shapes in " + file.string());
    return shapes;
}

int countCells(const Mask& mask) {
    int count = 0;
    for (const std::string& row : mask) count += static_cast<int>(std::ranges::count(row, '#'));
    return count;
}

Mask trimmed(Mask mask) {
    const auto isOpen = [&](int i, int j) { return isCell(mask, i, j); };
    for (bool isChanged = true; isChanged;) {
        isChanged = false;
        // A cell goes only if its runs along the row and the column are both shorter than three,
        // so cutting it never breaks a run that another cell needs.
        for (int i = 0; i < rowsOf(mask); ++i) {
            for (int j = 0; j < colsOf(mask); ++j) {
                if (!isOpen(i, j) || canMatch(i, j, isOpen)) continue;
                mask[i][j] = '.';
                isChanged = true;
            }
        }
    }
    while (!mask.empty() && isEmptyRow(mask.front())) cutRow(mask, 0);
    while (!mask.empty() && isEmptyRow(mask.back())) mask.pop_back();
    while (colsOf(mask) > 0 && isEmptyColumn(mask, 0)) cutColumn(mask, 0);
    while (colsOf(mask) > 0 && isEmptyColumn(mask, colsOf(mask) - 1)) cutColumn(mask, colsOf(mask) - 1);
    return mask;
}

Mask varied(const Mask& mask, Random& random) {
    Mask result = mask;
    if (random.below(2) == 0) {
        for (std::string& row : result) std::ranges::reverse(row);
    }
    if (random.below(4) == 0) std::ranges::reverse(result);
    // The middle is cut, or the same distance from both edges: so a board keeps its symmetry.
    if (rowsOf(result) > SMALLEST && random.below(3) == 0) cutRow(result, rowsOf(result) / 2);
    if (colsOf(result) > SMALLEST + 1 && random.below(5) == 0) {
        const int j = random.below(colsOf(result) / 2);
        // The right column goes first, as cutting the left one would shift it. With 7 columns and
        // j = 1, column 5 goes, then column 1.
        cutColumn(result, colsOf(result) - 1 - j);
        cutColumn(result, j);
    }
    if (countCells(result) > ROOMY && random.below(3) == 0) result = punched(result, random);
    result = trimmed(result);
    // A variant has to keep at least half of the cells: of 70, no fewer than 35.
    const bool isTooSmall =
        rowsOf(result) < SMALLEST || colsOf(result) < SMALLEST || 2 * countCells(result) < countCells(mask);
    return isTooSmall ? trimmed(mask) : result;
}
