#pragma once

// What bombs do to the board: explosions, the arrows of cross bombs and the rays of colour bombs. Arrows and rays keep to
// the times of the rules, which strike when they arrive.

#include "board/FlightPath.hpp"
#include "framework/Controller.hpp"
#include "kinora/Movie.hpp"
#include "platform/display/Image.hpp"
#include "rules/BoardShow.hpp"

#include <array>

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
    void bombExplodes(Cell cell, bool isPaired) override;
    void bombPairExplodes(Cell a, Cell b) override;
    void bombPops(Cell cell) override;
    void crossBombExplodes(Cell cell, bool isPaired) override;
    void arrowStarts(int arrow, Direction direction, Cell from, Cell lane, bool isGliding) override;
    void arrowHits(int arrow, const Tile& tile) override;
    void arrowGone(int arrow) override;
    void colorBombStarts(const Tile& bomb, int partner) override;
    void rayStarts(Cell from, const Tile& to, int delay, int steps) override;

private:
    struct Arrow {
        int id;
        Ref<Movie> movie;
        Point speed;    // stage units a step
        Point glide;    // the same while it glides to its lane
        int glideSteps; // left
    };
    struct Ray {
        std::array<Ref<Image>, 8> images; // its head, then its tail
        FlightPath path;
        int delay, steps;
        int step = 0;
    };
    struct SpareMove {
        Cell to;
        Ref<Image> image;
    };
    void explodeInFinale(Cell cell);
    Arrow& arrow(int id);
    bool fly(Ray& ray); // false once it's over

    Stock& _stock;
    LevelLayers& _layers;
    BoardTiles& _tiles;
    BoardEffects& _effects;
    Clock& _clock;
    PoolVector<Arrow> _arrows;
    PoolVector<Ray> _rays;
    int _rayHead = 0; // kind of the bomb that the rays carry, or 0
    std::vector<SpareMove> _spareMoves;
};
