#include "kinora/Movie.hpp"
#include "kinora/LibraryKinora.hpp"
#include "kinora/SampleMovie.hpp"
#include "kinora/StaticMovie.hpp"
#include "platform/display/Stage.hpp"

#include <gtest/gtest.h>

namespace {

// A ball that runs right for four frames, turns into a box for two; the box holds a blinking light.
const char* const LIBRARY = R"({"frameRate": 60, "md5": "", "movies": [
  {"id": "run", "layers": [
    {"name": "thing", "keyframes": [
      {"index": 0, "duration": 4, "ref": "ball", "loc": [0, 8], "tintColor": "#FFFF00"},
      {"index": 4, "duration": 2, "ref": "blink", "loc": [40, 8], "label": "box", "tweened": false}]},
    {"name": "short", "keyframes": [{"index": 0, "duration": 2, "ref": "ball", "redMultipler": 0.5, "blueMultipler": 2}]}]},
  {"id": "blink", "layers": [{"name": "light", "keyframes": [
      {"index": 0, "duration": 1, "ref": "ball"}, {"index": 1, "duration": 3}]}]},
  {"id": "panel", "isStaticMovie": true, "layers": [{"name": "a", "keyframes": [
      {"index": 0, "duration": 1, "ref": "ball", "pivot": [4, 4]},
      {"index": 1, "duration": 1, "ref": "ball", "loc": [20, 0], "scale": [2, 2], "visible": false},
      {"index": 2, "duration": 1, "ref": "far"}, {"index": 3, "duration": 1, "ref": "blink"}]}]},
  {"id": "hop", "isSampleMovie": true, "layers": [{"name": "animObj", "keyframes": [
      {"index": 0, "duration": 2, "ref": "ball"}, {"index": 2, "duration": 1, "ref": "ball", "loc": [0, -30]}]}]}],
  "textureGroups": [{"scaleFactor": 1, "atlases": [{"file": "x.png", "textures": [
    {"symbol": "ball", "rect": [0, 0, 8, 8], "origin": [0, 0], "tint_color": 0},
    {"symbol": "far", "rect": [0, 0, 8, 8], "origin": [0, 0], "tint_color": 0}]}]}]})";

TextureAtlas atlasOf(std::initializer_list<const char*> names) {
    TextureAtlas atlas("x", std::make_shared<TexturePage>(16, 16, [] { return Pixels{}; }));
    for (const char* name : names) atlas.addRegion(name, 0, 0, 8, 8);
    return atlas;
}

struct MovieTest : testing::Test {
    MovieTest() : library(make<LibraryKinora>(LIBRARY, &atlas, 1)), stage(make<Stage>(100, 100)) {}
    ~MovieTest() override {
        stage = nullptr;
        library.reset();
        Object::freeDestroyed();
        EXPECT_EQ(Object::count, 0);
    }
    Ref<Movie> show(const char* name) {
        auto movie = library->createMovie(name);
        movie->labelPassed.addListener(stage.get(), [this](Timeline* m, const std::string& label) {
            log += std::to_string(m->frame()) + ":" + label.substr(label.rfind('.') + 1) + " ";
        });
        movie->completeEvent.addListener(stage.get(), [this] { log += "complete "; });
        stage->addChild(movie);
        stage->clock().add(movie.get());
        return movie;
    }
    void steps(int n) {
        while (n--) stage->step();
    }
    TextureAtlas atlas = atlasOf({"ball", "far"});
    Owned<LibraryKinora> library;
    Ref<Stage> stage;
    std::string log;
};

TEST_F(MovieTest, FollowsItsKeyframesAndLoops) {
    auto movie = show("run");
    DisplayObject* thing = movie->childByName("thing");
    steps(2);
    EXPECT_DOUBLE_EQ(thing->x(), 20);
    EXPECT_EQ(static_cast<Image*>(thing)->color(), 0xffff00u);
    EXPECT_FALSE(movie->childByName("short")->isVisible()); // its two frames are over
    steps(2);
    EXPECT_NE(movie->childByName("thing"), thing);
    EXPECT_EQ(movie->childByName("thing")->kind(), "movie");
    steps(2);
    EXPECT_EQ(movie->frame(), 0);
    EXPECT_EQ(movie->childByName("thing"), thing);
    EXPECT_TRUE(movie->childByName("short")->isVisible());
    EXPECT_EQ(static_cast<Image*>(movie->childByName("short"))->color(), 0x7fffffu);
    EXPECT_EQ(log, "4:box 5:LAST_FRAME 0:FIRST_FRAME ");
    steps(600); // every step shows the next frame, however long it runs
    EXPECT_EQ(movie->frame(), 0);
}

TEST_F(MovieTest, StopsExactlyWhereItShould) {
    auto movie = show("run");
    movie->playOnce();
    steps(20);
    EXPECT_EQ(movie->frame(), 5);
    EXPECT_EQ(log, "4:box 5:LAST_FRAME complete ");
    std::string frames;
    for (movie->playTo(2); movie->isPlaying(); frames += std::to_string(movie->frame())) steps(1);
    EXPECT_EQ(frames, "012") << "round the end";
    movie->playTo("box");
    log.clear();
    movie->advanceTime(1);
    EXPECT_EQ(movie->frame(), 4);
    EXPECT_TRUE(log.ends_with("complete ")) << log;
    EXPECT_THROW(movie->goTo(6), std::out_of_range);
    EXPECT_THROW(movie->playTo("nowhere"), std::runtime_error);
}

TEST_F(MovieTest, ListenersMayJumpAndEndIt) {
    auto movie = show("run");
    movie->labelPassed.listenOnce(stage.get(), [&] { movie->goTo(1); });
    steps(4);
    EXPECT_EQ(movie->frame(), 1);
    movie->labelPassed.listenOnce(stage.get(), [&] { movie->destroy(); });
    steps(10);
    EXPECT_EQ(movie->parent(), nullptr);
    EXPECT_EQ(log, "4:box 4:box ");
}

TEST_F(MovieTest, LeavesItsClockWithTheStage) {
    auto movie = show("blink");
    steps(1);
    movie->removeFromParent();
    stage->addChild(movie);
    steps(1);
    EXPECT_EQ(movie->frame(), 1);
    stage->clock().add(movie.get());
    steps(1);
    EXPECT_EQ(movie->frame(), 2);
}

TEST_F(MovieTest, StaticMovieIsOneBatch) {
    auto panel = library->createStaticMovie("panel");
    EXPECT_EQ(panel->numParts(), 3); // hidden keyframes count, movies don't
    EXPECT_EQ(panel->bounds(), (Rect{-4, -4, 40, 20}));

    // A part that lies on another page is left out, and told.
    std::string lost;
    StaticMovie::partLeftOut = [&](const std::string& part, const std::string&) { lost += part; };
    const TextureAtlas other = atlasOf({"ball", "far"});
    auto stranger = make<Image>(other.texture("ball"));
    stranger->setName("stranger");
    panel->addMesh(*stranger);
    EXPECT_EQ(panel->numParts(), 3);
    EXPECT_EQ(lost, "stranger");
    StaticMovie::partLeftOut = nullptr;
}

TEST_F(MovieTest, SampleMovieMovesAnObjectAndGivesItBack) {
    auto ball = stage->addChild(library->createImage("ball"));
    ball->setPosition(50, 60);
    auto hop = stage->addChild(library->createSampleMovie("hop"));
    hop->startInit(ball, true, Action<>(stage.get(), [&] { stage->addChild(ball); }));
    hop->setStartParamsToMovie();
    hop->playOnce();
    stage->clock().add(hop.get());
    steps(1);
    EXPECT_EQ(ball->bounds(nullptr), (Rect{50, 45, 8, 8}));
    steps(5);
    EXPECT_EQ(ball->parent(), stage.get());
    EXPECT_EQ(ball->position(), (Point{50, 60}));
}

TEST_F(MovieTest, SaysWhatIsMissing) {
    const auto problem = [](auto f) -> std::string {
        try {
            f();
        } catch (const std::exception& e) {
            return e.what();
        }
        return "";
    };
    EXPECT_EQ(problem([&] { library->createMovie("none"); }), "No such id 'none'");
    EXPECT_EQ(problem([&] { library->createImage("run"); }), "run is not an Image");
    EXPECT_EQ(problem([&] { make<LibraryKinora>(LIBRARY, nullptr, 1); }), "ball no have texture");
    EXPECT_EQ(problem([&] { make<LibraryKinora>(R"({"frameRate": 60})", nullptr, 1); }),
              "Required field 'md5' not present in {\"frameRate\":60}");
    library->dispose();
    EXPECT_EQ(problem([&] { library->dispose(); }), "This LibraryKinora has been disposed");
}

} // namespace
