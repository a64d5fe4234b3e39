/*
 * Gathers quads of a single page in the batch's own coordinates and draws them in one call. The
 * first part with a page settles which page it is; a part's placement, colour, opacity and
 * greyness are worked into its quads on joining. The extent grows with each quad, which keeps
 * upright bounds cheap.
 */
#include "platform/display/MeshBatch.hpp"

#include "platform/display/Image.hpp"

#include <span>
#include <stdexcept>

namespace {

Rect extent(std::span<const Quad> quads, const Matrix& m) {
    if (quads.empty()) return {m.tx, m.ty, 0, 0};
    double l = 1e300, t = 1e300, r = -1e300, b = -1e300;
    for (const Quad& q : quads)
        for (int i = 0; i < 4; ++i) {
            const Point p = m * Point{q.x[i], q.y[i]};
            l = std::min(l, p.x), r = std::max(r, p.x), t = std::min(t, p.y), b = std::max(b, p.y);
        }
    return {l, t, r - l, b - t};
}

} // namespace

bool MeshBatch::canAdd(const Image& image) const {
    return !_page || _page == image.texture()->page;
}
bool MeshBatch::canAdd(const MeshBatch& batch) const {
    // An empty batch fits anywhere and leaves the page open.
    return !_page || !batch._page || _page == batch._page;
}

void MeshBatch::addMesh(const Image& image) {
    if (!canAdd(image)) throw std::logic_error("MeshBatch " + name() + " is full");
    _page = image.texture()->page;
    Quad quad = Quad::of(*image.texture(), image.matrix());
    quad.color = image.color();
    quad.alpha = image.alpha();
    quad.look = image.look();
    quad.look.grey |= image.isGrey();
    add(quad);
}

void MeshBatch::addMesh(const MeshBatch& batch) {
    if (!canAdd(batch)) throw std::logic_error("MeshBatch " + name() + " is full");
    if (!_page) _page = batch._page;
    const Matrix& m = batch.matrix();
    // Each quad is a copy, so the other batch stays as it was. Its overall opacity is multiplied
    // in: a part of 0.5 in a batch of 0.5 gives 0.25.
    for (Quad quad : batch._quads) {
        for (int i = 0; i < 4; ++i) {
            const Point p = m * Point{quad.x[i], quad.y[i]};
            quad.x[i] = float(p.x), quad.y[i] = float(p.y);
        }
        quad.color = multiplied(quad.color, batch._color);
        quad.alpha *= batch.alpha();
        quad.look.grey |= batch.isGrey();
        add(quad);
    }
}

void MeshBatch::add(const Quad& quad) {
    const Rect own = extent({&quad, 1}, {});
    _extent = _quads.empty() ? own : _extent.united(own);
    _quads.push_back(quad);
}

void MeshBatch::setPartColors(std::uint32_t rgb) {
    for (Quad& quad : _quads) quad.color = rgb;
}

Rect MeshBatch::boundsAfter(const Matrix& m) const {
    // Once turned, the corners of _extent can reach beyond the quads: a diamond 2 wide, turned by
    // 45 degrees, measures 1.41, its extent 2.83. So then the quads themselves are measured.
    return m.b == 0 && m.c == 0 ? m.bounds(_extent) : extent(_quads, m);
}

void MeshBatch::draw(Painter& painter, const DrawState& parent) {
    updateWorld(parent);
    if (_page) drawQuads(painter, *_page, _quads, _world, _color, parent.alpha * alpha(), parent.grey || isGrey());
}
