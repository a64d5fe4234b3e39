#pragma once

// A font made from font files. Its letters are drawn when a text first needs them, so it may hold every script there is.

#include "platform/display/Font.hpp"

#include <filesystem>

class OutlineFont : public Font {
public:
    // Each letter comes from the first file that has it. Letters are drawn at size * scale pixels, as those of a
    // BitmapFont of that scale; a text of another size stretches them. Throws when a file can't be read.
    OutlineFont(const std::vector<std::filesystem::path>& files, double size, double scale);
    ~OutlineFont() override;

    const Glyph* glyph(char32_t letter) const override;

private:
    struct Faces;
    Glyph drawn(char32_t letter) const;

    std::unique_ptr<Faces> _faces;
    mutable std::unordered_map<char32_t, Glyph> _glyphs;
};
