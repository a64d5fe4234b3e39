#pragma once

// What kind of screen the game runs on, and what its corners hide.

namespace DeviceInfo {

void init(int width, int height, double density); // pixels, dots per inch; once at start, after the scale factor
void initSafeZone(int width, int height);         // after each resize

bool isPhone();       // short side below 0.7 of the long one; everything else is a tablet
bool isPhoneLong();   // below 0.6
bool isiPhoneX();     // has a notch
double safeZoneTop(); // stage units
double safeZoneBottom();
double advertisementHeight(); // of a banner

} // namespace DeviceInfo
