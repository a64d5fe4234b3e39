#pragma once

#include "base/Geometry.hpp"

class DisplayObject;

enum class TouchPhase { began, moved, ended, cancelled };

// One finger on the screen. It keeps reporting to the object on which it began, wherever it goes, and to all that
// contained this object then.
struct Touch {
    int finger = 0;
    TouchPhase phase = TouchPhase::began;
    Point point;                     // pixels of the screen
    Point previous;                  // where it was reported before
    DisplayObject* target = nullptr; // the innermost touched object, while it lives
    double time = 0;                 // seconds of the stage's clock

    bool isOver() const { return phase == TouchPhase::ended || phase == TouchPhase::cancelled; }
};
