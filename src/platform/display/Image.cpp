/*
 * Draws one rectangle of a page as four vertices. setTexture works out the page coordinates once,
 * and draw joins them with this frame's matrix, colour and look. The constructor goes through
 * setTexture, which refuses null, so the other methods use _texture without asking.
 */
#include "platform/display/Image.hpp"

#include "platform/display/Quad.hpp"

#include <stdexcept>

void Image::setTexture(TextureRef texture) {
    if (!texture) throw std::logic_error("Image " + name() + ": no texture");
    _texture = std::move(texture);
    const Texture& t = *_texture;
    _u[0] = pageCoordinate(t.x, t.page->width()), _u[1] = pageCoordinate(t.x + t.width, t.page->width());
    _v[0] = pageCoordinate(t.y, t.page->height()), _v[1] = pageCoordinate(t.y + t.height, t.page->height());
}

void Image::draw(Painter& painter, const DrawState& parent) {
    updateWorld(parent);
    const Texture& t = *_texture;
    std::uint8_t slot;
    Vertex* v = painter.quads(*t.page, 1, slot);
    // Added once, however many of the three ask for grey.
    if (parent.grey || isGrey() || _look.grey) slot += 16;
    const std::uint32_t color = premultiplied(_color, parent.alpha * alpha());
    const auto [u0, u1] = _u;
    const auto [v0, v1] = _v;
    // (ax, bx) is the upper edge on the screen and (cy, dy) the left one; the corners are sums of
    // them, so no further matrix products are needed.
    const float ax = float(_world.a * t.width), bx = float(_world.b * t.width);
    const float cy = float(_world.c * t.height), dy = float(_world.d * t.height);
    const float x = float(_world.tx), y = float(_world.ty);
    const std::int8_t* o = _look.offset;
    v[0] = {x, y, u0, v0, color, {o[0], o[1], o[2]}, slot};
    v[1] = {x + ax, y + bx, u1, v0, color, {o[0], o[1], o[2]}, slot};
    v[2] = {x + cy, y + dy, u0, v1, color, {o[0], o[1], o[2]}, slot};
    v[3] = {x + ax + cy, y + bx + dy, u1, v1, color, {o[0], o[1], o[2]}, slot};
}
