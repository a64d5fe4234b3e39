#pragma once

// What lies under the tiles: the cells with the frame around them, the gifts, and the snow that hides these.

#include "framework/Controller.hpp"
#include "platform/display/Image.hpp"
#include "rules/BoardShow.hpp"
#include "rules/Gift.hpp"
#include "rules/Grid.hpp"

#include <array>

class LevelLayers;
class Stock;
struct LevelData;

class BoardGround : public Controller, public BoardShow {
public:
    BoardGround(Stock& stock, LevelLayers& layers, Clock& clock) : _stock(stock), _layers(layers), _clock(clock) {}

    void build(const LevelData& level);
    // The ends of the first row and of the last one: upper left, upper right, lower left, lower right.
    const std::array<Cell, 4>& corners() const { return _corners; }
    Ref<Container> takeGift(const Gift& gift); // for its flight; it is no longer ours

    void snowCleared(Cell cell, int left) override { showSnow(cell, left); }
    void giftMoves(const Gift& gift) override { pulse(view(gift).get()); }
    void giftFreed(const Gift& gift) override;

private:
    struct GiftView {
        Cell cell;
        Ref<Container> view; // two halves, around their middle
    };
    void addCell(Cell cell);
    void addFrame(const LevelData& level, Cell cell);
    void addGift(const Gift& gift);
    void showSnow(Cell cell, int layers);
    Ref<Container>& view(const Gift& gift);
    void pulse(Container* gift);

    Stock& _stock;
    LevelLayers& _layers;
    Clock& _clock;
    std::array<Cell, 4> _corners;
    Grid<Image*> _snow;
    std::vector<GiftView> _gifts;
};
