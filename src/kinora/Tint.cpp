#include "kinora/Tint.hpp"

bool hasMultipler(const KeyframeMold& k) {
    return k.multipler[0] != 1 || k.multipler[1] != 1 || k.multipler[2] != 1;
}

std::uint32_t multiplerColor(const KeyframeMold& k) {
    std::uint32_t rgb = 0;
    for (const double m : k.multipler) rgb = rgb << 8 | std::uint32_t(std::clamp(int(255 * m), 0, 255));
    return rgb;
}

void tint(Image& image, const KeyframeMold& k) {
    if (hasMultipler(k)) {
        image.setColor(multiplerColor(k));
        Look look;
        for (int i = 0; i < 3; ++i) look.offset[i] = std::int8_t(std::clamp(k.offset[i], -1.0, 1.0) * 127);
        image.setLook(look);
    } else if (!k.tintColor.empty() && k.tintColor != "0xFFFFFF") {
        image.setColor(std::uint32_t(std::strtoul(k.tintColor.c_str() + 1, nullptr, 16)));
    }
}
