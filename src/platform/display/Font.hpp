#pragma once

// Fonts as pages of drawn letters, registered by name.

#include "platform/display/Texture.hpp"

#include <map>
#include <unordered_map>

struct Glyph {
    TextureRef texture; // null for a blank
    float xOffset = 0, yOffset = 0, xAdvance = 0;
};

class Font {
public:
    virtual ~Font() = default;
    // Null when the font lacks it.
    virtual const Glyph* glyph(char32_t letter) const = 0;
    virtual float kerning(char32_t, char32_t) const { return 0; }

    double size = 72; // nominal: at this size of a text the glyphs have their own size
    double lineHeight = 72;

    static void add(const std::string& name, std::shared_ptr<const Font> font);
    static const Font* find(const std::string& name); // null when there is none
};

// Read from a description of drawn letters. Their place and advance are multiplied by scale, size and line height not:
// so one description serves pages of several scales, and a text of size 72 has the same design units on all of them.
class BitmapFont : public Font {
public:
    BitmapFont(const std::string& xml, const TextureRef& page, double scale);
    const Glyph* glyph(char32_t letter) const override;
    float kerning(char32_t left, char32_t right) const override;

private:
    std::unordered_map<char32_t, Glyph> _glyphs;
    std::unordered_map<std::uint64_t, float> _kernings;
};

std::u32string lettersOf(std::string_view utf8); // broken bytes become U+FFFD
std::string utf8Of(std::u32string_view letters);
