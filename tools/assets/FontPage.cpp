/*
 * Turns a font file and a list of letters into one packed picture and the XML that says where each
 * letter lies and how far the pen moves after it. drawFont looks up the glyphs, finds the size at
 * which tall and deep letters fill the line, then measures, packs, draws and describes. These
 * steps share one canvas, and measuring leaves its font size behind, so the final size must be
 * measured before extents are taken or letters drawn. Kerning comes from HarfBuzz instead of
 * cairo, at that same final size.
 */
#include "assets/FontPage.hpp"

#include "assets/ArtError.hpp"

#include <algorithm>
#include <cairo-ft.h>
#include <cmath>
#include <ft2build.h>
#include FT_FREETYPE_H
#include <hb-ft.h>
#include <numeric>
#include <set>
#include <sstream>
#include <stb/stb_rect_pack.h>

namespace {

// Free pixels to the right of and below a letter's cell, so that smoothing doesn't pick up its
// neighbour. Being even, it keeps the packed sizes even too.
constexpr int MARGIN = 2;

// Filled in stages: code and glyph index first, extents once the size is known, then the cell,
// then its place. A letter without ink keeps a cell of size 0.
struct Letter {
    char32_t code;
    cairo_glyph_t glyph{};
    cairo_text_extents_t extents{};
    int left = 0, top = 0, width = 0, height = 0; // of its cell; left and top from the pen on the baseline
    int x = 0, y = 0;                             // on the page
};

// A font file, open in the libraries that measure and draw it.
class Face {
public:
    explicit Face(const std::filesystem::path& file) {
        if (FT_Init_FreeType(&_library) || FT_New_Face(_library, file.c_str(), 0, &_face))
            throw ArtError(file, "isn't a font");
        _drawn = cairo_ft_font_face_create_for_ft_face(_face, FT_LOAD_NO_HINTING);
    }
    // Reverse order of creation: the cairo face uses the FreeType face, which belongs to the
    // library.
    ~Face() {
        cairo_font_face_destroy(_drawn);
        FT_Done_Face(_face);
        FT_Done_FreeType(_library);
    }
    // A copy would free the same handles a second time.
    Face(const Face&) = delete;
    Face& operator=(const Face&) = delete;

    // Gives 0 when the font has no glyph for the letter.
    unsigned indexOf(char32_t letter) const { return FT_Get_Char_Index(_face, letter); }

    // Hinting is off for shapes and metrics, as rounding to whole pixels would keep measures from
    // growing in proportion to the size, which drawFont relies on.
    void use(cairo_t* canvas, double size) const {
        cairo_font_options_t* options = cairo_font_options_create();
        cairo_font_options_set_hint_style(options, CAIRO_HINT_STYLE_NONE);
        cairo_font_options_set_hint_metrics(options, CAIRO_HINT_METRICS_OFF);
        cairo_set_font_options(canvas, options);
        cairo_font_options_destroy(options);
        cairo_set_font_face(canvas, _drawn);
        cairo_set_font_size(canvas, size);
    }

    // Moves of the second letter toward the first, in pixels.
    std::vector<std::tuple<char32_t, char32_t, int>> kernings(const std::u32string& letters, double size) const {
        std::vector<std::tuple<char32_t, char32_t, int>> result;
        // FreeType counts in 64ths of a pixel here, since 72 dpi makes a point one pixel: size 60
        // becomes 3840. This must precede hb_ft_font_create, which takes its scale from the face.
        FT_Set_Char_Size(_face, 0, FT_F26Dot6(size * 64), 72, 72);
        hb_font_t* font = hb_ft_font_create(_face, nullptr);
        hb_ft_font_set_load_flags(font, FT_LOAD_NO_HINTING);
        hb_buffer_t* buffer = hb_buffer_create();
        // Ligatures are off: one glyph in place of two has its own advance, and the difference
        // would pass for kerning.
        const hb_feature_t plain{HB_TAG('l', 'i', 'g', 'a'), 0, HB_FEATURE_GLOBAL_START, HB_FEATURE_GLOBAL_END};
        auto advance = [&](std::u32string_view text) {
            hb_buffer_clear_contents(buffer);
            hb_buffer_add_utf32(buffer, reinterpret_cast<const uint32_t*>(text.data()), int(text.size()), 0, -1);
            hb_buffer_guess_segment_properties(buffer);
            hb_shape(font, buffer, &plain, 1);
            unsigned count;
            const hb_glyph_position_t* positions = hb_buffer_get_glyph_positions(buffer, &count);
            return std::accumulate(positions, positions + count, 0, [](int sum, const hb_glyph_position_t& position) {
                return sum + position.x_advance;
            });
        };
        std::vector<int> alone;
        for (char32_t letter : letters) alone.push_back(advance({&letter, 1}));
        for (size_t i = 0; i < letters.size(); ++i)
            for (size_t j = 0; j < letters.size(); ++j) {
                const char32_t pair[] = {letters[i], letters[j]};
                // Kerning is what the pair's advance differs from the sum of both alone. With 2560
                // and 2368 alone and 4736 together, -192 / 64 gives -3 pixels. Moves under half a
                // pixel round to 0 and are left out. Both orders of a pair are tried, as they can
                // differ.
                const int move = int(std::lround((advance({pair, 2}) - alone[i] - alone[j]) / 64.0));
                if (move != 0) result.emplace_back(pair[0], pair[1], move);
            }
        hb_buffer_destroy(buffer);
        hb_font_destroy(font);
        return result;
    }

private:
    FT_Library _library = nullptr;
    FT_Face _face = nullptr;
    cairo_font_face_t* _drawn = nullptr;
};

// Takes 0xRRGGBB: 0xff8000 gives red 1, green 128 / 255 and blue 0.
void colour(cairo_t* canvas, uint32_t rgb) {
    cairo_set_source_rgb(canvas, (rgb >> 16 & 255) / 255.0, (rgb >> 8 & 255) / 255.0, (rgb & 255) / 255.0);
}

void drawLetter(cairo_t* canvas, const Letter& letter, const FontStyle& style) {
    // From the cell's corner back to the pen: a cell placed at x = 10 with left = -5 has its pen
    // at 15.
    const double x = letter.x - letter.left, baseline = letter.y - letter.top;
    cairo_glyph_t glyph = letter.glyph;
    glyph.x = x, glyph.y = baseline;
    cairo_new_path(canvas);
    cairo_glyph_path(canvas, &glyph, 1);
    if (style.outline > 0) {
        colour(canvas, style.line);
        cairo_set_line_join(canvas, CAIRO_LINE_JOIN_ROUND);
        // A stroke lies half on either side of the contour, so it is twice as wide as the outline.
        // The fill that follows covers the inner half, for which the path is preserved.
        cairo_set_line_width(canvas, 2 * style.outline);
        cairo_stroke_preserve(canvas);
        const double height = letter.extents.height;
        // The gradient is as high as the letter's ink and ends on the baseline. The first and last
        // tenth are of one colour, and a tail below the baseline keeps the bottom colour.
        cairo_pattern_t* gradient = cairo_pattern_create_linear(0, baseline - height, 0, baseline);
        for (auto [place, rgb] : {std::pair{0.1, style.top}, {0.9, style.bottom}})
            cairo_pattern_add_color_stop_rgb(gradient, place, (rgb >> 16 & 255) / 255.0, (rgb >> 8 & 255) / 255.0,
                                             (rgb & 255) / 255.0);
        // The canvas holds its own reference to the gradient, so ours can go at once.
        cairo_set_source(canvas, gradient);
        cairo_pattern_destroy(gradient);
    } else {
        colour(canvas, style.top);
    }
    cairo_fill(canvas);
}

// Letters that are worth a kerning pair with each other.
std::u32string kerned(const std::u32string& letters) {
    // The pairs grow with the square of this list, so blanks, signs and high code points are left
    // out.
    std::u32string result;
    for (char32_t letter : letters)
        if (letter > ' ' && letter < 0x530 && letter != 0xa0 &&
            std::u32string_view(U"$%&*+<=>@\\^`|~#").find(letter) == std::u32string::npos)
            result += letter;
    return result;
}

} // namespace

std::u32string lettersIn(const std::string& utf8) {
    std::u32string letters;
    std::set<char32_t> seen;
    for (size_t i = 0; i < utf8.size();) {
        const unsigned char first = utf8[i++];
        // The first byte tells how many more belong to the letter, and the mask below strips its
        // length bits. For the bytes C3 A9, more is 1, C3 & 1F is 3, and 3 << 6 | 29 gives E9. The
        // input has to be UTF-8.
        const int more = first < 0x80 ? 0 : first < 0xe0 ? 1 : first < 0xf0 ? 2 : 3;
        char32_t letter = more == 0 ? first : first & (0x3f >> more);
        // A letter cut off by the end of the text stops here instead of reading past it.
        for (int k = 0; k < more && i < utf8.size(); ++k) letter = letter << 6 | (utf8[i++] & 0x3f);
        // Control characters such as line breaks and tabs lie below the blank and are dropped.
        if (letter >= ' ' && seen.insert(letter).second) letters += letter;
    }
    return letters;
}

FontPage drawFont(const std::filesystem::path& font, const std::string& name, const std::u32string& letters,
                  const FontStyle& style) {
    // Declared before the canvas, so that the canvas, which refers to the font, is destroyed
    // first.
    const Face face(font);
    FontPage page{Picture(style.width, style.height), ""};
    const Canvas canvas = canvasOn(page.picture);

    std::vector<Letter> drawn;
    for (char32_t code : letters) {
        Letter letter{code};
        letter.glyph.index = face.indexOf(code);
        // Glyph 0 is the font's sign for a missing letter; without this check it would be drawn in
        // the letter's place.
        if (letter.glyph.index == 0) {
            char text[16];
            std::snprintf(text, sizeof text, "U+%04X", unsigned(code));
            throw ArtError(font, std::string("lacks the letter ") + text);
        }
        drawn.push_back(letter);
    }
    // The tallest accent and the deepest tail, whatever letters this font has.
    auto measure = [&](double size) {
        // The canvas keeps this size after the call. Heights above the baseline are negative.
        face.use(canvas.get(), size);
        double top = 0, bottom = 0;
        for (char32_t code : std::u32string_view(U"ÅÂÇgjpÖ")) {
            cairo_glyph_t glyph{face.indexOf(code), 0, 0};
            cairo_text_extents_t extents;
            cairo_glyph_extents(canvas.get(), &glyph, 1, &extents);
            top = std::min(top, extents.y_bearing);
            bottom = std::max(bottom, extents.y_bearing + extents.height);
        }
        return std::pair{top, bottom};
    };
    const auto [top, bottom] = measure(style.size);
    // Scales the font so that its measured height becomes the nominal size. If size 72 reaches
    // from -70 to 20, that is 90 pixels, and 72 * 72 / 90 = 57.6 makes it 72; the baseline is then
    // 56 pixels below the top.
    const double size = style.size * style.size / (bottom - top);
    const double baseline = std::round(-measure(size).first);
    for (Letter& letter : drawn) cairo_glyph_extents(canvas.get(), &letter.glyph, 1, &letter.extents);

    std::vector<stbrp_rect> cells;
    for (Letter& letter : drawn) {
        // A blank has no ink and takes no room on the page, but is still described, for its
        // advance.
        if (letter.extents.width <= 0) continue;
        // One pixel beyond the outline holds the smoothed rim.
        const double edge = style.outline + 1;
        letter.left = int(std::floor(letter.extents.x_bearing - edge));
        letter.top = int(std::floor(letter.extents.y_bearing - edge));
        // Whole pixels outward, then up to an even number: ink from 3.2 to 23.7 without outline
        // gives left 2, right 25 and a width of 24 instead of 23.
        letter.width = (int(std::ceil(letter.extents.x_bearing + letter.extents.width + edge)) - letter.left + 1) & ~1;
        letter.height = (int(std::ceil(letter.extents.y_bearing + letter.extents.height + edge)) - letter.top + 1) & ~1;
        // The id leads back to the letter, as skipped blanks make the two lists differ in their
        // indices.
        cells.push_back({int(&letter - drawn.data()), letter.width + MARGIN, letter.height + MARGIN});
    }
    // With one node for each pixel of the width the packer needn't round widths.
    std::vector<stbrp_node> nodes(style.width);
    stbrp_context context;
    stbrp_init_target(&context, style.width, style.height, nodes.data(), style.width);
    if (!stbrp_pack_rects(&context, cells.data(), int(cells.size())))
        throw ArtError(font, "the letters of font \"" + name + "\" don't fit on " + std::to_string(style.width) +
                                 " x " + std::to_string(style.height));
    int used = 0;
    for (const stbrp_rect& cell : cells) {
        used = std::max(used, cell.y + cell.h);
        drawn[cell.id].x = cell.x, drawn[cell.id].y = cell.y;
        drawLetter(canvas.get(), drawn[cell.id], style);
    }

    // The canvas still points at the pixels of the picture replaced here, so nothing may be drawn
    // after this.
    page.picture = cut(page.picture, {0, 0, style.width, used});

    std::ostringstream xml;
    xml << "<font>\n<info face=\"" << name << "\" size=\"" << style.size << "\"/>\n<common lineHeight=\"" << style.size
        << "\" base=\"" << baseline << "\" scaleW=\"" << style.width << "\" scaleH=\"" << used
        << "\" pages=\"1\"/>\n<pages><page id=\"0\" file=\"" << name << ".png\"/></pages>\n<chars count=\""
        << drawn.size() << "\">\n";
    auto tenth = [](double value) { return std::round(value * 10) / 10; };
    for (const Letter& letter : drawn)
        xml << "<char id=\"" << uint32_t(letter.code) << "\" x=\"" << letter.x << "\" y=\"" << letter.y << "\" width=\""
            << letter.width << "\" height=\"" << letter.height << "\" xoffset=\"" << letter.left << "\" yoffset=\""
            << baseline + letter.top << "\" xadvance=\"" << tenth(letter.extents.x_advance + style.outline)
            << "\" page=\"0\"/>\n";
    // Taken at the fitted size, at which the letters were drawn, not at the nominal one.
    const auto kernings = face.kernings(kerned(letters), size);
    xml << "</chars>\n<kernings count=\"" << kernings.size() << "\">\n";
    for (const auto& [first, second, amount] : kernings)
        xml << "<kerning first=\"" << uint32_t(first) << "\" second=\"" << uint32_t(second) << "\" amount=\"" << amount
            << "\"/>\n";
    xml << "</kernings>\n</font>\n";
    page.description = xml.str();
    return page;
}
