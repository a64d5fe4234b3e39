/*
 * Checks the display tree without drawing it: where objects stand, which of them a touch finds,
 * how touches travel and how children are ordered and owned. Objects hang in a Stage of 100 by
 * 200, and an object's bounds follow from the position, scale, rotation, skew and pivot of itself
 * and its parents. A touch goes to the topmost object under the finger and then up through its
 * parents, and listen() writes down who heard what in which order. The last test collects images
 * in a MeshBatch, which needs no stage.
 */
#include "Fixture.hpp"
#include "platform/display/Image.hpp"
#include "platform/display/MeshBatch.hpp"
#include "platform/display/Stage.hpp"

#include <numbers>

namespace {

struct DisplayTest : PlatformTest {
    // Uses the page that the fixture holds at the time of the call, so a test that replaces page
    // gets images of another page from then on.
    Ref<Image> picture(float width, float height) {
        return make<Image>(std::make_shared<Texture>(Texture{page, 0, 0, width, height}));
    }
    Ref<Image> add(Container& to, const char* name, double x, double y, float width = 10, float height = 10) {
        auto image = to.addChild(picture(width, height));
        image->setPosition(x, y);
        image->setName(name);
        return image;
    }
    // Gives "" both when nothing is hit and when the object hit has no name, so objects that
    // matter to a test need one.
    std::string touched(double x, double y) {
        DisplayObject* hit = stage->hitTest({x, y});
        return hit ? hit->name() : "";
    }
    void listen(DisplayObject& object) { // "name phase", and the target where it isn't the object itself
        object.touchEvent().addListener(me.get(), [this](DisplayObject* o, const Touch& touch) {
            const char* phases[] = {"began", "moved", "ended", "cancelled"};
            log += o->name() + " " + phases[int(touch.phase)];
            if (touch.target != o) log += " at " + (touch.target ? touch.target->name() : "nothing");
            log += ", ";
        });
    }

    std::shared_ptr<TexturePage> page = std::make_shared<TexturePage>(64, 64, [] { return Pixels{}; });
    Ref<Stage> stage = make<Stage>(100, 200);
    Owned<Someone> me = make<Someone>();
    std::string log;
};

// Sine and cosine of a rounded pi / 2 are not exact, so turned bounds are compared with a
// tolerance; the others compare exactly.
void expectNear(const Rect& a, const Rect& b) {
    EXPECT_TRUE(std::abs(a.x - b.x) < 1e-6 && std::abs(a.y - b.y) < 1e-6 && std::abs(a.width - b.width) < 1e-6 &&
                std::abs(a.height - b.height) < 1e-6)
        << a.x << " " << a.y << " " << a.width << " " << a.height;
}

TEST_F(DisplayTest, PlacesObjectsWithinEachOther) {
    auto box = stage->addChild(make<Container>());
    box->setPosition(20, 30);
    box->setScale(2);
    auto image = add(*box, "image", 5, 5, 10, 4);
    // With nullptr the bounds are those on the stage: 20 + 2 * 5 = 30, 30 + 2 * 5 = 40, and twice
    // the size. Without an argument they are those in the parent.
    EXPECT_EQ(image->bounds(nullptr), (Rect{30, 40, 20, 8}));
    image->alignPivot("right", "bottom");
    // The pivot moves to (10, 4) while the position stays (5, 5), so the picture now ends at that
    // point: 5 - 10 = -5 and 5 - 4 = 1.
    EXPECT_EQ(image->bounds(), (Rect{-5, 1, 10, 4}));
    image->setRotation(std::numbers::pi / 2); // clockwise around the pivot
    expectNear(image->bounds(), {5, -5, 4, 10});
    image->setRotation(0);
    image->setSkew(std::numbers::pi / 2, std::numbers::pi / 2); // equal skews turn it, too
    expectNear(image->bounds(), {5, -5, 4, 10});
    image->setSkew(0, 0);

    // Sizes are set by way of the scale: 30 / 10 = 3 across and 2 / 4 = 0.5 down, both around the
    // pivot, hence x = 5 - 30 and y = 5 - 2.
    image->setWidth(30);
    image->setHeight(2);
    EXPECT_EQ(image->scaleX(), 3);
    EXPECT_EQ(image->bounds(), (Rect{-25, 3, 30, 2}));
    image->setScale(0);
    image->setWidth(5); // one squeezed to nothing finds back to its size
    EXPECT_EQ(image->scaleX(), 0.5);

    auto other = add(*stage, "other", 10, 10);
    EXPECT_EQ(other->localToGlobal({1, 2}), (Point{11, 12}));
    EXPECT_EQ(box->globalToLocal({30, 40}), (Point{5, 5}));
    // Goes up to the stage and down into the box: (10 - 20) / 2 = -5, (10 - 30) / 2 = -10, and the
    // size of 10 halves.
    EXPECT_EQ(other->bounds(box.get()), (Rect{-5, -10, 5, 5}));
}

TEST_F(DisplayTest, TouchesFindWhatLiesOnTop) {
    auto box = stage->addChild(make<Container>());
    add(*box, "lower", 0, 0, 40, 40);
    auto upper = add(*box, "upper", 10, 10);
    EXPECT_EQ(touched(15, 15), "upper");
    EXPECT_EQ(touched(5, 5), "lower");
    EXPECT_EQ(touched(41, 5), "");
    upper->setAlpha(0); // transparent objects take touches
    EXPECT_EQ(touched(15, 15), "upper");
    upper->setVisible(false); // invisible ones don't
    EXPECT_EQ(touched(15, 15), "lower");
    upper->setVisible(true);
    upper->setTouchable(false);
    EXPECT_EQ(touched(15, 15), "lower");
    upper->setTouchable(true);
    upper->setPosition(0, 0);
    upper->setScale(0); // nor does one that is squeezed to nothing
    EXPECT_EQ(touched(5, 5), "lower");
    box->setClip(Rect{0, 0, 20, 20});
    // The point still lies over "lower", which is 40 wide, but outside the clip of its parent.
    EXPECT_EQ(touched(30, 30), "");
    // Shuts out the children as well, though they are touchable themselves.
    box->setTouchable(false);
    EXPECT_EQ(touched(5, 5), "");
}

TEST_F(DisplayTest, FingerStaysWithWhatItTouchedFirst) {
    auto box = stage->addChild(make<Container>());
    box->setName("box");
    auto button = add(*box, "button", 0, 0);
    auto other = add(*stage, "other", 50, 50);
    for (DisplayObject* o : {static_cast<DisplayObject*>(box.get()), static_cast<DisplayObject*>(button.get()),
                             static_cast<DisplayObject*>(other.get())})
        listen(*o);
    stage->press(0, 5, 5);
    // Finger 0 is now above "other", yet "button" goes on hearing it until the release; finger 1
    // pressing there is a touch of its own.
    stage->move(0, 55, 55);
    stage->press(1, 55, 55);
    stage->release(0, 55, 55);
    EXPECT_EQ(log, "button began, box began at button, button moved, box moved at button, other began, "
                   "button ended, box ended at button, ");
    EXPECT_TRUE(stage->isTouched());

    log.clear();
    // A second press of the same finger first cancels the touch that is still open, so a listener
    // that heard "began" also hears an end.
    stage->press(1, 5, 5); // its release was lost
    EXPECT_EQ(log, "other cancelled, button began, box began at button, ");

    log.clear();
    button->destroy();
    // The test's own reference has to go too before freeDestroyed() can free the button. The box
    // still hears the end of the touch, with a null target that listeners must expect.
    button = nullptr;
    Object::freeDestroyed();
    stage->release(1, 5, 5);
    EXPECT_EQ(log, "box ended at nothing, ");

    log.clear();
    stage->press(0, 55, -1); // beside the screen
    EXPECT_EQ(log, "");
}

TEST_F(DisplayTest, ListenersMayCancelTheTouchThatTheyHear) {
    auto box = stage->addChild(make<Container>());
    box->setName("box");
    auto button = add(*box, "button", 0, 0);
    listen(*button);
    listen(*box);
    // Added after the logging listener, so "button began" is written before the cancelling starts.
    // The cancel is told inside the call that tells the press, and the box, whose turn has not
    // come yet, hears only the cancel and no "began".
    button->touchEvent().addListener(me.get(), [this](DisplayObject*, const Touch& touch) {
        if (touch.phase == TouchPhase::began) stage->cancelTouches();
    });
    stage->press(0, 5, 5);
    EXPECT_EQ(log, "button began, button cancelled, box cancelled at button, ");
    EXPECT_FALSE(stage->isTouched());
}

TEST_F(DisplayTest, TreeKeepsItsOrderAndItsStage) {
    auto box = make<Container>();
    auto a = add(*box, "a", 0, 0), b = add(*box, "b", 0, 0), c = add(*box, "c", 0, 0);
    const auto order = [&] {
        std::string names;
        for (int i = 0; i < box->numChildren(); ++i) names += box->childAt(i)->name();
        return names;
    };
    stage->addChild(box);
    EXPECT_EQ(a->stage(), stage.get());
    box->setChildIndex(a.get(), 2);
    EXPECT_EQ(order(), "bca");
    box->swapChildren(a.get(), b.get());
    EXPECT_EQ(order(), "acb");
    // Adding a child that is there already moves it: "acb" loses its a and gets it back at the
    // end.
    box->addChild(a); // on top
    EXPECT_EQ(order(), "cba");
    box->setChildIndex(b.get(), 0);
    box->addChild(a, 0);
    EXPECT_EQ(order(), "abc");
    // The box is in the stage, so this would close a circle, as would a box within itself.
    EXPECT_THROW(box->addChild(stage), std::logic_error);
    EXPECT_THROW(box->addChild(box), std::logic_error);
    box->removeFromParent();
    EXPECT_EQ(a->stage(), nullptr);

    box->destroy(); // with all that is in it
    EXPECT_TRUE(a->isDestroyed());
    EXPECT_THROW(stage->addChild(a), std::logic_error);
    auto late = add(*box, "late", 0, 0); // to one that has ended: it gets no dangling parent
    box = nullptr;
    Object::freeDestroyed();
    EXPECT_EQ(late->parent(), nullptr);
}

TEST_F(DisplayTest, BatchTakesPicturesAsTheyStand) {
    auto batch = make<MeshBatch>(), all = make<MeshBatch>();
    auto image = picture(10, 10);
    image->setPosition(5, 0);
    image->setScale(2);
    batch->addMesh(*image);
    batch->setPosition(100, 0);
    // Takes the picture with the batch's own position on top: 5 + 100 = 105 to 125. Together with
    // the image itself at 5 to 25 that spans 5 to 125, a width of 120.
    all->addMesh(*batch);
    all->addMesh(*image);
    EXPECT_EQ(all->numParts(), 2);
    EXPECT_EQ(all->bounds(), (Rect{5, 0, 120, 20}));
    // The parts of a batch share one page, so a picture from a new page is refused.
    page = std::make_shared<TexturePage>(64, 64, [] { return Pixels{}; });
    EXPECT_THROW(all->addMesh(*picture(1, 1)), std::logic_error);
    EXPECT_THROW(make<Image>(nullptr), std::logic_error);
}

} // namespace
