#pragma once

// Pixels as cairo has them: 32 bits each, alpha in the highest byte, colours premultiplied.

#include <cairo.h>
#include <cstdint>
#include <filesystem>
#include <memory>
#include <vector>

struct Picture {
    int width = 0;
    int height = 0;
    std::vector<uint32_t> pixels;

    Picture() = default;
    Picture(int width, int height) : width(width), height(height), pixels(size_t(width) * height) {}

    uint32_t* row(int y) { return pixels.data() + size_t(y) * width; }
    const uint32_t* row(int y) const { return pixels.data() + size_t(y) * width; }
    bool empty() const; // nothing to be seen
};

struct PixelRect {
    int x = 0, y = 0, width = 0, height = 0;
    bool operator==(const PixelRect&) const = default;
};

PixelRect visiblePart(const Picture& picture);
Picture cut(const Picture& picture, PixelRect part); // what lies outside of the picture is transparent

using Surface = std::unique_ptr<cairo_surface_t, decltype(&cairo_surface_destroy)>;
using Canvas = std::unique_ptr<cairo_t, decltype(&cairo_destroy)>;

Surface surfaceOf(Picture& picture); // draws into the picture's own pixels
Canvas canvasOn(Picture& picture);
void writePng(Picture& picture, const std::filesystem::path& file);
void writeJpeg(const Picture& picture, const std::filesystem::path& file); // an opaque one
