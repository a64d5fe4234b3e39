/*
 * Declares the listener that keeps one view for each living tile and moves it as the rules report.
 * Lit and starred states go straight to the view; the other events are worked out in the source
 * file. Views are found by the slot of their tile, so no search is needed.
 */
#pragma once

// The tiles as they are seen: each follows what the rules say of it, in the same time.

#include "board/TileView.hpp"
#include "framework/Controller.hpp"
#include "rules/BoardShow.hpp"

class BoardEffects;
class LevelLayers;

class BoardTiles : public Controller, public BoardShow {
public:
    BoardTiles(Stock& stock, LevelLayers& layers, BoardEffects& effects, Clock& clock)
        : _stock(stock), _layers(layers), _effects(effects), _clock(clock) {}

    // Doesn't check the slot: valid only from tileMade() to tileGone() of this tile.
    TileView& view(const Tile& tile) const { return *_views[tile.slot]; }

    void hop(const Tile& tile, double delay); // seconds
    void stopHints();

    void tileMade(const Tile& tile, Entry entry) override;
    void tileFalls(const Tile& tile, Cell from) override;
    void tileLands(const Tile& tile) override;
    void tileLoosens(const Tile& tile) override;
    void tilesSwap(const Tile& top, const Tile& below) override;
    void tileGone(const Tile& tile, Exit exit) override;
    void lockBroken(const Tile& tile) override;
    void tileRecolored(const Tile& tile, int delay) override;
    void pressRefused(const Tile& tile) override;
    void moveRefused(const Tile& tile, const Tile& obstacle, Cell way) override;
    void tileLit(const Tile& tile, bool on) override { view(tile).setLit(on); }
    void tileStarred(const Tile& tile, bool on) override { view(tile).setStarred(on); }

private:
    void grow(const Tile& tile, TileView& view);
    void glint(const Tile& tile);
    void putAway(TileView* view);
    void move(TileView& view, Point to, int steps, Easing easing);

    Stock& _stock;
    LevelLayers& _layers;
    BoardEffects& _effects;
    Clock& _clock;
    // Null where no tile lives at the moment.
    std::vector<Ref<TileView>> _views; // by the slots of the rules
    // Cleared views waiting for reuse. tileMade() makes a new one only when this is empty.
    PoolVector<Ref<TileView>> _spare;
};
