/*
 * Draws letters with FreeType when they are first asked for and keeps them on one page. glyph()
 * looks in its map, then for a face that has the letter, and has drawn() render it, place it in
 * the current row and upload it. Letters are never taken off the page, so each stays where it was
 * put.
 */
#include "platform/display/OutlineFont.hpp"

#include <algorithm>
#include <cmath>
#include <ft2build.h>
#include FT_FREETYPE_H
#include <stdexcept>
#include <utility>

namespace {
constexpr int PAGE = 1024; // about a thousand letters at size 42; what comes later stays blank
constexpr int MARGIN = 1;
} // namespace

struct OutlineFont::Faces {
    ~Faces() {
        // Faces go first: FT_Done_FreeType ends those still open, and closing one after that would
        // free it twice.
        for (FT_Face face : all) FT_Done_Face(face);
        FT_Done_FreeType(library);
    }

    FT_Library library = nullptr;
    std::vector<FT_Face> all;
    double baseline = 0; // pixels below the top of a line

    // The page, filled in rows.
    std::shared_ptr<Pixels> pixels;
    std::shared_ptr<TexturePage> page;
    int x = 0, y = 0, rowHeight = 0;
};

OutlineFont::OutlineFont(const std::vector<std::filesystem::path>& files, double nominal, double scale)
    : _faces(std::make_unique<Faces>()) {
    size = lineHeight = nominal;
    if (FT_Init_FreeType(&_faces->library)) throw std::runtime_error("the font library doesn't start");
    for (const auto& file : files) {
        FT_Face face;
        if (FT_New_Face(_faces->library, file.c_str(), 0, &face))
            throw std::runtime_error(file.string() + ": can't be read as a font");
        _faces->all.push_back(face);
    }
    // The first font's highest and lowest letters fill the line.
    const FT_Face first = _faces->all.at(0);
    // descender is negative here. With 1000 units, ascender 900, descender -300 and a line of 60
    // pixels, em is 60 * 1000 / 1200 = 50 and the baseline 45.
    const double em = nominal * scale * first->units_per_EM / (first->ascender - first->descender);
    _faces->baseline = em * first->ascender / first->units_per_EM;
    // Sizes are in 64ths of a point, and at 72 dpi a point is a pixel. All faces get the same em,
    // not each its own fitted to the line.
    for (FT_Face face : _faces->all) FT_Set_Char_Size(face, 0, FT_F26Dot6(em * 64), 72, 72);
}

// Stands here because unique_ptr needs the whole of Faces to delete it.
OutlineFont::~OutlineFont() = default;

const Glyph* OutlineFont::glyph(char32_t letter) const {
    if (const auto it = _glyphs.find(letter); it != _glyphs.end()) return &it->second;
    const auto hasLetter = [&](FT_Face face) { return FT_Get_Char_Index(face, letter) != 0; };
    if (std::none_of(_faces->all.begin(), _faces->all.end(), hasLetter)) return nullptr;
    // Entries of an unordered_map stay in place when it grows, so pointers given out earlier hold.
    return &_glyphs.emplace(letter, drawn(letter)).first->second;
}

Glyph OutlineFont::drawn(char32_t letter) const {
    Faces& f = *_faces;
    const FT_Face face =
        *std::find_if(f.all.begin(), f.all.end(), [&](FT_Face g) { return FT_Get_Char_Index(g, letter); });
    if (FT_Load_Char(face, letter, FT_LOAD_RENDER | FT_LOAD_NO_HINTING)) return {};
    const FT_GlyphSlot slot = face->glyph;
    const FT_Bitmap& bitmap = slot->bitmap;
    // bitmap_top counts upwards from the baseline: with the baseline at 45, a letter reaching 30
    // above it starts 15 below the top of the line. The advance is in 65536ths of a pixel.
    Glyph glyph{nullptr, float(slot->bitmap_left), float(std::round(f.baseline) - slot->bitmap_top),
                float(slot->linearHoriAdvance) / 65536};
    const int width = int(bitmap.width), height = int(bitmap.rows);
    if (!width || !height) return glyph;

    if (!f.page) {
        f.pixels = std::make_shared<Pixels>(Pixels{PAGE, PAGE, std::vector<std::uint8_t>(PAGE * PAGE * 4)});
        // The function shares the pixels, so whenever it is called it gives all letters drawn
        // until then.
        f.page = std::make_shared<TexturePage>(PAGE, PAGE, [pixels = f.pixels] { return *pixels; });
    }
    if (f.x + width > PAGE) f.x = 0, f.y += std::exchange(f.rowHeight, 0);
    if (f.y + height > PAGE) return glyph;

    std::vector<std::uint8_t> white(size_t(width) * height * 4); // premultiplied: all four are the opacity
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x)
            std::fill_n(&white[(size_t(y) * width + x) * 4], 4, bitmap.buffer[y * bitmap.pitch + x]);
    for (int y = 0; y < height; ++y)
        std::copy_n(&white[size_t(y) * width * 4], width * 4, &f.pixels->data[(size_t(f.y + y) * PAGE + f.x) * 4]);
    // The pixels are kept for making the page again; the page that is already in use needs the
    // letter as well.
    f.page->update(f.x, f.y, width, height, white.data());

    glyph.texture = std::make_shared<Texture>(Texture{f.page, float(f.x), float(f.y), float(width), float(height)});
    f.x += width + MARGIN;
    f.rowHeight = std::max(f.rowHeight, height + MARGIN);
    return glyph;
}
