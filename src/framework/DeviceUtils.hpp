#pragma once

// The room that the banner advertisement takes at the bottom.

namespace DeviceUtils {

inline bool isBanner = false; // room is kept for it
double bannerHeight();        // stage units, with the safe zone below it

} // namespace DeviceUtils
