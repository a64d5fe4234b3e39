#pragma once

// Where the levels of the map stand: eleven places that repeat, on a way that swings down and up again. All in stage
// units, from the left edge of the map. The heights follow those of the stage.

#include "base/Geometry.hpp"

#include <array>

class LevelPosData {
public:
    LevelPosData();

    double scale() const { return _scale; } // of flowers and garland, by the device
    Point getButtonPoint(int level) const;  // the row begins a few places before the first level, and never ends
    static bool isTop(int level);           // this one and the next are the highest of the pattern
    Point getFBIconPositionByNumber(int doneLevel) const; // of a player's face: it waits at the next level

private:
    std::array<Point, 11> _points;
    double _scale;
};
