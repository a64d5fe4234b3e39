/*
 * Adds the banner's height, if room is kept for one, to the hidden strip at the bottom.
 */
#include "framework/DeviceUtils.hpp"

#include "framework/DeviceInfo.hpp"

double DeviceUtils::bannerHeight() {
    return (isBanner ? DeviceInfo::advertisementHeight() : 0) + DeviceInfo::safeZoneBottom();
}
