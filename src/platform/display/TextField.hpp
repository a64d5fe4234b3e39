#pragma once

#include "base/Pool.hpp"
#include "platform/display/DisplayObject.hpp"
#include "platform/display/Quad.hpp"

struct TextFormat {
    std::string font;
    double size = 72;
    std::uint32_t color = 0xffffff;
    std::string horizontal = "left"; // or "center", "right"
    std::string vertical = "top";    // or "center", "bottom"
    double leading = 0;              // more room between lines, in the font's own units

    friend bool operator==(const TextFormat&, const TextFormat&) = default;
};

// A text in a registered font. By itself it is as large as its letters; with a box it wraps its lines within.
class TextField : public DisplayObject {
public:
    enum class Fit {
        none,   // as large as the text; breaks only where the text does
        shrink, // within the box: wraps, and takes a smaller size when it doesn't fit
        grow    // within the width of the box: wraps, and grows downwards
    };

    TextField(std::string text, TextFormat format) : _text(std::move(text)), _format(std::move(format)) {}

    std::string text() const override { return _text; }
    void setText(std::string text);
    const TextFormat& format() const { return _format; }
    void setFormat(TextFormat format);
    void setColor(std::uint32_t rgb) { _format.color = rgb; }
    void setBox(double width, double height, Fit fit);
    Fit fit() const { return _fit; }
    double boxWidth() const { return _boxWidth; }
    double boxHeight() const { return _boxHeight; }

    Rect textBounds() const; // of the letters that are seen, in own coordinates
    int numLines() const;

    Rect boundsAfter(const Matrix& m) const override;
    void draw(Painter&, const DrawState& parent) override;
    std::string kind() const override { return "text"; }

private:
    struct Line;
    PoolVector<Line> linesAt(double size, double width) const;
    void layOut() const;

    std::string _text;
    TextFormat _format;
    Fit _fit = Fit::none;
    double _boxWidth = 0, _boxHeight = 0;
    struct Layout {
        PoolVector<Quad> quads; // counters change in the middle of a cascade
        std::shared_ptr<TexturePage> page;
        Rect size; // the field
        int lines = 0;
    };
    mutable Layout _layout;
    mutable bool _laidOut = false;
};
