#pragma once

// Turns a finger on the board into presses, swipes and releases of cells. One finger plays at a time.

#include "framework/Controller.hpp"
#include "platform/display/Image.hpp"

class GameLocation;

class BoardTouches : public Controller {
public:
    BoardTouches(GameLocation& level, Ref<Image> area) : _level(level), _area(std::move(area)) {}

private:
    static constexpr double MIN_DISTANCE_FOR_SWIPE = 40; // design units

    void onMake() override;
    void onTouch(DisplayObject*, const Touch& touch);

    GameLocation& _level;
    Ref<Image> _area; // covers the board, without being seen
    int _finger = -1;
    Point _start;
};
