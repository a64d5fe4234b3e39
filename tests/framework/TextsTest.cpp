#include "Fixture.hpp"

#include "framework/SmartTextField.hpp"
#include "framework/TextUtil.hpp"
#include "framework/Transform.hpp"

using namespace TextUtil;

namespace {

struct TextsTest : FrameworkTest {};

const TextStyle PLAIN{.font = "plain"};

// The same text takes the same part of the screen with large and small art, whatever its size.
TEST_F(TextsTest, StandsInDesignUnitsAtEveryScale) {
    struct Case {
        int width, height;
        double size;
    };
    // The heights lie on both sides of 1400, so both scale factors are met. start() also adds the
    // font again for the new scale.
    for (const Case& c : {Case{768, 1365, 72}, {768, 1365, 40}, {1080, 1920, 72}, {1080, 1920, 40}}) {
        start(c.width, c.height);
        const auto text = createTxt("aa\na", {100, 40}, {.size = c.size, .font = "plain"});
        const double unit = DeviceAdapt::multiply(), letter = c.size / 72;
        const Rect bounds = text->bounds();
        SCOPED_TRACE(testing::Message() << c.height << " size " << c.size);
        // The text is centred on x = 100, and its longer line is 80 wide at size 72: it begins at
        // 60 design units, which is 30 on the smaller stage.
        EXPECT_NEAR(bounds.x, (100 - 40 * letter) * unit, 1e-3);
        EXPECT_NEAR(bounds.y, 40 * unit, 1e-3);
        EXPECT_NEAR(bounds.width, 80 * letter * unit, 1e-3);
        EXPECT_NEAR(bounds.height, 2 * c.size * unit, 1e-3);
        const Rect letters = text->textBounds(); // from the first line's letters to the second's
        EXPECT_NEAR(letters.y, 18 * letter * unit, 1e-3);
        // From the top of the first line's letters to the bottom of the second's is one line and
        // one letter: 72 + 36 = 108 design units at size 72.
        EXPECT_NEAR(letters.height, (c.size + 36 * letter) * unit, 1e-3);
    }
}

TEST_F(TextsTest, KeepsWithinAWidth) {
    // Five letters are 200 wide and get squeezed to half; the two below are 80 wide and keep their
    // scale.
    const auto wide = createTxt("aaaaa", {}, {.maxWidth = 100, .font = "plain"});
    EXPECT_NEAR(wide->width(), adaptSize(100), 1e-3);
    EXPECT_EQ(createTxt("aa", {}, {.maxWidth = 100, .font = "plain"})->scaleX(), 1);

    // At another scale, too, and back to the natural width when the text grows shorter.
    const auto text = createTxt("aaaaa", {}, PLAIN);
    text->setScale(0.5);
    // At scale 0.5 the 200 units take 100, which fits into 150. A limit of 50 then halves the
    // horizontal scale again, and the short text returns to 0.5, not to 1.
    applyMaxWidth(*text, 150);
    EXPECT_EQ(text->scaleX(), 0.5);
    applyMaxWidth(*text, 50);
    EXPECT_NEAR(text->width(), adaptSize(50), 1e-3);
    text->setText("a");
    applyMaxWidth(*text, 50);
    EXPECT_EQ(text->scaleX(), 0.5);

    // Unlike applyMaxWidth(), this doesn't return to the earlier scale: 20 of 40 gives 0.5, and 0
    // means no limit and gives 1.
    scaleXByMaxWidth(*text, 20);
    EXPECT_NEAR(text->scaleX(), 0.5, 1e-6);
    scaleXByMaxWidth(*text, 0);
    EXPECT_EQ(text->scaleX(), 1);
}

TEST_F(TextsTest, WritesNamesInAFontThatHasTheirLetters) {
    // This font has no letters, but it only matters which font is chosen. Line breaks don't count
    // as missing letters, and without checkGlyphs the style's font stays.
    Font::add(SANS, std::make_shared<BitmapFont>("<font/>", Texture::whole(page), 1));
    const TextStyle somebody{.font = "plain", .checkGlyphs = true};
    const auto fontOf = [&](const char* name) { return createTxt(name, {}, somebody)->format().font; };
    EXPECT_EQ(fontOf("ab\r\nba"), "plain");
    EXPECT_EQ(fontOf("abЖ"), SANS);
    EXPECT_EQ(newTextWithWordWrap("abЖ", 200, 200, somebody)->front()->format().font, SANS);
    EXPECT_EQ(createTxt("Ж", {}, PLAIN)->format().font, "plain");
    // Letters are counted, not bytes: a name of nine stays whole although it takes 18 bytes, and
    // one of eleven keeps its first nine.
    EXPECT_EQ(getCutText("Володимирко"), "Володимир..");
    EXPECT_EQ(getCutText("Володимир"), "Володимир");
    EXPECT_EQ(getCutText("花😀x", 2), "花😀..");
}

TEST_F(TextsTest, CentresABlockOfLines) {
    const auto block = getTextSprite("aa\na", 8, PLAIN);
    ASSERT_EQ(block->numChildren(), 2);
    // Two lines of 72 with a gap of 8 are 152 high, so the first starts at -76 and the second at
    // -76 + 80 = 4 before halving.
    EXPECT_EQ(block->childAt(0)->position(), (Point{-20, -38})); // half of design units
    EXPECT_EQ(block->childAt(1)->position(), (Point{-10, 2}));
}

TEST_F(TextsTest, ShadowFollowsItsText) {
    const auto text = createTextWithShadow("", {}, PLAIN);
    text->setText("aaaa");
    // The offset of 4 and 8 is halved, and the limit of 80 gives both fields a width of 40.
    text->setShadowStyle(0x102030, 0.5, 4, 8).setMaxWidth(80);
    EXPECT_EQ(text->backTextField->text(), "aaaa");
    EXPECT_EQ(text->backTextField->position(), (Point{2, 4}));
    EXPECT_NEAR(text->backTextField->width(), 40, 1e-3);
    EXPECT_NEAR(text->frontTextField->width(), 40, 1e-3);
    Transform::set(*text, {.x = 10, .color = 0xff0000, .textMaxWidth = 0});
    EXPECT_EQ(text->x(), 5);
    EXPECT_EQ(text->frontTextField->format().color, 0xff0000u);
    EXPECT_EQ(text->backTextField->format().color, 0x102030u);
    EXPECT_EQ(text->backTextField->scaleX(), 1);
}

TEST_F(TextsTest, ThinLettersGrowSmallerAsAWhole) {
    const auto text = make<SmartTextField>("aaaaa", TextFormat{"plain"}); // 100 wide
    text->applyMaxWidth(50);
    EXPECT_NEAR(text->scaleX(), 0.5, 1e-6);
    EXPECT_EQ(text->scaleY(), 1);
    // The second argument limits how thin the letters may get: the height shrinks to 0.5 / 0.8 =
    // 0.625. Each later setText() fits the new text again.
    text->applyMaxWidth(50, 0.8);
    EXPECT_NEAR(text->scaleX(), 0.5, 1e-6);
    EXPECT_NEAR(text->scaleY(), 0.625, 1e-6);
    text->setText("aaaaaa");
    EXPECT_NEAR(text->width(), 50, 1e-3);
    text->setText("a");
    EXPECT_EQ(text->scaleX(), 1);
    EXPECT_EQ(text->scaleY(), 1);
}

TEST_F(TextsTest, WrapsInABoxAndStandsByItsLetters) {
    const auto text = newTextWithWordWrap("aa aa aa", 200, 400, PLAIN);
    text->applyShadow();
    text->alignPrecisely("center", "center");
    EXPECT_EQ(text->front()->numLines(), 2);
    // textBounds() is in the field's own coordinates; its matrix brings the rectangle into those
    // of the parent, where the letters should be centred on 0.
    const Rect letters = text->front()->matrix().bounds(text->front()->textBounds());
    EXPECT_NEAR(letters.x + letters.width / 2, 0, 1e-3);
    EXPECT_NEAR(letters.y + letters.height / 2, 0, 1e-3);
    EXPECT_EQ(text->childAt(0)->position(), (text->front()->position() + Point{0, 3}));

    text->applyWordWrap(100, 20); // the letters shrink until both lines fit
    EXPECT_LE(text->front()->textBounds().height, 20);
}

TEST_F(TextsTest, LeavesNoLonelyWordInACentredText) {
    const double three = createTxt("aa aa aa", {}, PLAIN)->width();
    const auto text = newTextWithWordWrap("aa aa aa aa", 0, 0, PLAIN);
    // Three words would fit into the first line and leave one alone; two and two are wanted.
    text->applyWordWrap(three + 1, 400);
    EXPECT_EQ(text->front()->numLines(), 2);
    EXPECT_NEAR(text->front()->textBounds().width, createTxt("aa aa", {}, PLAIN)->textBounds().width, 1e-3);
}

TEST_F(TextsTest, CountsANumberUp) {
    const auto text = make<SmartTextField>("", TextFormat{"plain"});
    text->tweenNumberPrefix = "+";
    // The target comes first and the start second. With both equal nothing begins, and the text
    // stays as it is.
    text->tweenNumber(5, 5);
    EXPECT_EQ(text->text(), "");
    text->tweenNumber(100);
    EXPECT_EQ(text->text(), "+0");
    // A second count is refused while the first is running; after its 42 steps a new one may
    // begin.
    EXPECT_THROW(text->tweenNumber(7), std::logic_error);
    steps(21);
    EXPECT_EQ(text->text(), "+50");
    steps(21);
    EXPECT_EQ(text->text(), "+100");
    text->tweenNumber(0, 100);
    EXPECT_EQ(text->text(), "+100");
}

} // namespace
