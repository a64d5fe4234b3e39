// What the renderer makes of the display tree, pixel by pixel.

#include "Fixture.hpp"
#include "platform/display/Image.hpp"
#include "platform/display/MeshBatch.hpp"
#include "platform/window/Window.hpp"

#include <SDL.h>

namespace {

struct PictureTest : PlatformTest {
    static constexpr int SIZE = 64;

    // One colour, premultiplied: R, G, B and opacity.
    static TextureRef page(std::array<std::uint8_t, 4> color) {
        // The page gets a function that makes its pixels, not the pixels themselves; it keeps the
        // colour by value because it may be called after page() has returned.
        return Texture::whole(std::make_shared<TexturePage>(8, 8, [color] {
            Pixels pixels{8, 8, {}};
            for (int i = 0; i < 64; ++i) pixels.data.insert(pixels.data.end(), color.begin(), color.end());
            return pixels;
        }));
    }
    Ref<Image> add(const TextureRef& texture, double x, double y, double width, double height) {
        auto image = stage->addChild(make<Image>(texture));
        image->setPosition(x, y);
        image->setWidth(width);
        image->setHeight(height);
        return image;
    }
    void draw() { pixels = window->picture(*stage); }
    // Reads one pixel of the last draw() as "rrggbb". The position counts in window pixels, which
    // equal stage units only until a test resizes the window.
    std::string at(int x, int y) const {
        const std::uint8_t* p = &pixels.data.at(size_t(y * pixels.width + x) * 4);
        char text[16];
        std::snprintf(text, sizeof text, "%02x%02x%02x", p[0], p[1], p[2]);
        return text;
    }

    Owned<Window> window = make<Window>(Window::Options{SIZE, 2 * SIZE, true, true, "test"});
    Ref<Stage> stage = make<Stage>(SIZE, 2 * SIZE);
    TextureRef white = page({255, 255, 255, 255}), red = page({255, 0, 0, 255});
    Pixels pixels;
};

TEST_F(PictureTest, LooksOfAPicture) {
    ASSERT_EQ(window->rendererProblem(), "");
    add(red, 0, 0, SIZE, SIZE);
    // With premultiplied colour, opacity 0 hides nothing below and the colour is simply added:
    // ff0000 and blue 64 give ff0040.
    const TextureRef glow = page({0, 0, 64, 0}); // light: colour without opacity
    const auto place = [&](int column, const TextureRef& texture) { return add(texture, column * 8, 0, 8, 8); };
    place(1, white);
    place(2, white)->setColor(0x3366ff);
    // Half of white over red: red stays 255, green and blue come to about 128, hence ff8080.
    place(3, white)->setAlpha(0.5);
    place(4, glow);
    // Takes green away from white, which leaves ff00ff.
    place(5, white)->setLook({{0, -127, 0}});
    place(6, white)->setGrey(true);
    auto hidden = place(7, white);
    hidden->setVisible(false);
    draw();
    const char* const expected[] = {"ff0000", "ffffff", "3366ff", "ff8080", "ff0040", "ff00ff", "c8cccc", "ff0000"};
    for (int i = 0; i < 8; ++i) EXPECT_EQ(at(i * 8 + 4, 4), expected[i]) << i;
    EXPECT_EQ(at(4, 9), "ff0000");
}

TEST_F(PictureTest, KeepsTheOrderOfManyPagesAndMovesWhatMoves) {
    std::vector<Ref<Image>> stripes;
    for (int i = 0; i < 20; ++i)
        stripes.push_back(add(page({std::uint8_t(i * 10), 0, 0, 255}), 0, i * 3, SIZE, SIZE)); // each covers the last
    draw();
    // Stripe i is on top from i * 3 to the start of the next one, so the row i * 3 + 1 shows its
    // red, i * 10.
    for (int i = 0; i < 20; ++i) EXPECT_EQ(std::stoi(at(30, i * 3 + 1).substr(0, 2), nullptr, 16), i * 10);
    EXPECT_EQ(window->painter()->drawCalls(), 20); // each for itself is quicker, as long as they are few

    auto box = make<Container>();
    stage->addChild(box, 0);
    // Moves the stripes out of the stage and keeps their order, as each is added on top of the
    // last.
    for (auto& stripe : stripes) box->addChild(stripe);
    stripes[19]->setVisible(false);
    draw();
    box->setX(10); // all in it follow, also what is seen only later
    draw();
    stripes[19]->setVisible(true);
    draw();
    // The box begins at x = 10 now, so 5 shows the window's background. At 15 the last stripe is
    // seen, 19 * 10 = 190 = be, though it was hidden while the box moved.
    EXPECT_EQ(at(5, 60), "1c1145");
    EXPECT_EQ(at(15, 60), "be0000");
}

TEST_F(PictureTest, ManyChangesBetweenPagesAreOneCall) {
    const TextureRef pages[] = {white, red, page({0, 255, 0, 255})};
    // The page changes with every picture, but a column has one colour only, so a wrong page shows
    // at once. 300 pictures make 100 rounds over 8 rows, which fill the height of 64 down to the
    // last row checked.
    for (int i = 0; i < 300; ++i) add(pages[i % 3], i % 3 * 8, i / 3 % 8 * 8, 8, 8);
    draw();
    for (int y = 4; y < SIZE; y += 8) EXPECT_EQ(at(4, y) + at(12, y) + at(20, y), "ffffffff000000ff00") << y;
    EXPECT_EQ(window->painter()->drawCalls(), 1);
}

TEST_F(PictureTest, DrawsMoreThanOneCallCanTake) {
    auto batch = stage->addChild(make<MeshBatch>());
    auto dot = make<Image>(white);
    dot->setScale(1.0 / 8);
    // The batch keeps a copy of the dot as it stands, so one Image, moved and later coloured red,
    // serves for all. The dots are one pixel in size and stay above y = 32, clear of what is
    // checked at 40.
    for (int i = 0; i < Painter::QUADS + 100; ++i) {
        dot->setPosition(i % SIZE, i / SIZE % 32);
        batch->addMesh(*dot);
    }
    dot->setColor(0xff0000);
    // Added after more quads than fit into one call, so it comes out only if the rest is drawn in
    // a second one.
    dot->setPosition(0, 40);
    batch->addMesh(*dot);
    add(white, 10, 40, 8, 8);
    draw();
    EXPECT_EQ(at(0, 0), "ffffff");
    EXPECT_EQ(at(0, 40), "ff0000");
    EXPECT_EQ(at(12, 42), "ffffff");
    EXPECT_EQ(window->painter()->drawCalls(), 2);
}

TEST_F(PictureTest, ClipsAndScalesToTheWindow) {
    auto outer = stage->addChild(make<Container>()), inner = outer->addChild(make<Container>());
    // The clips work together: the outer covers 8 to 40 both ways, the inner 16 to 48 across and
    // 16 to 24 down, so white is left from 16 to 40 and from 16 to 24. check() tests points just
    // within and just beyond these edges.
    outer->setClip(Rect{8, 8, 32, 32});
    inner->setPosition(16, 16);
    inner->setClip(Rect{0, 0, 32, 8});
    inner->addChild(make<Image>(white))->setScale(8);
    add(red, 0, 56, 8, 8);
    draw();
    const auto isWhite = [&](double x, double y) {
        const Point p = window->toWindow({x, y});
        return at(int(p.x), int(p.y)) == "ffffff";
    };
    const auto check = [&] {
        EXPECT_TRUE(isWhite(17, 17) && isWhite(39, 23));
        EXPECT_FALSE(isWhite(41, 17) || isWhite(17, 25) || isWhite(15, 17) || isWhite(17, 15));
    };
    check();

    // A window of another size: the same width for the game, another height, and bars beside a wide one.
    struct Case {
        int width, height, screenHeight;
        double left;
    };
    // The height follows from the width of 64: 96 by 128 has the scale 1.5 and 128 / 1.5 gives 85.
    // For 400 by 200 that way would give only 32, so the height stays at 85, the picture is about
    // 150 wide, and (400 - 150) / 2 = 125 is left on either side.
    for (const Case& c :
         {Case{128, 256, 128, 0}, Case{64, 100, 100, 0}, Case{400, 200, 85, 125}, Case{96, 128, 85, 0}}) {
        window->resize(c.width, c.height);
        stage->resize(window->screenHeight());
        EXPECT_EQ(stage->screenHeight(), c.screenHeight);
        EXPECT_EQ(window->toScreen({c.left, 0}), Point{});
        draw();
        EXPECT_EQ(pixels.width, c.width);
        EXPECT_EQ(pixels.height, c.height);
        check();
        const Point corner = window->toWindow({1, 57});
        EXPECT_EQ(at(int(corner.x), int(corner.y)), "ff0000");
        if (c.left) {
            EXPECT_EQ(at(int(c.left) - 1, int(corner.y)), "1c1145");
        }
    }
}

TEST_F(PictureTest, ComesBackAfterTheRendererForgotAll) {
    add(red, 0, 0, SIZE, SIZE);
    draw();
    SDL_Event reset{};
    reset.type = SDL_RENDER_DEVICE_RESET;
    SDL_PushEvent(&reset);
    // Handling the event is what tells the window that its textures are lost; the next draw() has
    // to bring them back.
    window->handleInput(*stage);
    draw();
    EXPECT_EQ(at(5, 5), "ff0000");
}

TEST_F(PictureTest, BrokenObjectIsToldAndTheRestGoesOn) {
    struct Broken : Container {
        void draw(Painter&, const DrawState&) override { throw std::runtime_error("broken"); }
    };
    add(red, 0, 0, SIZE, SIZE);
    auto broken = stage->addChild(make<Broken>());
    draw();
    EXPECT_EQ(errors, "broken\n");
    EXPECT_EQ(at(5, 5), "ff0000");
    // Once destroyed it is no longer drawn, so the second draw() adds no further error.
    broken->destroy();
    draw();
    EXPECT_EQ(errors, "broken\n");
}

} // namespace
