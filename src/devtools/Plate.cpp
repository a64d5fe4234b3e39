/*
 * Makes a white texture and lets the image's colour tint it. Square plates stretch a single pixel;
 * round ones are drawn pixel by pixel at their full size.
 */
#include "devtools/Plate.hpp"

#include "framework/DeviceAdapt.hpp"

#include <cmath>

Ref<Image> createPlate(Point size, std::uint32_t color, double radius) {
    const Point full = size * DeviceAdapt::multiply();
    const double round = adaptSize(radius);
    Pixels pixels{1, 1, std::vector<std::uint8_t>(4, 255)}; // stretched, unless it has corners
    if (round > 0) {
        pixels = {int(full.x), int(full.y), {}};
        for (int y = 0; y < pixels.height; ++y)
            for (int x = 0; x < pixels.width; ++x) {
                // How far the pixel's centre reaches into a corner, 0 elsewhere. With a radius of
                // 10, pixel (0, 0) gives 9.5 both ways, a distance of 13.4 and no cover.
                const double beyondX = std::max({round - x - 0.5, x + 0.5 - pixels.width + round, 0.});
                const double beyondY = std::max({round - y - 0.5, y + 0.5 - pixels.height + round, 0.});
                const double cover = std::clamp(round - std::hypot(beyondX, beyondY) + 0.5, 0., 1.);
                pixels.data.insert(pixels.data.end(), 4, std::uint8_t(255 * cover));
            }
    }
    // Read before the pixels are moved away.
    const int width = pixels.width, height = pixels.height;
    const auto page = std::make_shared<TexturePage>(width, height, [pixels = std::move(pixels)] { return pixels; });
    const auto plate = make<Image>(Texture::whole(page));
    plate->setColor(color);
    plate->setWidth(full.x);
    plate->setHeight(full.y);
    return plate;
}
