#pragma once

// A look to be given to a display object later: Transform{.x = 100, .y = 40, .scale = 0.8}. What isn't set stays.

#include "platform/display/Container.hpp"

#include <limits>

struct Transform {
    static constexpr double UNSET = std::numeric_limits<double>::quiet_NaN();
    static constexpr std::uint32_t DEFAULT_COLOR = 1;

    double x = UNSET; // design units
    double y = UNSET;
    double scale = UNSET;
    double scaleX = UNSET; // wins over scale
    double scaleY = UNSET;
    double width = UNSET; // stage units; wins over the scales
    double height = UNSET;
    double rotation = UNSET; // radians
    double alpha = UNSET;
    std::uint32_t color = DEFAULT_COLOR; // of texts; 1 leaves it
    bool adaptPosition = true;           // false: x and y are stage units
    int textMaxWidth = -1;               // design units; -1 leaves it

    static void set(DisplayObject& object, const Transform& look);

    // Into another parent, on top of its children, without moving on the screen.
    static void moveToAnotherParent(const Ref<DisplayObject>& object, Container& target);
};
