#pragma once

// How goal pieces and blockers answer their hits: what their tiles show, the butterflies that change seats, the baskets
// under the board, tiles that sink into socks, and the seeds of the evil flowers.

#include "board/TileView.hpp"
#include "framework/Controller.hpp"
#include "rules/Tile.hpp"

class BoardEffects;
class BoardTiles;
class ElementCounter;
class LevelLayers;
struct LevelData;

class BoardPieces : public Controller {
public:
    BoardPieces(Stock& stock, LevelLayers& layers, BoardTiles& tiles, BoardEffects& effects, Clock& clock)
        : _stock(stock), _layers(layers), _tiles(tiles), _effects(effects), _clock(clock) {}

    static bool hasChimneys(const LevelData& level);
    void createChimneys(const LevelData& level, Container& layer); // where drop-downs leave
    void placeChimneys(Point board, double scale);

    void onMade(const Tile& tile);
    void onCandleLit(const Tile& tile);
    void onBagHit(const Tile& tile);
    void onRockHit(const Tile& tile);
    void onFirecrackerLit(const Tile& tile);
    void onDropDownLeaves(const Tile& tile);
    void onTileFliesIntoSock(const Tile& sock, int colorNum, Cell from, int delay);
    void onSnowmanHit(const Tile& seat);
    void onSnowmanMoves(const Tile& from, const Tile& to, int steps);
    void onSnowmanLeaves(const Tile& seat);
    void onPropagatorHit(const Tile& tile, bool wasAwake);
    void onPropagatorWakes(const Tile& tile);
    void onPropagatorShoots(const Tile& tile, Cell target);
    void onMinionVanishes(const Tile& tile);

private:
    struct Snowman {
        int seat; // id of its tile
        Ref<Container> view;
        Ref<Movie> movie;
        Ref<ElementCounter> counter;
    };
    Snowman& snowman(const Tile& seat);
    void showSnowman(Snowman& snowman, const char* movie);

    Stock& _stock;
    LevelLayers& _layers;
    BoardTiles& _tiles;
    BoardEffects& _effects;
    Clock& _clock;
    std::vector<Snowman> _snowmen;
    std::vector<Ref<Movie>> _chimneys; // by columns; null where none is
    int _rowCount = 0;
};
