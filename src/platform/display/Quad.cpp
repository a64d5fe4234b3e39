/*
 * Makes quads from texture regions and writes them as vertices into the painter's array. The world
 * matrix is applied here and not in the shader, so quads of objects with different matrices can
 * share one draw call.
 */
#include "platform/display/Quad.hpp"

std::uint32_t multiplied(std::uint32_t a, std::uint32_t b) {
    if (a == 0xffffff) return b;
    if (b == 0xffffff) return a;
    // Rounds to the nearest step: 128 times 128 gives (16384 + 127) / 255 = 64.
    const auto channel = [&](int shift) { return ((a >> shift & 0xff) * (b >> shift & 0xff) + 127) / 255 << shift; };
    return channel(16) | channel(8) | channel(0);
}

Quad Quad::of(const Texture& t, const Matrix& m) {
    Quad quad;
    for (int i = 0; i < 4; ++i) {
        // Bit 0 of the corner means right and bit 1 means lower, the order that the painter's
        // indices expect.
        const Point p = m * Point{i & 1 ? t.width : 0.0, i & 2 ? t.height : 0.0};
        quad.x[i] = float(p.x), quad.y[i] = float(p.y);
    }
    for (int i = 0; i < 2; ++i) {
        quad.u[i] = pageCoordinate(t.x + (i ? t.width : 0), t.page->width());
        quad.v[i] = pageCoordinate(t.y + (i ? t.height : 0), t.page->height());
    }
    return quad;
}

void drawQuads(Painter& painter, TexturePage& page, std::span<const Quad> quads, const Matrix& world,
               std::uint32_t color, float alpha, bool grey) {
    for (size_t done = 0; done < quads.size();) {
        // The painter has room for QUADS at once, so 20000 quads go as 16384 and 3616. The slot is
        // asked for each time, since a flush in between may change it.
        const size_t count = std::min<size_t>(quads.size() - done, Painter::QUADS);
        std::uint8_t slot;
        Vertex* v = painter.quads(page, int(count), slot);
        for (const Quad* q = quads.data() + done; q != quads.data() + done + count; ++q) {
            const std::uint32_t tint = premultiplied(multiplied(q->color, color), q->alpha * alpha);
            const std::uint8_t where = slot + (grey || q->look.grey ? 16 : 0);
            for (int i = 0; i < 4; ++i, ++v) {
                v->x = float(world.a * q->x[i] + world.c * q->y[i] + world.tx);
                v->y = float(world.b * q->x[i] + world.d * q->y[i] + world.ty);
                v->u = q->u[i & 1], v->v = q->v[i >> 1];
                v->color = tint;
                std::copy_n(q->look.offset, 3, v->offset);
                v->page = where;
            }
        }
        done += count;
    }
}
