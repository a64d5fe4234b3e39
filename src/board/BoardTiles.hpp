#pragma once

// The tiles as they are seen: each follows what the rules say of it, in the same time.

#include "board/TileView.hpp"
#include "framework/Controller.hpp"
#include "rules/BoardShow.hpp"

class BoardEffects;
class LevelLayers;

class BoardTiles : public Controller {
public:
    BoardTiles(Stock& stock, LevelLayers& layers, BoardEffects& effects, Clock& clock)
        : _stock(stock), _layers(layers), _effects(effects), _clock(clock) {}

    TileView& view(const Tile& tile) const { return *_views[tile.slot]; }

    void onMade(const Tile& tile, Entry entry);
    void onFalls(const Tile& tile, Cell from);
    void onLands(const Tile& tile);
    void onSwap(const Tile& top, const Tile& below);
    void onGone(const Tile& tile, Exit exit);
    void onLockBroken(const Tile& tile);
    void onRecolored(const Tile& tile, int delay);
    void hop(const Tile& tile, double delay); // for joy
    void bringToFront(const Tile& tile);
    void stopHints();

private:
    void move(TileView& view, Point to, int steps, Easing easing);

    Stock& _stock;
    LevelLayers& _layers;
    BoardEffects& _effects;
    Clock& _clock;
    std::vector<Ref<TileView>> _views; // by the slots of the rules
    std::vector<Ref<TileView>> _spare;
};
