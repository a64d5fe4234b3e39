/*
 * Converts between design and stage units from one stored scale factor, which has to be set before
 * the other functions are called.
 */
#include "framework/DeviceAdapt.hpp"

#include <stdexcept>

namespace DeviceAdapt {

static int factor = 0;

int scaleFactor() {
    if (!factor) throw std::logic_error("DEV: set DeviceAdapt.scaleFactor = scaleFactor in Main");
    return factor;
}

void setScaleFactor(int value) {
    factor = value;
}

double multiply() {
    const int f = scaleFactor();
    // The stage is 384 units wide per factor: with 2 that is 768, so one of the 1536 design units
    // is 0.5.
    return f == 2 ? 0.5 : f == 1 ? 0.25 : 1;
}

double adaptSize(double size) {
    return size * multiply();
}
double deAdaptSize(double size) {
    return size / multiply();
}
double adaptY(double y, double height) {
    // A 3:4 screen is 512 units high per factor. With factor 2, y = 512 on a stage 1366 high gives
    // 512 * 1366 / 1024 = 683.
    return y * height / (512 * scaleFactor());
}

} // namespace DeviceAdapt
