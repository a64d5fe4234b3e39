#pragma once

// The room that the banner advertisement takes at the bottom.

namespace DeviceUtils {

inline bool isBanner = true; // room is kept for it, whether or not this machine shows one
double bannerHeight();       // stage units, with the safe zone below it

} // namespace DeviceUtils
