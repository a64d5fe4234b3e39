#pragma once

// Random picks, distances and angles for everything that is only seen and heard.
// The board has a random stream of its own: what sparks draw here never changes a game.

#include "base/Geometry.hpp"
#include "base/Random.hpp"

#include <numbers>
#include <vector>

namespace MathUtils {

constexpr double DEGREE = std::numbers::pi / 180; // in radians

Random& random(); // the shared stream of pictures and sounds

int getRandomInt(int from, int to); // both ends included; the fraction is dropped toward zero
double getRandom(double from, double to);

// The direction from the second point to the first, in degrees from 0 to below 360, y growing downward.
double getAngle(double x1, double y1, double x2, double y2);

// An index drawn by percentages; 0 when they sum to less than the draw.
int getNumWithProbability2(const std::vector<double>& percentages);

} // namespace MathUtils
