#pragma once

#include "platform/display/Painter.hpp"

#include <span>

// A textured quad in the coordinates of its owner: what mesh batches and texts are made of.
struct Quad {
    float x[4], y[4];         // upper left, upper right, lower left, lower right
    std::uint16_t u[2], v[2]; // left and right, top and bottom
    std::uint32_t color = 0xffffff;
    float alpha = 1;
    Look look;

    // The texture after m.
    static Quad of(const Texture& texture, const Matrix& m);
};

inline std::uint16_t pageCoordinate(float pixel, int size) {
    return std::uint16_t(pixel / float(size) * 65535 + 0.5f);
}

std::uint32_t multiplied(std::uint32_t rgb, std::uint32_t tint);

// Draws them all, each tinted with color besides its own tint.
void drawQuads(Painter&, TexturePage&, std::span<const Quad>, const Matrix& world, std::uint32_t color, float alpha,
               bool grey);
