#include "base/MathUtils.hpp"

#include <numbers>

namespace MathUtils {

Random& random() {
    static Random stream;
    return stream;
}

int getRandomInt(int from, int to) {
    return from == to ? from : int(from + (double(to) + 1 - from) * random().unit());
}

double getRandom(double from, double to) {
    return from == to ? from : from + (to - from) * random().unit();
}

double getAngle(double x1, double y1, double x2, double y2) {
    const double angle = std::atan2(y1 - y2, x1 - x2) * 180 / std::numbers::pi;
    if (angle == 0) return 0; // also for -0
    return angle < 0 ? angle + 360 : angle;
}

int getNumWithProbability2(const std::vector<double>& percentages) {
    const double draw = random().unit() * 100;
    double sum = 0;
    for (size_t i = 0; i < percentages.size(); ++i)
        if ((sum += percentages[i]) >= draw) return int(i);
    return 0;
}

} // namespace MathUtils
