/*
 * Measures text fields against a tiny font described in the fixture, so that sizes, wrapping and
 * alignment can be worked out by hand. It also turns UTF-8 into letters and back.
 */
#include "Fixture.hpp"
#include "platform/display/Font.hpp"
#include "platform/display/TextField.hpp"

namespace {

// Letters a (20 wide), b (10 wide) and the blank (10) in a font of size 40, drawn 30 high and 5 below the top of a line;
// b after a stands 4 closer.
struct TextTest : PlatformTest {
    TextTest() {
        const char* const description = R"(<font><info size="-40"/><common lineHeight="50"/><chars>
            <char id="97" x="0" y="0" width="20" height="30" xoffset="0" yoffset="5" xadvance="20"/>
            <char id="98" x="20" y="0" width="10" height="30" xoffset="0" yoffset="5" xadvance="10"/>
            <char id="32" width="0" height="0" xadvance="10"/></chars>
            <kernings><kerning first="97" second="98" amount="-4"/></kernings></font>)";
        Font::add("test", std::make_shared<BitmapFont>(description, Texture::whole(page), 1));
    }
    Ref<TextField> text(const char* words, TextFormat format = {}) {
        format.font = "test";
        // A size of 72 counts as not chosen and becomes the font's own 40, at which the numbers of
        // the description hold unscaled.
        if (format.size == 72) format.size = 40;
        return make<TextField>(words, format);
    }
    std::shared_ptr<TexturePage> page = std::make_shared<TexturePage>(64, 64, [] { return Pixels{}; });
};

TEST_F(TextTest, IsAsLargeAsItsLetters) {
    // 20 + 20 + 10 - 4 for the kerning makes 46, on one line of 50.
    EXPECT_EQ(text("aab")->bounds(), (Rect{0, 0, 46, 50}));
    EXPECT_EQ(text("aab")->textBounds(), (Rect{0, 5, 46, 30}));
    EXPECT_EQ(text("a\nab b")->bounds(), (Rect{0, 0, 46, 100}));
    EXPECT_EQ(text("a?b")->width(), 30) << "a letter that the font lacks leaves no gap";
    EXPECT_EQ(text("a", {.size = 80})->bounds(), (Rect{0, 0, 40, 100}));
    EXPECT_EQ(text("")->width(), 0);
    auto field = text("b", {.horizontal = "right"});
    field->setText("a\nb");
    // The wider line sets the width of 20. The second line starts at 50, and its letter reaches
    // from 55 to 85, hence 80 from the top at 5.
    EXPECT_EQ(field->textBounds(), (Rect{0, 5, 20, 80}));
    auto unknown = make<TextField>("a", TextFormat{.font = "none"});
    // A font that doesn't exist is noticed when the text is measured, not when the field is made.
    EXPECT_THROW(unknown->width(), std::logic_error);
}

TEST_F(TextTest, WrapsWithinItsBox) {
    auto field = text("aa aa b aaaa", {.horizontal = "center", .vertical = "bottom"});
    field->setBox(80, 0, TextField::Fit::grow);
    // "aa aa" would need 90 and breaks; "aa b" needs 60, and "aaaa" fits the 80 exactly.
    EXPECT_EQ(field->numLines(), 3); // "aa", "aa b", "aaaa"
    EXPECT_EQ(field->bounds(), (Rect{0, 0, 80, 150}));
    field->setBox(80, 200, TextField::Fit::shrink);
    // Three lines fill 150 of the 200, so the last starts at 150 and its letters end at 150 + 5 +
    // 30.
    EXPECT_EQ(field->textBounds().bottom(), 185) << "stands at the bottom, at its own size";
    field->setBox(40, 60, TextField::Fit::shrink); // the longest word decides
    EXPECT_EQ(field->bounds(), (Rect{0, 0, 40, 60}));
    EXPECT_LE(field->textBounds().width, 40);
    EXPECT_GT(field->textBounds().width, 30);
}

TEST_F(TextTest, ReadsAndWritesUTF8) {
    const std::string words = "Ї♥ß🐇a";
    EXPECT_EQ(lettersOf(words), U"Ї♥ß🐇a");
    EXPECT_EQ(utf8Of(lettersOf(words)), words);
    // The stray byte becomes one replacement letter, and so do the two bytes of a sequence cut
    // short.
    EXPECT_EQ(lettersOf("a\xff\xe2\x99"), U"a\uFFFD\uFFFD") << "broken bytes";
}

} // namespace
