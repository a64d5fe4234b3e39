#pragma once

// A change over time: properties of a display object, a flight along a curve, or a function of the progress.
// Start values are read when the tween begins to move, after its delay.
//
//     clock.tween(icon, 0.4, Ease::outBack).delay(0.1).moveTo(200, 80).scaleTo(1).onComplete(this, [this] { open(); });

#include "base/Geometry.hpp"
#include "base/Object.hpp"
#include "platform/time/Easing.hpp"

#include <array>
#include <functional>

class DisplayObject;

enum class Property : char { x, y, scaleX, scaleY, rotation, skewX, skewY, alpha, width, height };

class Tween : public Pooled {
public:
    Tween() = default; // moves nothing, and is over
    Tween(Object* target, int steps, Easing easing) : _target(target), _steps(steps), _easing(easing) {}

    Tween& delay(double seconds);
    Tween& to(Property property, double value); // the target is a display object
    Tween& moveTo(double x, double y) { return to(Property::x, x).to(Property::y, y); }
    Tween& scaleTo(double scale) { return to(Property::scaleX, scale).to(Property::scaleY, scale); }
    Tween& fadeTo(double alpha) { return to(Property::alpha, alpha); }
    // From where it stands through all points to the last, at even speed. Curviness 0 goes straight from one to the next,
    // 1 is round, more swings out wider.
    Tween& flyThrough(std::vector<Point> points, double curviness = 1);
    // Calls set with the eased progress, 0 to 1 (beyond it where the easing overshoots).
    Tween& run(std::function<void(double)> set);
    Tween& onComplete(Object* owner, std::function<void()> function);

private:
    friend class Clock;
    struct Change {
        Property property;
        double from;
        double to;
    };
    bool isEmpty() const { return !_steps; }
    bool advance(); // false when it is over
    void finish();
    DisplayObject* object();

    Link<Object> _target;
    DisplayObject* _object = nullptr;  // the target, when properties change
    std::array<Change, 10> _changes{}; // one for each property
    int _changeCount = 0;
    std::vector<Point> _path; // the points, once it moves places at even distances
    double _curviness = 0;
    std::function<void(double)> _run;
    Link<Object> _completeOwner;
    std::function<void()> _complete;
    int _delay = 0;
    int _step = 0;
    int _steps = 0;
    Easing _easing = nullptr;
    bool _removed = false;
};
