/*
 * Checks views, looks, pictures and movies on the stage of the fixture. Positions given to the
 * framework are in design units, which the fixture's window halves, while those read back from
 * display objects are in stage units. Anything that moves does so in steps(), by way of the
 * program's clock, so the expected numbers depend on how many steps have gone by.
 */
#include "Fixture.hpp"

#include "framework/ImageUtil.hpp"
#include "framework/View.hpp"

namespace {

struct ViewsTest : FrameworkTest {};

// Makes two members of the base classes public, so that the tests can call them.
struct Panel : View {
    using Controller::addDelayedCall;
    using View::createContent;
};

TEST_F(ViewsTest, StandsInDesignUnitsAndEndsWithItsContent) {
    auto panel = make<Panel>();
    // A view takes children only once it has content. The position set before createContent() is
    // kept and given to the content, halved.
    EXPECT_THROW(panel->addChild(picture(8, 8)), std::logic_error);
    panel->setPosition({100, 60});
    panel->createContent(&main->root());
    EXPECT_EQ(panel->content()->position(), (Point{50, 30}));
    // The references to the content and the icon outlive the panel, so that both can still be
    // asked whether they were destroyed.
    const Ref<Container> content = panel->content();
    const auto icon = panel->addChild(picture(8, 8), true);
    int calls = 0;
    // The call repeats without a pause, but not within the first step. Dropping the panel must end
    // it, or the count would grow during the ten steps that follow.
    panel->addDelayedCall(
        0, [&] { ++calls; }, 0);
    steps(1);
    EXPECT_EQ(calls, 0);
    steps(3);
    EXPECT_EQ(calls, 2);
    panel.reset();
    steps(10);
    EXPECT_EQ(calls, 2);
    EXPECT_TRUE(content->isDestroyed());
    EXPECT_TRUE(icon->isDestroyed());
    EXPECT_FALSE(main->root().contains(content.get()));

    panel = make<Panel>();
    // A position passed as a Point is taken as it is, without halving, and the parent may be null.
    panel->createContent(nullptr, Point{100, 60});
    EXPECT_EQ(panel->content()->position(), (Point{100, 60}));
}

TEST_F(ViewsTest, Breathes) {
    for (const bool isSmooth : {false, true}) {
        const int half = isSmooth ? 65 : 54; // steps
        const auto icon = picture(8, 8);
        icon->setScale(0.5);
        icon->setScaleX(-0.5); // mirrored
        auto live = make<LiveContent>(icon.get(), isSmooth);
        // The scale swings by 3 percent around the one it finds: 0.5 * 1.03 = 0.515 at once, and
        // 0.5 * 0.97 = 0.485 half a swing later. The mirrored axis keeps its sign.
        EXPECT_DOUBLE_EQ(icon->scaleY(), 0.515);
        steps(half);
        EXPECT_DOUBLE_EQ(icon->scaleY(), 0.485);
        EXPECT_DOUBLE_EQ(icon->scaleX(), -0.485);
        steps(half);
        EXPECT_DOUBLE_EQ(icon->scaleY(), 0.515);
        steps(10);
        const double held = icon->scaleY();
        live.reset(); // the icon keeps its present scale
        steps(10);
        EXPECT_EQ(icon->scaleY(), held);
    }
}

TEST_F(ViewsTest, LaterPartsOfALookWin) {
    const auto icon = picture(100, 50);
    icon->setAlpha(0.5);
    Transform::set(*icon, {});
    EXPECT_EQ(icon->bounds(), (Rect{0, 0, 100, 50}));
    // The scale of 2 is set first, scaleX then makes the width 300, and the height of 10 replaces
    // what the scale gave. Unlike the position, the height isn't halved.
    Transform::set(*icon, {.x = 100, .y = 50, .scale = 2, .scaleX = 3, .height = 10});
    EXPECT_EQ(icon->bounds(), (Rect{50, 25, 300, 10}));
    // With adaptPosition off, x is taken as it stands; y isn't given and stays at 25.
    Transform::set(*icon, {.x = 100, .alpha = 1, .adaptPosition = false});
    EXPECT_EQ(icon->position(), (Point{100, 25}));
    EXPECT_EQ(icon->alpha(), 1);
}

TEST_F(ViewsTest, ChangesItsParentWithoutMoving) {
    const auto from = main->root().addChild(make<Container>());
    const auto to = main->root().addChild(make<Container>());
    from->setPosition(30, 40);
    from->setScale(2);
    to->setPosition(-10, 5);
    to->setRotation(1);
    const auto icon = from->addChild(picture(8, 8));
    icon->setPosition(7, 9);
    // In the root's coordinates this is 30 + 2 * 7 = 44 and 40 + 2 * 9 = 58. The new parent is
    // shifted and turned, so the icon needs another position of its own to stay there.
    const Point before = icon->localToGlobal({});
    Transform::moveToAnotherParent(icon, *to);
    EXPECT_EQ(icon->parent(), to.get());
    EXPECT_NEAR((icon->localToGlobal({}) - before).length(), 0, 1e-9);
}

TEST_F(ViewsTest, PicturesInDesignUnits) {
    auto atlas = std::make_shared<TextureAtlas>("x", page);
    atlas->addRegion("corner", 0, 0, 10, 12);
    atlas->addRegion("line", 0, 0, 10, 4);
    atlas->addRegion("back", 0, 0, 4, 4);
    const auto image = ImageUtil::createNewImage(atlas, "corner", 20, -30, 1, 2, 90);
    EXPECT_EQ(image->position(), (Point{10, -15}));
    // The picture of 10 x 12 is stretched to 10 x 24, and a turn by 90 degrees makes the 24 its
    // width.
    EXPECT_NEAR(image->width(), 24, 1e-9);
    EXPECT_FALSE(image->isTouchable());
    EXPECT_EQ(ImageUtil::createSquare(atlas, "back", 2, 4, 60, 80)->bounds(), (Rect{1, 2, 30, 40}));
    EXPECT_THROW(ImageUtil::createNewImage(atlas, "none"), std::runtime_error);

    const auto panel = ImageUtil::createPanelFromParts(atlas, "corner", "line", "back", 200, 120);
    const Rect bounds = panel->bounds();
    EXPECT_NEAR(bounds.x, 0, 1e-9);
    EXPECT_NEAR(bounds.y, 0, 1e-9);
    EXPECT_NEAR(bounds.width, 100, 1e-9);
    EXPECT_NEAR(bounds.height, 60, 1e-9);

    const auto icon = picture(100, 50);
    icon->setScale(3);
    // The limit of 41 is 20.5 on the stage, and the picture ends at a whole 20 x 10. The earlier
    // scale of 3 has no effect.
    ImageUtil::scaleImage(*icon, 41);
    EXPECT_EQ(icon->bounds(), (Rect{0, 0, 20, 10}));
}

const char* const LIBRARY = R"({"frameRate": 60, "md5": "", "movies": [
  {"id": "hop", "isSampleMovie": true, "layers": [{"name": "animObj", "keyframes": [
    {"index": 0, "duration": 2, "ref": "dot", "loc": [0, -30], "tweened": false}, {"index": 2, "duration": 1, "ref": "dot"}]}]},
  {"id": "wave", "layers": [{"name": "a", "keyframes": [{"index": 0, "duration": 3, "ref": "dot"}]}]}],
  "textureGroups": [{"scaleFactor": 1, "atlases": [{"file": "x.png",
    "textures": [{"symbol": "dot", "rect": [0, 0, 4, 4], "origin": [0, 0], "tint_color": 0}]}]}]})";

TEST_F(ViewsTest, MoviesTellTheirEndAndGiveBackWhatTheyMoved) {
    // The library gets only the address of the atlas, which is declared first and so outlives it.
    TextureAtlas atlas("x", page);
    atlas.addRegion("dot", 0, 0, 4, 4);
    const auto library = make<LibraryKinora>(LIBRARY, &atlas, DeviceAdapt::multiply());
    const auto parent = main->root().addChild(make<Container>());
    int ends = 0;
    const Action<> onEnd(owner.get(), [&] { ++ends; });
    // Puts a movie on the stage and on the clock, which moves it on with each step.
    const auto show = [&](const auto& movie) {
        parent->addChild(movie);
        main->clock().add(movie.get());
        return movie;
    };
    const auto once = show(ImageUtil::createOnePlayMovie("wave", *library, Point{10, 20}, false, onEnd));
    const auto endless = show(ImageUtil::createLoopPlayMovie("wave", *library));
    EXPECT_EQ(once->position(), (Point{5, 10}));
    // The movie has three frames, so ten steps are enough for one to end and for the other to
    // start anew.
    steps(10);
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(once->isPlaying());
    EXPECT_TRUE(endless->isPlaying());

    const Ref<DisplayObject> icon = parent->addChild(picture(8, 8), 0);
    icon->setPosition(50, 60);
    // The movie takes the icon's place in the parent and carries the icon in the layer "animObj".
    const auto hop = ImageUtil::createOPSampleMovieContRemove("hop", *library, icon, parent.get(), onEnd);
    main->clock().add(hop.get());
    EXPECT_EQ(parent->childIndex(hop.get()), 0);
    EXPECT_EQ(icon->parent(), hop.get());
    steps(1);
    // The first frame lifts the icon by 30 design units: 60 - 15 = 45.
    EXPECT_EQ(icon->localToGlobal({}), parent->localToGlobal({50, 45}));
    steps(10);
    EXPECT_EQ(ends, 2);
    // At the end the icon is back in its old parent, at its old depth and position, and the movie
    // has left the stage.
    EXPECT_EQ(parent->childIndex(icon.get()), 0);
    EXPECT_EQ(icon->position(), (Point{50, 60}));
    EXPECT_EQ(hop->parent(), nullptr);
}

} // namespace
