#pragma once

#include "platform/display/DisplayObject.hpp"
#include "platform/display/Quad.hpp"

class Image;

// Many pictures of one page, placed once and drawn as one.
class MeshBatch : public DisplayObject {
public:
    // An image or another batch joins when it lies on the same page.
    bool canAdd(const Image& image) const;
    bool canAdd(const MeshBatch& batch) const;
    // As it stands, with its own placement, colour and opacity; it isn't kept. Throws when it can't join.
    virtual void addMesh(const Image& image);
    virtual void addMesh(const MeshBatch& batch);

    std::uint32_t color() const { return _color; }
    void setColor(std::uint32_t rgb) { _color = rgb; } // for all of it, besides the colours of the parts
    void setPartColors(std::uint32_t rgb);             // in place of the colours of the parts
    int numParts() const { return int(_quads.size()); }

    Rect boundsAfter(const Matrix& m) const override;
    void draw(Painter&, const DrawState& parent) override;
    std::string kind() const override { return "mesh"; }

private:
    void add(const Quad& quad);

    std::vector<Quad> _quads;
    std::shared_ptr<TexturePage> _page;
    std::uint32_t _color = 0xffffff;
    Rect _extent; // of all quads, for upright placements
};
