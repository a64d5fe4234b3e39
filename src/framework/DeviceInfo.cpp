#include "framework/DeviceInfo.hpp"

#include "framework/DeviceAdapt.hpp"

#include <algorithm>
#include <cmath>

namespace {

// Screens whose edges aren't all usable, by their pixels.
constexpr struct {
    int longSide, shortSide;
    bool hasNotch;
    int top, bottom; // pixels that are hidden
} KNOWN[] = {
    {2436, 1125, true, 132, 102}, {2688, 1242, true, 132, 102}, {1792, 828, true, 88, 68},
    {1624, 750, true, 88, 68},    {2732, 2048, false, 0, 40},   {2388, 1668, false, 0, 40},
};

double proportion = 1; // short to long side
bool hasNotch = false;
int hiddenTop = 0, hiddenBottom = 0, banner = 0; // pixels
double unit = 1;                                 // stage units of a pixel
bool isPortrait = true;

} // namespace

void DeviceInfo::init(int width, int height, double density) {
    const int longSide = std::max(width, height), shortSide = std::min(width, height);
    proportion = double(shortSide) / longSide;
    hasNotch = false;
    hiddenTop = hiddenBottom = 0;
    for (const auto& known : KNOWN)
        if (known.longSide == longSide && known.shortSide == shortSide)
            hasNotch = known.hasNotch, hiddenTop = known.top, hiddenBottom = known.bottom;
    // The advertisements' own measure: pixels of a screen with 160 dots per inch.
    banner = int(std::ceil((height * 160 / density <= 720 ? 50 : 90) * density / 160));
    initSafeZone(width, height);
}

void DeviceInfo::initSafeZone(int width, int height) {
    unit = adaptSize(1536) / width;
    isPortrait = width <= height;
}

bool DeviceInfo::isPhone() {
    return proportion < 0.7;
}
bool DeviceInfo::isPhoneLong() {
    return proportion < 0.6;
}
bool DeviceInfo::isiPhoneX() {
    return hasNotch;
}
double DeviceInfo::safeZoneTop() {
    return isPortrait ? hiddenTop * unit : 0;
}
double DeviceInfo::safeZoneBottom() {
    return isPortrait ? hiddenBottom * unit : 0;
}

double DeviceInfo::advertisementHeight() {
    return banner * unit;
}
