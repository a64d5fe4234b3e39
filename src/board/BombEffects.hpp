#pragma once

// What bombs do to the board: explosions, the arrows of cross bombs and the rays of colour bombs. Arrows and rays keep to
// the times of the rules, which strike when they arrive.

#include "board/FlightPath.hpp"
#include "framework/Controller.hpp"
#include "kinora/Movie.hpp"
#include "platform/display/Image.hpp"
#include "rules/BoardShow.hpp"

class BoardEffects;
class BoardTiles;
class LevelLayers;
class Stock;

class BombEffects : public Controller, public BoardShow {
public:
    BombEffects(Stock& stock, LevelLayers& layers, BoardTiles& tiles, BoardEffects& effects, Clock& clock)
        : _stock(stock), _layers(layers), _tiles(tiles), _effects(effects), _clock(clock) {}

    void step() override; // before the rules'

    void throwMove(Point from, Cell to, int steps); // a spare one, which becomes a bomb there

    void tileMade(const Tile& tile, Entry entry) override;
    void bombExplodes(Cell cell, bool isBig) override;
    void crossBombExplodes(Cell cell) override;
    void arrowStarts(int arrow, Direction direction, Cell from, Cell lane, bool isGliding) override;
    void arrowHits(int arrow, const Tile& tile) override;
    void arrowGone(int arrow) override;
    void colorBombStarts(const Tile& bomb) override;
    void rayStarts(Cell from, Cell to, int delay, int steps) override;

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
    BoardTiles& _tiles;
    BoardEffects& _effects;
    Clock& _clock;
    PoolVector<Arrow> _arrows;
    PoolVector<Ray> _rays;
    std::vector<SpareMove> _spareMoves;
};
