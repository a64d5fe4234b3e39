#pragma once

#include "platform/display/DisplayObject.hpp"

// One picture of an atlas.
class Image : public DisplayObject {
public:
    explicit Image(TextureRef texture) { setTexture(std::move(texture)); }

    const TextureRef& texture() const { return _texture; }
    void setTexture(TextureRef texture); // throws without one
    std::uint32_t color() const { return _color; }
    void setColor(std::uint32_t rgb) { _color = rgb; } // multiplies the picture; white leaves it
    void setLook(const Look& look) { _look = look; }
    const Look& look() const { return _look; }

    Rect boundsAfter(const Matrix& m) const override { return m.bounds({0, 0, _texture->width, _texture->height}); }
    void draw(Painter&, const DrawState& parent) override;
    std::string kind() const override { return "image"; }

private:
    TextureRef _texture;
    std::uint16_t _u[2], _v[2]; // its edges on the page
    std::uint32_t _color = 0xffffff;
    Look _look;
};
