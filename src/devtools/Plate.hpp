#pragma once

// A plain coloured rectangle for the makers' eyes, with round corners if wanted. Sizes are design units.

#include "platform/display/Image.hpp"

Ref<Image> createPlate(Point size, std::uint32_t color, double radius = 0);
