#pragma once

// What bombs send over the board: the arrows of cross bombs and the rays of colour bombs. Both keep to the times of the
// rules, which strike when they arrive.

#include "board/FlightPath.hpp"
#include "framework/Controller.hpp"
#include "kinora/Movie.hpp"
#include "platform/display/Image.hpp"
#include "rules/Cell.hpp"

class BoardEffects;
class LevelLayers;
class Stock;
class TileView;

class BombEffects : public Controller {
public:
    BombEffects(Stock& stock, LevelLayers& layers, BoardEffects& effects, Clock& clock)
        : _stock(stock), _layers(layers), _effects(effects), _clock(clock) {}

    void step() override; // before the rules'

    void onArrowStarts(int arrow, Direction direction, Cell from, Cell lane, bool isGliding);
    void onArrowHits(int arrow);
    void onArrowGone(int arrow);
    void onColorBombStarts(TileView& bomb);
    void onRayStarts(Cell from, Cell to, int delay, int steps);
    void onMoveToBombStarts(Point from, Cell to, int steps); // a spare move on its way to become a bomb
    void onBombMade(Cell cell);

private:
    struct Arrow {
        int id;
        Ref<Movie> movie;
        Point speed;    // stage units a step
        Point glide;    // the same while it glides to its lane
        int glideSteps; // left
    };
    struct Ray {
        Ref<Image> image;
        FlightPath path;
        int delay, step, steps;
    };
    struct SpareMove {
        Cell to;
        Ref<Image> image;
    };
    Arrow& arrow(int id);

    Stock& _stock;
    LevelLayers& _layers;
    BoardEffects& _effects;
    Clock& _clock;
    std::vector<Arrow> _arrows;
    std::vector<Ray> _rays;
    std::vector<SpareMove> _spareMoves;
};
