// Fingers on buttons.

#include "Game.hpp"

#include "app/Application.hpp"
#include "framework/DeviceAdapt.hpp"
#include "ui/ButtonUtil.hpp"
#include "ui/FeatureButtons.hpp"

struct ButtonsTest : GameTest {
    void SetUp() override {
        startAndAccept();
        play("run 0.5");
        button = ButtonUtil::createButton("btn_g_b", "icon_ok_big", Point{768, 1300},
                                          Action<>(&owner(), [this] { ++taps; }));
        owner().root().addChild(button);
        place = button->localToGlobal({0, 0});
    }
    void TearDown() override { button = nullptr; }
    Main& owner() { return game->main(); }

    // A finger that wanders along these points, in design units from the button's middle.
    void stroke(std::initializer_list<Point> way) {
        const double unit = DeviceAdapt::multiply() * owner().scale();
        Point last;
        for (const Point& p : way) {
            last = place + p * unit;
            if (&p == way.begin())
                owner().stage().press(0, last.x, last.y);
            else
                owner().stage().move(0, last.x, last.y);
        }
        owner().stage().release(0, last.x, last.y);
    }

    Ref<TouchButton> button;
    Point place;
    int taps = 0;
};

TEST_F(ButtonsTest, TapsEndNearTheirStart) {
    const struct {
        std::initializer_list<Point> way;
        int taps;
    } cases[] = {{{{0, 0}}, 1},
                 {{{0, 0}, {99, 0}}, 1},
                 {{{0, 0}, {101, 0}}, 0},
                 {{{0, 0}, {500, 300}, {20, 0}}, 1}, // it may wander
                 {{{300, 0}, {0, 0}}, 0}};           // but begin on the button
    for (const auto& c : cases) {
        taps = 0;
        stroke(c.way);
        EXPECT_EQ(taps, c.taps) << std::data(c.way)[c.way.size() - 1].x;
    }
}

TEST_F(ButtonsTest, AnswersOnlyWhileItListensAndCanBeReached) {
    button->removeListener();
    stroke({{0, 0}});
    EXPECT_EQ(taps, 0);
    button->addListener();
    button->addListener();
    stroke({{0, 0}});
    EXPECT_EQ(taps, 1);

    owner().stage().press(0, place.x, place.y);
    button->removeFromParent(); // its dialog goes under the finger
    owner().stage().release(0, place.x, place.y);
    EXPECT_EQ(taps, 1);
}

TEST_F(ButtonsTest, RepeatsUnderTheFingerOfAnOwnerWhoStepsIt) {
    owner().stage().press(0, place.x, place.y);
    for (int i = 0; i < 30; ++i) button->step();
    EXPECT_EQ(taps, 13);
    owner().stage().release(0, place.x, place.y);
    EXPECT_EQ(taps, 14);
    button->step();
    EXPECT_EQ(taps, 14);
}

TEST_F(ButtonsTest, MayEndInItsOwnAction) {
    const Ref<TouchButton> other = button;
    button = ButtonUtil::createButton("btn_g_b", "", Point{768, 1300}, Action<>(&owner(), [this] {
                                          ++taps;
                                          std::exchange(button, nullptr)->destroy();
                                      }));
    owner().root().addChild(button);
    stroke({{0, 0}});
    EXPECT_EQ(taps, 1);
    stroke({{0, 0}});
    EXPECT_EQ(taps, 2) << "what lies below is there again";
    other->destroy();
}

TEST_F(ButtonsTest, CaptionsDecideTheWidthWithinTheirLimits) {
    const auto width = [](const char* text, int most, int least) {
        const auto made = ButtonUtil::createTextButton(ButtonImagesData::GREEN, text, {}, {}, most, least);
        return DeviceAdapt::deAdaptSize(made->width()) - 160; // its middle
    };
    EXPECT_EQ(width("OK", 500, 280), 280);
    EXPECT_EQ(width("Widdershins and other long words on a button", 500, 280), 516);
    EXPECT_GT(width("Widdershins", -1, -1), width("OK", -1, -1));
    EXPECT_EQ(&ButtonImagesData::getDataByName(12), &ButtonImagesData::getDataByName(ButtonImagesData::GREEN));
}
