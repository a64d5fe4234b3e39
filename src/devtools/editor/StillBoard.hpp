#pragma once

// A drawn level as it would lie there, without any movement: in the editor, small in the lists, and piece by piece in the
// tool panels.

#include "framework/View.hpp"
#include "rules/Cell.hpp"

class BoardEffects;
class BoardGround;
class BoardPieces;
class BoardTiles;
class LevelLayers;
class Stock;
struct EditingLevelData;

class StillBoard : public View {
public:
    explicit StillBoard(double blockSize, bool hasFrame = false); // of a cell, stage units
    ~StillBoard() override;

    void show(const EditingLevelData& drawing); // in place of what was shown
    Point centre(Cell cell) const;              // on its content, whose origin is the upper left corner

private:
    void onMake() override;
    void onDestroy() override;
    void clear();

    const double _blockSize;
    const bool _hasFrame;
    Owned<Clock> _clock; // of the pieces' movies: nobody lets it run
    std::unique_ptr<Stock> _stock;
    Owned<LevelLayers> _layers;
    Owned<BoardEffects> _effects;
    Owned<BoardTiles> _tiles;
    Owned<BoardPieces> _pieces;
    Owned<BoardGround> _ground;
};
