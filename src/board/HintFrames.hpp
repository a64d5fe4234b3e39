#pragma once

// The twinkling frame around the tiles of a possible move: open between two of them, closed around a single bomb.

#include "framework/Controller.hpp"
#include "platform/display/Image.hpp"
#include "rules/Cell.hpp"

class LevelLayers;
class Stock;

class HintFrames : public Controller {
public:
    HintFrames(Stock& stock, LevelLayers& layers) : _stock(stock), _layers(layers) {}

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
    LevelLayers& _layers;
    std::vector<Sparkle> _sparkles;
};
