/*
 * Holds the registry of fonts, reads drawn fonts from XML and turns text from UTF-8 into single
 * letters and back. BitmapFont fills its two maps in the constructor and only looks things up
 * afterwards, so the glyph pointers it gives out hold as long as the font does.
 */
#include "platform/display/Font.hpp"

#include <pugixml.hpp>
#include <stdexcept>

namespace {

std::map<std::string, std::shared_ptr<const Font>>& fonts() {
    static std::map<std::string, std::shared_ptr<const Font>> all;
    return all;
}

std::uint64_t pairKey(char32_t left, char32_t right) {
    // The left letter fills the upper half, so "AV" and "VA" are different pairs.
    return std::uint64_t(left) << 32 | right;
}

} // namespace

void Font::add(const std::string& name, std::shared_ptr<const Font> font) {
    // A second font of the same name replaces the first; pointers from find() then hold only if
    // somebody else keeps the old one.
    fonts()[name] = std::move(font);
}

const Font* Font::find(const std::string& name) {
    const auto it = fonts().find(name);
    return it == fonts().end() ? nullptr : it->second.get();
}

BitmapFont::BitmapFont(const std::string& xml, const TextureRef& page, double scale) {
    pugi::xml_document document;
    if (const auto result = document.load_string(xml.c_str()); !result)
        throw std::runtime_error("font description: " + std::string(result.description()));
    const pugi::xml_node root = document.child("font");
    size = std::abs(root.child("info").attribute("size").as_double(72));
    lineHeight = root.child("common").attribute("lineHeight").as_double(size);
    for (const pugi::xml_node node : root.child("chars").children("char")) {
        const auto number = [&](const char* name) { return node.attribute(name).as_float() * float(scale); };
        Glyph glyph{nullptr, number("xoffset"), number("yoffset"), number("xadvance")};
        // A blank has no picture but keeps its advance. The page may itself be part of a larger
        // one, so its own x and y are added to the letter's.
        if (number("width") > 0)
            glyph.texture = std::make_shared<Texture>(
                Texture{page->page, page->x + number("x"), page->y + number("y"), number("width"), number("height")});
        _glyphs[char32_t(node.attribute("id").as_uint())] = glyph;
    }
    for (const pugi::xml_node node : root.child("kernings").children("kerning"))
        _kernings[pairKey(node.attribute("first").as_uint(), node.attribute("second").as_uint())] =
            node.attribute("amount").as_float() * float(scale);
}

const Glyph* BitmapFont::glyph(char32_t letter) const {
    const auto it = _glyphs.find(letter);
    return it == _glyphs.end() ? nullptr : &it->second;
}

float BitmapFont::kerning(char32_t left, char32_t right) const {
    if (_kernings.empty()) return 0;
    const auto it = _kernings.find(pairKey(left, right));
    return it == _kernings.end() ? 0 : it->second;
}

std::u32string lettersOf(std::string_view s) {
    std::u32string letters;
    for (size_t i = 0; i < s.size();) {
        const auto first = static_cast<unsigned char>(s[i++]);
        // The number of bytes that must follow, told by the leading bits of the first; -1 for a
        // byte that can't begin a letter.
        const int more = first < 0x80 ? 0 : first >> 5 == 6 ? 1 : first >> 4 == 14 ? 2 : first >> 3 == 30 ? 3 : -1;
        // The mask drops those leading bits: for C3 A9, 0xc3 & 0x1f is 3, and 3 << 6 | 0x29 is
        // 0xe9, é.
        char32_t letter = more == 0 ? first : more < 0 ? 0xfffd : first & (0x3f >> more);
        for (int k = 0; k < more; ++k) {
            // The byte that doesn't fit isn't consumed: C3 41 gives U+FFFD, then A.
            if (i == s.size() || (s[i] & 0xc0) != 0x80) {
                letter = 0xfffd;
                break;
            }
            letter = letter << 6 | (s[i++] & 0x3f);
        }
        letters.push_back(letter);
    }
    return letters;
}

std::string utf8Of(std::u32string_view letters) {
    std::string s;
    for (const char32_t c : letters) {
        if (c < 0x80) {
            s += char(c);
            continue;
        }
        const int more = c < 0x800 ? 1 : c < 0x10000 ? 2 : 3;
        // The leading bits come to 0xc0, 0xe0 or 0xf0 for one, two or three bytes to follow: 0xe9
        // becomes C3 A9.
        s += char((0xff00 >> (more + 1) & 0xff) | c >> 6 * more);
        for (int k = more; k-- > 0;) s += char(0x80 | (c >> 6 * k & 0x3f));
    }
    return s;
}
