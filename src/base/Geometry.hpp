#pragma once

// Points, rectangles and the 2 x 3 matrix of everything that is drawn. y grows downward.

#include <algorithm>
#include <cmath>

struct Point {
    double x = 0;
    double y = 0;

    friend bool operator==(const Point&, const Point&) = default;
    friend Point operator+(Point a, Point b) { return {a.x + b.x, a.y + b.y}; }
    friend Point operator-(Point a, Point b) { return {a.x - b.x, a.y - b.y}; }
    friend Point operator*(Point a, double f) { return {a.x * f, a.y * f}; }
    double length() const { return std::hypot(x, y); }
};

struct Rect {
    double x = 0;
    double y = 0;
    double width = 0;
    double height = 0;

    friend bool operator==(const Rect&, const Rect&) = default;
    double right() const { return x + width; }
    double bottom() const { return y + height; }
    bool isEmpty() const { return width <= 0 || height <= 0; }
    bool contains(Point p) const { return p.x >= x && p.x < right() && p.y >= y && p.y < bottom(); }
    Rect united(const Rect& r) const {
        const double l = std::min(x, r.x), t = std::min(y, r.y);
        return {l, t, std::max(right(), r.right()) - l, std::max(bottom(), r.bottom()) - t};
    }
    Rect intersected(const Rect& r) const {
        const double l = std::max(x, r.x), t = std::max(y, r.y);
        return {l, t, std::max(0.0, std::min(right(), r.right()) - l),
                std::max(0.0, std::min(bottom(), r.bottom()) - t)};
    }
};

// x' = a x + c y + tx, y' = b x + d y + ty
struct Matrix {
    double a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

    friend bool operator==(const Matrix&, const Matrix&) = default;
    Point operator*(Point p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
    // This one applied after m.
    Matrix operator*(const Matrix& m) const {
        return {a * m.a + c * m.b, b * m.a + d * m.b,        a * m.c + c * m.d,
                b * m.c + d * m.d, a * m.tx + c * m.ty + tx, b * m.tx + d * m.ty + ty};
    }
    // This one applied after {scaleX, 0, 0, scaleY, at.x, at.y}: the same in half the time.
    Matrix scaled(double scaleX, double scaleY, Point at) const {
        const Point moved = *this * at;
        return {a * scaleX, b * scaleX, c * scaleY, d * scaleY, moved.x, moved.y};
    }
    double determinant() const { return a * d - b * c; }
    // The identity for a matrix that flattens everything.
    Matrix inverted() const {
        const double det = determinant();
        if (det == 0) return {};
        return {d / det, -b / det, -c / det, a / det, (c * ty - d * tx) / det, (b * tx - a * ty) / det};
    }
    // The smallest upright rectangle around r after this matrix.
    Rect bounds(const Rect& r) const {
        const Point p[4] = {*this * Point{r.x, r.y}, *this * Point{r.right(), r.y}, *this * Point{r.x, r.bottom()},
                            *this * Point{r.right(), r.bottom()}};
        double l = p[0].x, t = p[0].y, rr = l, bb = t;
        for (const Point& q : p) {
            l = std::min(l, q.x), t = std::min(t, q.y);
            rr = std::max(rr, q.x), bb = std::max(bb, q.y);
        }
        return {l, t, rr - l, bb - t};
    }
};
