#pragma once

#include "rules/Cell.hpp"

#include <vector>

// A board-sized grid. Every cell outside it reads as empty, so that rules need no edges.
template <class T> class Grid {
public:
    Grid() = default;
    Grid(int rows, int cols) : _rowCount(rows), _colCount(cols), _cells(rows * cols) {}

    int rowCount() const { return _rowCount; }
    int colCount() const { return _colCount; }
    bool contains(int i, int j) const { return unsigned(i) < unsigned(_rowCount) && unsigned(j) < unsigned(_colCount); }

    T getValue(int i, int j) const { return contains(i, j) ? _cells[i * _colCount + j] : T{}; }
    T getValue(Cell cell) const { return getValue(cell.i, cell.j); }
    void setValue(int i, int j, T value) { _cells[i * _colCount + j] = value; }
    void setValue(Cell cell, T value) { setValue(cell.i, cell.j, value); }

private:
    int _rowCount = 0;
    int _colCount = 0;
    std::vector<T> _cells;
};
