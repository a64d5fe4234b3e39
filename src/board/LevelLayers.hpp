#pragma once

// The layers that a level is drawn in, from bottom to top. Those of the board have their origin at the board's upper left
// corner, the menu's and the notices' at that of the stage.

#include "platform/display/Container.hpp"
#include "platform/display/MeshBatch.hpp"
#include "rules/Cell.hpp"

class LevelLayers : public Object {
public:
    LevelLayers(Container& root, double blockSize);

    // On the board's layers.
    const double blockSize; // of a cell, stage units
    Point centre(Cell cell) const { return centre(cell.i, cell.j); }
    Point centre(double row, double column) const { return {(column + 0.5) * blockSize, (row + 0.5) * blockSize}; }

    Ref<Container> container; // holds all of them
    Ref<MeshBatch> frame;     // around the playable cells
    Ref<MeshBatch> tileBack;  // the cells
    Ref<Container> gift;      // what lies under the snow
    Ref<Container> snow;
    Ref<Container> tile;
    Ref<Container> effect;
    Ref<Container> gameMenu;
    Ref<Container> score; // also hints, and what strikes the board
    Ref<Container> shuffling;
    Ref<Container> bomb; // explosions

    void place(Point board, double scale); // the board's layers

private:
    void onDestroy() override { container->destroy(); }
};
