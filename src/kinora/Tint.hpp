#pragma once

// The colours of a keyframe, given to its picture once when it is made.

#include "kinora/Molds.hpp"
#include "platform/display/Image.hpp"

bool hasMultipler(const KeyframeMold& k);
std::uint32_t multiplerColor(const KeyframeMold& k);
void tint(Image& image, const KeyframeMold& k);
