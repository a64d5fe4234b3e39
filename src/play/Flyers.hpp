#pragma once

// What flies over the whole screen: collected things on their way to the goals panel, and lit rockets.
// They move on the global clock, so what has started arrives also while the level is paused.

#include "base/EventSender.hpp"
#include "board/FlightPath.hpp"
#include "framework/Controller.hpp"
#include "rules/BoardShow.hpp"

class Container;
class Stock;

class Flyers : public Controller, public Animatable {
public:
    Flyers(Stock& stock, Container& layer, double blockSize) : _stock(stock), _layer(layer), _blockSize(blockSize) {}

    // Stage units. A gift brings its own picture. What would cover another tile while it waits is seen once it takes off.
    void flyToGoal(const Flight& flight, Point from, Point to, const Ref<Container>& gift, bool isCovering);
    void flyRocket(int kind, Point from);

    EventSender<Flyers, int> landedEvent{this};  // at the goal of this kind
    EventSender<Flyers, Point> burstEvent{this}; // a rocket, there

    void advanceTime(double seconds) override;

private:
    struct Flyer {
        Ref<DisplayObject> view;
        FlightPath path;
        int kind;
        int steps;             // of the flight
        double growsTo;        // of its first size
        int delay = 0;         // steps, before it starts
        bool isRocket = false; // turns as it flies
        int step = 0;
        double grown = 1; // so far
    };
    Ref<DisplayObject> createPicture(int kind);
    void onMake() override;
    void onDestroy() override;
    void end(Flyer& flyer);

    Stock& _stock;
    Container& _layer;
    double _blockSize;
    std::vector<Flyer> _flyers;
};
