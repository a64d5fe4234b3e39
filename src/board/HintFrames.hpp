#pragma once

// The twinkling frame around the tiles of a possible move: open between two of them, closed around a single bomb.

#include "framework/Controller.hpp"
#include "platform/display/Image.hpp"
#include "rules/Cell.hpp"

class Container;
class Stock;

class HintFrames : public Controller {
public:
    HintFrames(Stock& stock, Container& layer, double blockSize)
        : _stock(stock), _layer(layer), _blockSize(blockSize) {}

    void show(Cell cell, const Cell* partner);
    void hide();
    void step() override;

private:
    struct Sparkle {
        Ref<Image> image;
        double scale, rotation; // of its own, besides the twinkle
        int phase;
        int step, steps;
    };
    void addFrame(Cell cell, double degrees, bool isClosed);
    void onDestroy() override { _sparkles.clear(); }

    Stock& _stock;
    Container& _layer;
    double _blockSize;
    std::vector<Sparkle> _sparkles;
};
