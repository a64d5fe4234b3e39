/*
 * Carries out one change over time. The chained calls only note what shall happen; Clock then
 * calls advance() once a step, which waits out the delay, reads the start values, and sets
 * properties, place and function from one eased progress. When advance() returns false, Clock
 * calls finish() for the completion function.
 */
#include "platform/time/Tween.hpp"

#include "platform/display/DisplayObject.hpp"
#include "platform/time/Clock.hpp"

#include <span>
#include <stdexcept>

namespace {

// Places at even distances on a smooth curve through the points: one cubic bezier from each to the next.
std::vector<Point> curve(const std::vector<Point>& points, double curviness) {
    constexpr int PIECES = 32; // straight ones, for each part of the curve
    std::vector<Point> line{points[0]};
    std::vector<double> lengths{0};
    const size_t last = points.size() - 1;
    // With curviness 1 and points at x = 0, 60 and 120, the slope is 20, so the handles of the
    // middle point lie at 40 and 80. With 0 they fall on the point itself, and the line is
    // straight.
    const auto slope = [&](size_t i) { // at an inner point, parallel to the way from its neighbour to the other one
        return (points[i + 1] - points[i - 1]) * (curviness / 6);
    };
    for (size_t i = 0; i < last; ++i) {
        const Point a = points[i], d = points[i + 1];
        Point b = a, c = d; // the handles; those of the ends lean towards the other one
        if (i > 0) b = a + slope(i);
        if (i + 1 < last) c = d - slope(i + 1);
        // Comes after c is known, and the last handle after b: each leans on the other.
        if (i == 0) b = (a + c) * 0.5;
        if (i + 1 == last) c = (d + b) * 0.5;
        for (int k = 1; k <= PIECES; ++k) {
            const double t = double(k) / PIECES, s = 1 - t;
            line.push_back(a * (s * s * s) + b * (3 * s * s * t) + c * (3 * s * t * t) + d * (t * t * t));
            lengths.push_back(lengths.back() + (line.back() - line[line.size() - 2]).length());
        }
    }
    std::vector<Point> places;
    // The bezier's own steps are uneven in length. This walks the measured line and picks as many
    // places at equal distances, so that equal progress covers equal ways. Pieces without length,
    // from points that coincide, must not divide.
    for (size_t i = 0, k = 0; i < line.size(); ++i) {
        const double length = lengths.back() * double(i) / double(line.size() - 1);
        while (k + 2 < line.size() && lengths[k + 1] < length) ++k;
        const double piece = lengths[k + 1] - lengths[k];
        places.push_back(line[k] + (line[k + 1] - line[k]) * (piece > 0 ? (length - lengths[k]) / piece : 0));
    }
    return places;
}

Point placeOn(const std::vector<Point>& places, double progress) { // beyond the ends it goes on straight
    const double at = progress * double(places.size() - 1);
    // With 65 places, progress 1.1 means place 70.4: the index stops at 63, and the last piece is
    // prolonged.
    const size_t i = size_t(std::clamp(at, 0.0, double(places.size() - 2)));
    return places[i] + (places[i + 1] - places[i]) * (at - double(i));
}

} // namespace

// Remembers the result of the cast. A target that is gone gives null without an exception.
DisplayObject* Tween::object() {
    if (!_object && _target && !(_object = dynamic_cast<DisplayObject*>(_target.get())))
        throw std::logic_error("Tween: only display objects have properties");
    return _object;
}

Tween& Tween::delay(double seconds) {
    _delay = int(std::lround(seconds * 60));
    return *this;
}

Tween& Tween::to(Property property, double value) {
    // Called for its check: a wrong target fails here, where the tween is set up, and not at some
    // later step.
    object();
    int i = 0;
    while (i < _changeCount && _changes[i].property != property) ++i;
    // A property named twice keeps its place and takes the later value, so the array with one
    // place for each property can't overflow.
    _changes[i] = {property, 0, value};
    _changeCount = std::max(_changeCount, i + 1);
    return *this;
}

Tween& Tween::flyThrough(std::vector<Point> points, double curviness) {
    object();
    _path = std::move(points);
    _curviness = curviness;
    return *this;
}

Tween& Tween::run(std::function<void(double)> set) {
    _run = std::move(set);
    return *this;
}

Tween& Tween::onComplete(Object* owner, std::function<void()> function) {
    _completeOwner = owner;
    _complete = std::move(function);
    return *this;
}

bool Tween::advance() {
    // Guards _object too, a plain pointer that is valid only as long as the target lives.
    if (!_target) return false;
    if (_delay > 0) {
        --_delay;
        return true;
    }
    const std::span changes(_changes.data(), size_t(_changeCount));
    if (_step == 0) {
        for (Change& change : changes) change.from = _object->get(change.property);
        if (!_path.empty()) {
            _path.insert(_path.begin(), _object->position());
            _path = curve(_path, _curviness);
        }
    }
    // The last step takes 1 and the exact end values, whatever the easing returns. Before it, from
    // 100 to 200 at progress 0.5 sets 150.
    const bool over = ++_step >= _steps;
    const double progress = over ? 1 : _easing(double(_step) / _steps);
    for (const Change& change : changes)
        _object->set(change.property, over ? change.to : change.from + (change.to - change.from) * progress);
    // After the properties, so a path wins over x and y.
    if (!_path.empty()) _object->setPosition(placeOn(_path, progress));
    if (_run) _run(progress);
    return !over;
}

void Tween::finish() { // not for a target that is gone
    if (_target && _complete && _completeOwner) _complete();
}
