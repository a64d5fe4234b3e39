/*
 * Lays a text out as glyph quads when someone first asks for its size, its lines or its picture,
 * and keeps them until text, format or box change. linesAt() breaks and measures the lines for one
 * size and width; layOut() calls it repeatedly to find a size that fits and even line lengths,
 * then places the glyphs. The colour is given only when drawing, so setColor() needs no new
 * layout.
 */
#include "platform/display/TextField.hpp"

#include "platform/display/Font.hpp"

#include <algorithm>
#include <stdexcept>

struct TextField::Line {
    std::u32string_view letters; // a part of those that are being laid out
    double width = 0;
};

void TextField::setText(std::string text) {
    if (_text == text) return;
    _text = std::move(text);
    _laidOut = false;
}

// The comparison includes the colour, so a new colour given this way costs a new layout, unlike
// setColor().
void TextField::setFormat(TextFormat format) {
    if (_format == format) return;
    _format = std::move(format);
    _laidOut = false;
}

void TextField::setBox(double width, double height, Fit fit) {
    _boxWidth = width, _boxHeight = height, _fit = fit;
    _laidOut = false;
}

static const Font& fontOf(const TextFormat& format) {
    if (const Font* font = Font::find(format.font)) return *font;
    throw std::logic_error("no font " + format.font);
}

// Width of letters at the font's own size.
static double measure(const Font& font, std::u32string_view letters) {
    double width = 0;
    for (size_t i = 0; i < letters.size(); ++i) {
        if (const Glyph* glyph = font.glyph(letters[i])) width += glyph->xAdvance;
        if (i) width += font.kerning(letters[i - 1], letters[i]);
    }
    return width;
}

// The result points into a buffer that all text fields share, and holds only until the next call.
// Lines from linesAt() are bound by the same limit.
static std::u32string_view lettersToLayOut(const std::string& text) {
    static std::u32string letters;
    if (std::any_of(text.begin(), text.end(), [](char c) { return c & 0x80; })) {
        letters = lettersOf(text);
    } else {
        letters.resize(text.size());
        std::copy(text.begin(), text.end(), letters.begin());
    }
    std::erase(letters, U'\r');
    return letters;
}

// Breaks at line feeds, and before the word that goes beyond the width; a word that is wider stands alone.
PoolVector<TextField::Line> TextField::linesAt(double size, double width) const {
    const Font& font = fontOf(_format);
    const double scale = size / font.size;
    PoolVector<Line> lines;
    const std::u32string_view letters = lettersToLayOut(_text);
    size_t start = 0, word = 0; // of the line and of its last word
    const auto finish = [&](size_t end) {
        std::u32string_view line = letters.substr(start, end - start);
        while (_fit != Fit::none && !line.empty() && line.back() == U' ') line.remove_suffix(1);
        lines.push_back({line, measure(font, line) * scale});
    };
    // Goes one step past the end and takes a line feed there, which finishes the last line. An
    // empty text so gives one empty line.
    for (size_t i = 0; i <= letters.size(); ++i) {
        const char32_t c = i < letters.size() ? letters[i] : U'\n';
        if (c != U' ' && c != U'\n') continue;
        // Breaks only if the line has an earlier word. With room for five equal letters, "aa bb
        // cc" is too wide at its end, so "aa bb" is finished without its space and the next line
        // starts at "cc".
        if (_fit != Fit::none && word > start && measure(font, letters.substr(start, i - start)) * scale > width) {
            finish(word);
            start = word;
        }
        if (c == U'\n') {
            finish(i);
            start = i + 1;
        }
        word = i + 1;
    }
    return lines;
}

void TextField::layOut() const {
    if (_laidOut) return;
    _laidOut = true;
    const Font& font = fontOf(_format);
    double size = _format.size;
    PoolVector<Line> lines = linesAt(size, _boxWidth);
    // Both helpers refer to size and lines themselves, so they follow each try below. Leading
    // grows with the letters: at font size 50, line height 60 and leading 10, a size of 25 gives a
    // pitch of 35.
    const auto pitch = [&] { return (font.lineHeight + _format.leading) * size / font.size; };
    const auto height = [&] { return double(lines.size()) * pitch(); };
    const auto fits = [&] {
        if (height() > _boxHeight) return false;
        return std::all_of(lines.begin(), lines.end(), [&](auto& line) { return line.width <= _boxWidth; });
    };
    while (_fit == Fit::shrink && size > 4 && !fits()) lines = linesAt(size = std::max(4.0, size * 0.95), _boxWidth);
    if (_fit != Fit::none && _format.horizontal == "center") { // even lines, and no lonely last word
        // Narrows by a twentieth as long as the number of lines stays the same: 400, 380, 361 and
        // so on, until about half. The lines are still centred in the whole box afterwards.
        double even = _boxWidth;
        while (even > _boxWidth / 2 && linesAt(size, even * 0.95).size() == lines.size()) even *= 0.95;
        lines = linesAt(size, even);
    }

    double widest = 0;
    for (const Line& line : lines) widest = std::max(widest, line.width);
    const double width = _fit == Fit::none ? widest : _boxWidth;
    const double room = _fit == Fit::shrink ? _boxHeight : height();
    // Any side not named here, such as left or top, gets no space before it. Room can be negative:
    // centred lines that are 20 too wide start at -10 and stick out evenly.
    const auto spare = [](const std::string& side, double room) {
        return side == "center" ? room / 2 : side == "right" || side == "bottom" ? room : 0;
    };

    const double scale = size / font.size;
    _layout.quads.clear();
    _layout.page = nullptr;
    _layout.size = {0, 0, width, room};
    _layout.lines = int(lines.size());
    double y = spare(_format.vertical, room - height());
    for (const Line& line : lines) {
        double x = spare(_format.horizontal, width - line.width);
        for (size_t i = 0; i < line.letters.size(); ++i) {
            const Glyph* glyph = font.glyph(line.letters[i]);
            if (!glyph) continue;
            if (i) x += font.kerning(line.letters[i - 1], line.letters[i]) * scale;
            // A font has one page; what a second one would hold is left out.
            if (glyph->texture && (!_layout.page || _layout.page == glyph->texture->page)) {
                _layout.page = glyph->texture->page;
                _layout.quads.push_back(Quad::of(
                    *glyph->texture, {scale, 0, 0, scale, x + glyph->xOffset * scale, y + glyph->yOffset * scale}));
            }
            // Also moves on for glyphs without a picture, such as a space may be.
            x += glyph->xAdvance * scale;
        }
        y += pitch();
    }
}

Rect TextField::textBounds() const {
    layOut();
    if (_layout.quads.empty()) return {};
    Rect all;
    for (const Quad& q : _layout.quads) {
        // Corners 0 and 3 are enough, because the layout only scales and shifts glyphs and never
        // turns them.
        const Rect r{q.x[0], q.y[0], double(q.x[3]) - q.x[0], double(q.y[3]) - q.y[0]};
        all = &q == &_layout.quads[0] ? r : all.united(r);
    }
    return all;
}

int TextField::numLines() const {
    layOut();
    return _layout.lines;
}

// Bounds of the field, which with a box can be larger than the letters; textBounds() gives those.
Rect TextField::boundsAfter(const Matrix& m) const {
    layOut();
    return m.bounds(_layout.size);
}

void TextField::draw(Painter& painter, const DrawState& parent) {
    updateWorld(parent);
    layOut();
    // There is no page when no glyph had a picture, and then nothing is drawn.
    if (_layout.page)
        drawQuads(painter, *_layout.page, _layout.quads, _world, _format.color, parent.alpha * alpha(),
                  parent.grey || isGrey());
}
