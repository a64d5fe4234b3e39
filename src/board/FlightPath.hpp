#pragma once

// A smooth way through up to five points, at an even speed.

#include "base/Geometry.hpp"

#include <array>
#include <initializer_list>

class FlightPath {
public:
    FlightPath() = default;
    FlightPath(std::initializer_list<Point> points);

    Point at(double t) const; // 0 to 1
    // On the way from b to c, which comes from a and goes on to d.
    static Point between(Point a, Point b, Point c, Point d, double t);

    // From one point to another, bent to one side: to the left or to the right, by chance.
    static FlightPath bent(Point from, Point to);

private:
    static constexpr int MOST = 5;
    std::array<Point, MOST> _points{};
    std::array<double, MOST> _lengths{}; // from the start to each point, along straight lines
    int _count = 0;
};
