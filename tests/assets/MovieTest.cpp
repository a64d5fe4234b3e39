// Recipes, limbs and the keyframes that come out of them.

#include "SmallArt.hpp"

#include "assets/AtlasArt.hpp"
#include "assets/Player.hpp"

#include <cmath>
#include <gtest/gtest.h>

namespace {

// Follows a recipe from its text to what is seen of it: readRecipe() parses the text, AtlasArt
// draws the pictures it needs, and Player makes timelines that can be drawn and measured. This
// struct holds a small art folder with its shared definitions, and folder() joins them into an
// ArtFolder. The tests write their drawings and recipes first; where they need a Player, they then
// make the ArtFolder, the AtlasArt and the Player in this order, as each is built from the one
// before.
struct Stage {
    SmallArt small;
    // Read from small's folder while the struct is being made, so small has to stay declared above
    // it.
    std::string defs = Drawing::readSharedDefs(small.art() / "defs.svg");

    ArtFolder folder() const { return {small.art(), "test", defs}; }
};

TEST(Movies, FigureAtRestLooksLikeItsDrawing) {
    Stage stage;
    drawFigure(stage.small, "test/figure.svg");
    // A movie that is played once needs two frames or more, hence 2 for a figure that doesn't
    // move.
    stage.small.write("test/still.movie", "movie 2\nfigure figure\n");
    const ArtFolder folder = stage.folder();
    AtlasArt art(folder);
    Player player(art, {"still"});
    const Picture whole = folder.drawing("figure").render();
    // This has to be the size of the drawing, because the pixels of both are compared index by
    // index.
    Picture played(80, 120);
    player.draw(canvasOn(played).get(), "still", 0, {1, 0, 0, 1, 40, 116}); // the pivot, in pixels
    // Counts channels, not pixels: the four bytes of a pixel are compared one by one, and a
    // difference of up to 8 is let pass.
    int different = 0;
    for (size_t i = 0; i < whole.pixels.size(); ++i)
        for (int shift = 0; shift < 32; shift += 8)
            if (std::abs(int(whole.pixels[i] >> shift & 255) - int(played.pixels[i] >> shift & 255)) > 8) ++different;
    EXPECT_EQ(different, 0);
    EXPECT_EQ(player.timeline("still").layers.size(), 3u); // the hidden hat isn't even drawn
    EXPECT_LT(art.pixels({"figure", "ear"}).width, 24) << "limbs are cut to what is seen of them";
}

TEST(Movies, KeyframesKeepTheMotion) {
    Stage stage;
    drawFigure(stage.small, "test/figure.svg");
    // A wave in a loop has to fit into its length, and the period of 60 goes twice into 120. The
    // steps mix turning, stretching, mirroring, fading and hiding with several easings, which
    // straight lines between few keyframes would miss.
    stage.small.write("test/dance.movie", R"(movie 120 loop
figure figure scale 1.2 0.8
  30 turn 40  back
  90 move 60 -80 stretch 1.3  elastic
pose head
  0 turn -10
  60 turn 200  inout
  wave y 4 60 7
pose ear
  50 scale -1 1  out
  70 alpha 0  in
  80 hide
  95 show
pose hat
  40 show
)");
    const ArtFolder folder = stage.folder();
    AtlasArt art(folder);
    Player player(art, {"dance"});
    const Recipe& recipe = art.recipe("dance");
    // The recipe played out frame by frame is the measure. The timeline has only its keyframes and
    // has to work out the frames between them.
    const auto wanted = playRecipe(recipe);
    const Timeline& timeline = player.timeline("dance");
    size_t keyframes = 0;
    for (size_t i = 0; i < timeline.layers.size(); ++i) {
        const TimelineLayer& layer = timeline.layers[i];
        keyframes += layer.keyframes.size();
        // Layers are matched by name, since their places in the timeline and in the recipe may
        // differ. The search has no end of its own and counts on the name being in the recipe.
        size_t index = 0;
        while (recipe.layers[index].name != layer.name) ++index;
        const Symbol& symbol = art.symbols().at(pictureAt(recipe.layers[index], 0));
        for (int frame = 0; frame < 120; ++frame) {
            const Keyframe shown = layer.at(frame);
            const Shown& right = wanted[index][frame];
            ASSERT_EQ(shown.visible, right.visible) << layer.name << " at " << frame;
            if (!right.visible) continue;
            // About one step of 255 in opacity.
            ASSERT_NEAR(shown.alpha, right.alpha, 0.004) << layer.name << " at " << frame;
            for (const Point corner : {Point{0, 0}, {symbol.width, symbol.height}}) {
                // Takes a corner from the symbol's pixels to the recipe's units: the pivot comes
                // off first, then the scale at which the symbol was drawn. Both matrices have to
                // send it to nearly the same place. Two opposite corners show errors in turn and
                // stretch that the pivot alone would hide.
                const Point unit{(corner.x - symbol.pivotX) / symbol.scaleX,
                                 (corner.y - symbol.pivotY) / symbol.scaleY};
                const Point is = shown.matrix() * corner, should = right.matrix * unit;
                ASSERT_LT(std::hypot(is.x - should.x, is.y - should.y), 0.26) << layer.name << " at " << frame;
            }
        }
    }
    // A keyframe on each frame would pass all the checks above, so their number is limited too: on
    // average fewer than 60 for a layer's 120 frames.
    EXPECT_LT(keyframes, 120 * timeline.layers.size() / 2);
}

TEST(Movies, PicturesAreDrawnNoLargerThanTheyAreShown) {
    Stage stage;
    stage.small.drawing("test/sky.svg", R"(width="400" height="200" data-pivot="0 0")",
                        R"(<rect width="400" height="200"/>)");
    stage.small.write("test/far.movie", "static 1\nlayer sky sky scale 0.25 at 10 20\n");
    const ArtFolder folder = stage.folder();
    AtlasArt art(folder);
    Player player(art, {"far"});
    // 400 wide at a scale of 0.25 is 100, and no more pixels than that are drawn. The box starts
    // at 10, 20 and so ends at 10 + 100 = 110 and 20 + 50 = 70.
    EXPECT_EQ(art.pixels({"sky"}).width, 100);
    const Box box = player.bounds("far", 0);
    EXPECT_NEAR(box.left, 10, 0.01);
    EXPECT_NEAR(box.right, 110, 0.01);
    EXPECT_NEAR(box.bottom, 70, 0.01);
}

TEST(Movies, PanelKeepsItsCornersAndFillsItsSize) {
    Stage stage;
    stage.small.drawing(
        "test/frame.svg", R"(width="30" height="30")",
        R"(<rect width="30" height="30" fill="#00f"/><rect x="10" y="10" width="10" height="10" fill="#f00"/>)");
    stage.small.write("test/box.movie", "static 1\npanel frame at 5 5 size 100 60 cut 10 10 10 10\n");
    const ArtFolder folder = stage.folder();
    AtlasArt art(folder);
    Player player(art, {"box"});
    Picture picture(110, 70);
    player.draw(canvasOn(picture).get(), "box", 0);
    // The panel covers columns 5 to 104 and rows 5 to 64, with a border of 10. Row 4 is outside,
    // row 14 is the last of the upper border, 16, 16 and 94, 54 lie in the middle, 104, 64 is the
    // last pixel of a corner, and row 65 is outside again. Blue is 0xff0000ff here and red
    // 0xffff0000.
    EXPECT_EQ(picture.row(4)[50], 0u);
    EXPECT_EQ(picture.row(14)[50], 0xff0000ffu);
    EXPECT_EQ(picture.row(16)[16], 0xffff0000u);
    EXPECT_EQ(picture.row(54)[94], 0xffff0000u);
    EXPECT_EQ(picture.row(64)[104], 0xff0000ffu);
    EXPECT_EQ(picture.row(65)[50], 0u);
}

TEST(Movies, RepeatsAndSumsAreWrittenOut) {
    Stage stage;
    stage.small.drawing("test/dot.svg", R"(width="4" height="4")", R"(<rect width="4" height="4"/>)");
    stage.small.write(
        "test/ring.movie",
        "static 1\nrepeat 2\nrepeat 3\nlayer dot$j$i dot at $(10*$i - 2) $(5 * (1 + $j))\nend\nend  # done\n");
    const Recipe recipe = readRecipe(stage.small.art() / "test/ring.movie", stage.folder());
    ASSERT_EQ(recipe.layers.size(), 6u);
    // The counters start at 0, $i for the inner repeat and $j for the outer one. The last of the
    // six layers has j = 1 and i = 2, so x is 10 * 2 - 2 = 18 and y is 5 * (1 + 1) = 10.
    EXPECT_EQ(recipe.layers[5].name, "dot12");
    EXPECT_EQ(recipe.layers[5].rest[size_t(Property::X)], 18);
    EXPECT_EQ(recipe.layers[5].rest[size_t(Property::Y)], 10);
}

TEST(Movies, FaultsNameFileAndLine) {
    Stage stage;
    drawFigure(stage.small, "test/figure.svg");
    const std::pair<const char*, const char*> cases[] = {
        {"movie 10\nlayer a nothing\n", "bad.movie:2: there is no picture \"nothing\""},
        {"movie 10\n\nlayer a figure#tail\n", "bad.movie:3: \"figure\" has no limb \"tail\""},
        {"movie 10\nlayer a movie:other\n", "bad.movie:2: there is no movie \"other\""},
        {"movie 10\nfigure figure\nfigure figure\n", "bad.movie:3: a layer \"figure\" is there already, from line 2"},
        {"movie 1\nlayer a figure\n", "bad.movie:1: a movie that is played once needs two frames or more"},
        {"movie 10 loop\nlayer a figure\n  wave x 2 4\n",
         "bad.movie:3: the loop of 10 frames isn't a multiple of the period"},
        {"movie 10\nlayer a figure\n  20 turn 5\n", "bad.movie:3: the movie has the frames 0 to 9"},
        {"movie 10\nlayer a figure\n  2 turn five\n", "bad.movie:3: turn isn't a number: five"},
        {"movie 10\nrepeat 2\nlayer a$i figure\n", "bad.movie:2: \"repeat\" without an \"end\""},
    };
    for (const auto& [text, message] : cases) {
        stage.small.write("test/bad.movie", text);
        try {
            readRecipe(stage.small.art() / "test/bad.movie", stage.folder());
            // Reached only when nothing was thrown. The failure is recorded, and the next case
            // still runs.
            ADD_FAILURE() << "accepted: " << text;
        } catch (const std::exception& error) {
            EXPECT_NE(std::string(error.what()).find(message), std::string::npos) << error.what();
        }
    }
}

} // namespace
