#pragma once

// How a change runs from 0 to 1.

using Easing = double (*)(double);

namespace Ease {

double linear(double t);
double in(double t); // cubic
double out(double t);
double inOut(double t);
double inBack(double t);  // draws back first
double outBack(double t); // overshoots, comes back
double inOutBack(double t);
double outElastic(double t);
double outBounce(double t);
double inOutSine(double t);

} // namespace Ease
