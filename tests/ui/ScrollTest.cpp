// A list that is higher than its window.

#include "Game.hpp"

#include "app/Application.hpp"
#include "screens/AppLayers.hpp"
#include "ui/ButtonUtil.hpp"
#include "ui/ScrollContainer.hpp"

struct ScrollTest : GameTest {};

TEST_F(ScrollTest, AListGoesUpAndDownToItsEndsAndNoFurther) {
    startAndAccept();
    Container& layer = *app().layers().superDialog;
    const auto list = layer.addChild(make<ScrollContainer>(Point{500, 400}));
    list->setClip(Rect{0, 0, 500, 400});
    list->setPosition(50, 200);
    list->setScale(1.2); // as on a phone's panel
    list->setInsideSize({500, 1500});
    int taps = 0;
    for (int row = 0; row < 10; ++row)
        list->inside().addChild(
            ButtonUtil::createInvisibleButton({0, row * 300.0, 1000, 290}, Action<>(list.get(), [&] { ++taps; })));

    play("tap 300 300");
    play("drag 300 500 320 380 0.5");
    EXPECT_NEAR(list->scroll().y, 120 / 1.2, 3) << "the finger keeps what it holds";
    EXPECT_EQ(list->scroll().x, 0);
    play("run 2");
    EXPECT_EQ(taps, 1);

    play("press 300 600"); // thrown far beyond the end: it slows down, and never turns back
    play("run 0.05");
    play("move 300 400");
    play("release 300 400");
    for (double before = list->scroll().y; !list->isAtRest(); before = list->scroll().y) {
        play("run 0.017");
        EXPECT_GE(list->scroll().y, before);
    }
    EXPECT_EQ(list->scroll().y, 1500 - 400);

    play("drag 300 300 300 500 0.1");
    EXPECT_FALSE(list->isAtRest());
    list->scrollTo({}); // its owner shows something else meanwhile
    play("tap 300 300");
    EXPECT_EQ(taps, 2);

    list->setInsideSize({500, 350}); // everything fits
    play("drag 300 500 300 300 0.1");
    play("run 1");
    EXPECT_EQ(list->scroll().y, 0);
    list->destroy();
}
