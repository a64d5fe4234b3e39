/*
 * Finds points on a smooth curve by the distance covered, so that long and short sections are
 * passed at about the same speed.
 */
#include "board/FlightPath.hpp"

#include "base/MathUtils.hpp"

#include <cassert>

FlightPath::FlightPath(std::initializer_list<Point> points) {
    assert(points.size() >= 2 && points.size() <= MOST);
    for (const Point point : points) {
        if (_count > 0) _lengths[_count] = _lengths[_count - 1] + (point - _points[_count - 1]).length();
        _points[_count++] = point;
    }
}

Point FlightPath::at(double t) const {
    // With lengths 0, 30 and 40, t = 0.875 gives 35: k is 1 and the second section is half done.
    const double way = t * _lengths[_count - 1];
    int k = 0; // the last point that is passed
    while (k < _count - 2 && way > _lengths[k + 1]) ++k;
    const Point b = _points[k], c = _points[k + 1];
    // At either end the missing neighbour is mirrored from the section itself.
    const Point a = k > 0 ? _points[k - 1] : b + b - c;
    const Point d = k + 2 < _count ? _points[k + 2] : c + c - b;
    const double length = _lengths[k + 1] - _lengths[k];
    // Two equal points make a section of no length; 1 avoids dividing by zero.
    return between(a, b, c, d, length > 0 ? (way - _lengths[k]) / length : 1);
}

// Catmull-Rom
Point FlightPath::between(Point a, Point b, Point c, Point d, double t) {
    return (b * 2 + (c - a) * t + (a * 2 - b * 5 + c * 4 - d) * (t * t) + (b * 3 - a - c * 3 + d) * (t * t * t)) * 0.5;
}

FlightPath FlightPath::bent(Point from, Point to) {
    const int distance = int((to - from).length());
    // A distance of 200 and a draw of 25 shift the middle by 50, along x only.
    const double bend = MathUtils::getRandomInt(10, 35) / 100. * distance;
    const Point middle = (from + to) * 0.5;
    return {from, {middle.x + (MathUtils::getRandomInt(0, 1) ? -bend : bend), middle.y}, to};
}
