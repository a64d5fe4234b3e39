#pragma once

// A line that asks for a tap: it appears after so many seconds, and pulses from then on.

class DisplayObject;

void pulse(DisplayObject& line, double delay, double brightest = 1); // its opacity
