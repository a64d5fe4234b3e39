#pragma once

#include "base/Random.hpp"
#include "levelmaker/Shapes.hpp"
#include "rules/Cell.hpp"
#include "rules/levels/LevelData.hpp"

#include <functional>
#include <string>
#include <vector>

// Where on a board something lies. Every layout is an order of cells: a piece takes the first ones.
enum class Layout {
    centre,
    rim,
    corners,
    cross,
    diagonals,
    top,
    bottom,
    sides,
    middleRow,
    middleColumn,
    ring,
    checkers,
    dots,
    stripes,
    columns,
    roof,
    bowl,
    slope,
    around,  // beside what lies there already
    narrows, // where the board is thin
    scattered,
};
constexpr int LAYOUTS = static_cast<int>(Layout::scattered) + 1;
const char* getName(Layout layout);

enum class Symmetry { none, leftRight, upDown, turn };

// A board while it is designed. Whatever is put on it appears on all its mirrored places at once.
class Sketch {
public:
    explicit Sketch(const Mask& mask);
    explicit Sketch(const LevelData& level); // a finished board, to look at

    struct Ground {
        bool playable = false;
        int snow = 0;
        int lock = 0;
        int bomb = 0;
        bool hasPiece = false;
        bool hasGift = false;
        bool isFixed = false; // the piece doesn't fall
        bool isWall = false;  // and never goes
    };

    int rowCount() const { return _rows; }
    int colCount() const { return _cols; }
    int cellCount() const { return _cellCount; }
    int blockedCount() const; // cells under pieces that don't fall
    const Ground& at(Cell cell) const;

    bool isPlain(Cell cell) const; // a colour tile without lock
    // Three in a row could lie there once everything that can go has gone.
    bool canMatchAt(Cell cell) const;
    bool canReachBottom(Cell cell) const;
    // Cells that new tiles can't get to: as the board starts, or for good.
    int unfedCount(bool forGood) const;
    bool hasMatchBeside(const OtherTileData& piece) const;

    // The places that a piece of this size takes when it is put into one of them.
    std::vector<Cell> mirrored(Cell cell, int rows = 1, int cols = 1) const;
    // For single pieces: all cells, the best ones first.
    std::vector<Cell> order(Layout layout, Random& random) const;
    // For walls and fields: about so many cells that make a whole figure together.
    std::vector<Cell> figure(Layout layout, int count, Random& random) const;

    // Puts a piece on each of its mirrored places, or nowhere. How many were placed.
    // What falls is mirrored only from side to side.
    int place(const OtherTileData& piece);
    void setSnow(Cell cell, int layers);
    void setLock(Cell cell, int lock);
    void setBomb(Cell cell, int kind);

    const std::vector<OtherTileData>& pieces() const { return _pieces; }
    void finish(LevelData& level) const; // grid and pieces

private:
    struct Ranked {
        double rank;
        Cell cell;
    };
    std::vector<Ranked> rankCells(Layout layout, double disorder, Random& random) const;

    Ground& ground(Cell cell) { return _ground[cell.i * _cols + cell.j]; }
    Cell mirror(Cell cell, int rows, int cols) const;
    OtherTileData turned(const OtherTileData& piece, Cell cell) const;
    bool fits(const OtherTileData& piece) const;
    void put(const OtherTileData& piece);
    bool isOpen(int i, int j) const { return at({i, j}).playable && !at({i, j}).isWall; }

    int _rows;
    int _cols;
    int _cellCount = 0;
    Symmetry _symmetry = Symmetry::none;
    std::vector<Ground> _ground;
    std::vector<OtherTileData> _pieces;
};
