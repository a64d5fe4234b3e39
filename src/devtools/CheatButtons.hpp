#pragma once

// The makers' buttons stand in a grid, column by column. A panel of the overlay and a dialog list them in the same way.

#include "base/Geometry.hpp"
#include "base/Object.hpp"

#include <functional>
#include <string>

class Container;

// Of the captions; they only group the buttons.
enum CheatColor : std::uint32_t {
    TXT_BLACK = 0x000000,
    TXT_BROWN = 0x993333,
    TXT_VIOLET = 0x9900cc,
    TXT_BLUE = 0x0066cc,
};

class CheatButtons {
protected:
    struct Grid {
        Point first, pitch; // design units
        double scale;       // of the buttons
    };
    explicit CheatButtons(Grid grid) : _grid(grid) {}

    void createNewButton(const std::string& caption, CheatColor color, std::function<void()> onTouched);
    Point getButtonPosition() const; // of the next one, design units
    void addSeparator() { iteratorY += 0.5; }
    void addNewColumn() { ++iteratorX, iteratorY = 0; }

    virtual Object* buttonsOwner() = 0; // with whom their actions end
    virtual Container& buttonsPlace() = 0;

    double iteratorX = 0, iteratorY = 0; // column and row of the next button

private:
    const Grid _grid;
};
