/*
 * Draws glyphs from real font files and checks their place in the line and on the texture page. An
 * OutlineFont takes a list of files, a size and a scale, and glyph() draws a letter when asked and
 * gives the same object again later. A null glyph means that no file has the letter, while a glyph
 * without a texture is valid and still has its advance.
 */
#include "platform/display/OutlineFont.hpp"

#include <algorithm>
#include <gtest/gtest.h>

namespace {

const std::filesystem::path FONTS = PROJECT_ROOT "/art/fonts";

TEST(OutlineFontTest, DrawsLettersOfManyScripts) {
    const OutlineFont font({FONTS / "DejaVuSans.ttf", FONTS / "DroidSansFallback.ttf"}, 42, 0.5);
    TextureRef before;
    for (const char32_t letter : std::u32string(U"aЇ花ψ")) {
        const Glyph* glyph = font.glyph(letter);
        ASSERT_TRUE(glyph && glyph->texture) << unsigned(letter);
        EXPECT_EQ(font.glyph(letter), glyph);
        EXPECT_GE(glyph->yOffset, 0);
        EXPECT_LE(glyph->yOffset + glyph->texture->height, 22); // within its line of 42 at half size
        EXPECT_GT(glyph->xAdvance, glyph->texture->width / 2);
        if (before) {
            EXPECT_EQ(glyph->texture->page, before->page); // a text is drawn from one page
            // Glyphs are set side by side on the page, so each one starts at or after the right
            // edge of the one before.
            EXPECT_GE(glyph->texture->x, before->x + before->width);
        }
        before = glyph->texture;
    }
    EXPECT_EQ(font.glyph(U' ')->texture, nullptr);
    EXPECT_GT(font.glyph(U' ')->xAdvance, 0);
    EXPECT_EQ(font.glyph(U'\U000e0000'), nullptr);
}

TEST(OutlineFontTest, OutlivesAFullPage) {
    const OutlineFont font({FONTS / "DroidSansFallback.ttf"}, 42, 1);
    // Asks for 1500 different Chinese characters, more than one page holds. From some point on
    // glyphs come without a texture but never as null, so a text keeps its spacing; the bounds
    // check that a fair number fit and that the page did fill up.
    int drawn = 0;
    for (char32_t letter = 0x4e00; letter < 0x4e00 + 1500; ++letter) {
        const Glyph* glyph = font.glyph(letter);
        ASSERT_TRUE(glyph);
        drawn += glyph->texture != nullptr;
    }
    EXPECT_GT(drawn, 600);
    EXPECT_LT(drawn, 1500);
}

TEST(OutlineFontTest, NamesAFileThatIsNoFont) {
    try {
        OutlineFont({FONTS / "letters.txt"}, 42, 1);
        // Reached only if the constructor did not throw.
        FAIL();
    } catch (const std::runtime_error& error) {
        EXPECT_NE(std::string(error.what()).find("letters.txt"), std::string::npos);
    }
}

} // namespace
