/*
 * Maps the share of time that has passed to the share of the change that is done. The "out" forms
 * mirror the "in" forms, and the "inOut" forms join two halves that meet at 0.5.
 */
#include "platform/time/Easing.hpp"

#include <cmath>
#include <numbers>

namespace Ease {

constexpr double BACK = 1.70158; // overshoots by a tenth

double linear(double t) {
    return t;
}
double in(double t) {
    return t * t * t;
}
double out(double t) {
    return 1 - in(1 - t);
}
double inOut(double t) {
    return t < 0.5 ? in(2 * t) / 2 : 1 - in(2 - 2 * t) / 2;
}
// Below zero at first: at t = 0.5 it gives about -0.088.
double inBack(double t) {
    return t * t * ((BACK + 1) * t - BACK);
}
double outBack(double t) {
    return 1 - inBack(1 - t);
}
double inOutBack(double t) {
    return t < 0.5 ? inBack(2 * t) / 2 : 1 - inBack(2 - 2 * t) / 2;
}

double outElastic(double t) {
    // The formula would end near 1.0005, so the ends are given exactly.
    if (t <= 0 || t >= 1) return t <= 0 ? 0 : 1;
    constexpr double period = 0.3;
    return std::pow(2, -10 * t) * std::sin((t - period / 4) * 2 * std::numbers::pi / period) + 1;
}

// Four parabolas that meet at 1, with low points at 0.75, 0.9375 and 0.984375.
double outBounce(double t) {
    constexpr double k = 7.5625, d = 2.75;
    if (t < 1 / d) return k * t * t;
    if (t < 2 / d) return t -= 1.5 / d, k * t * t + 0.75;
    if (t < 2.5 / d) return t -= 2.25 / d, k * t * t + 0.9375;
    return t -= 2.625 / d, k * t * t + 0.984375;
}

double inOutSine(double t) {
    return (1 - std::cos(t * std::numbers::pi)) / 2;
}

} // namespace Ease
