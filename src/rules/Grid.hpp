#pragma once

#include "rules/Cell.hpp"

#include <vector>

// The cells of a grid in the order in which every rule visits them: row by row from the top, each from the left.
class GridCells {
public:
    class Iterator {
    public:
        Iterator(int i, int colCount) : _cell{i, 0}, _colCount(colCount) {}
        Cell operator*() const { return _cell; }
        Iterator& operator++() {
            if (++_cell.j == _colCount) _cell = {_cell.i + 1, 0};
            return *this;
        }
        bool operator!=(const Iterator& other) const { return _cell != other._cell; }

    private:
        Cell _cell;
        int _colCount;
    };

    GridCells(int rowCount, int colCount) : _rowCount(colCount > 0 ? rowCount : 0), _colCount(colCount) {}
    Iterator begin() const { return {0, _colCount}; }
    Iterator end() const { return {_rowCount, _colCount}; }

private:
    int _rowCount;
    int _colCount;
};

// A board-sized grid. Every cell outside it reads as empty, so that rules need no edges.
template <class T> class Grid {
public:
    Grid() = default;
    Grid(int rows, int cols) : _rowCount(rows), _colCount(cols), _cells(rows * cols) {}

    int rowCount() const { return _rowCount; }
    int colCount() const { return _colCount; }
    GridCells cells() const { return {_rowCount, _colCount}; }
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
