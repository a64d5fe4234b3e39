#pragma once

// Layouts are written for a stage 1536 design units wide. The stage has 384 units for each step of the scale factor,
// which start-up chooses by the height of the screen; the art comes in the same factors.

namespace DeviceAdapt {

int scaleFactor(); // 4, 2 or 1; throws before start-up has set it
void setScaleFactor(int factor);

double multiply();                      // stage units of one design unit
double adaptSize(double size);          // from design to stage units
double deAdaptSize(double size);        // and back
double adaptY(double y, double height); // a place on a screen of 3:4, moved in proportion to a stage of that height

} // namespace DeviceAdapt

using DeviceAdapt::adaptSize;
