#pragma once

// How goal pieces and blockers answer their hits: what their tiles show, the butterflies that change seats, the baskets
// under the board, tiles that sink into socks, and the seeds of the evil flowers.

#include "board/TileView.hpp"
#include "framework/Controller.hpp"
#include "rules/BoardShow.hpp"

class BoardEffects;
class BoardTiles;
class ElementCounter;
class LevelLayers;
struct LevelData;

class BoardPieces : public Controller, public BoardShow {
public:
    BoardPieces(Stock& stock, LevelLayers& layers, BoardTiles& tiles, BoardEffects& effects, Clock& clock)
        : _stock(stock), _layers(layers), _tiles(tiles), _effects(effects), _clock(clock) {}

    static bool hasChimneys(const LevelData& level);
    void createChimneys(const LevelData& level, Container& layer); // where drop-downs leave
    void placeChimneys(Point board, double scale);

    void tileMade(const Tile& tile, Entry entry) override;
    void candleLit(const Tile& tile) override;
    void bagHit(const Tile& tile) override;
    void rockHit(const Tile& tile) override;
    void firecrackerLit(const Tile& tile) override;
    void dropDownLeaves(const Tile& tile) override;
    void tileFliesIntoSock(const Tile& sock, int colorNum, Cell from, int delay) override;
    void sockCounted(const Tile& sock) override;
    void snowmanHit(const Tile& seat) override;
    void snowmanMoves(const Tile& from, const Tile& to, int steps) override;
    void snowmanLeaves(const Tile& seat) override;
    void propagatorHit(const Tile& tile, bool wasAwake) override;
    void propagatorWakes(const Tile& tile) override;
    void propagatorShoots(const Tile& tile, Cell target) override;
    void minionVanishes(const Tile& tile) override;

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
