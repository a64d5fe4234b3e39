// The map, played by touch: a finger moves it and opens levels, and after a win the player's face walks on.

#include "Game.hpp"

#include "app/Application.hpp"
#include "base/Random.hpp"
#include "cloud/CloudManager.hpp"
#include "player/AppData.hpp"
#include "screens/Ways.hpp"

struct MapTest : GameTest {
    void openMap(int doneLevel, const LevelPackInitVO& arrival = {}) {
        startAndAccept();
        app().data().maxDoneLevel = doneLevel;
        Ways::toMap(arrival);
        play("until screen LevelPack");
    }
    double place(const std::string& name) { // of its left edge
        const Json objects = play("tree " + name)["objects"];
        return objects.empty() ? NAN : objects[0]["bounds"][0].get<double>();
    }
    Json dialogs() { return play("state")["dialogs"]; }
};

TEST_F(MapTest, FollowsTheFingerAtOnceGlidesOnAndStops) {
    openMap(60);
    const double before = place("level58");
    play("press 400 700");
    play("move 403 700");
    EXPECT_EQ(place("level58"), before + 3) << "no step has passed";
    play("release 403 700");
    play("drag 400 700 550 700 0.1");
    const double left = place("level58");
    EXPECT_NEAR(left, before + 153, 2);
    EXPECT_FALSE(game->answer("until rest 0.5")["ok"]);
    play("until rest 1");
    const double stopped = place("level58");
    EXPECT_GT(stopped, left + 150);
    play("run 1");
    EXPECT_EQ(place("level58"), stopped);
}

TEST_F(MapTest, OnlyATapOpensALevel) {
    openMap(60);
    const auto middle = [&](int beside) {
        const Json bounds = play("tree level58")["objects"][0]["bounds"];
        return " " + std::to_string(int(bounds[0]) + int(bounds[2]) / 2 + beside) + " " +
               std::to_string(int(bounds[1]) + int(bounds[3]) / 2);
    };
    const std::string here = middle(0), away = middle(80);
    play("press" + here);
    play("move" + away);
    play("move" + here);
    play("release" + here);
    EXPECT_TRUE(dialogs().empty());

    play("drag 400 1200 500 1200 0.1");
    play("run 0.2");
    play("tap" + middle(0)); // stops it
    EXPECT_TRUE(dialogs().empty());
    EXPECT_FALSE(game->answer("tapon level62")["ok"]) << "still closed";

    play("tapon level58");
    play("until dialog PreLevelDialog");
    play("tapon close");
    play("run 1");
    play("tapon level61");
    play("until dialog PreLevelDialog");
    play("tapon txt_play");
    play("until screen LevelScreen");
    EXPECT_EQ(app().data().levelNum, 61);
}

TEST_F(MapTest, TwoFingersOpenOneLevel) {
    openMap(60);
    Stage& stage = game->main().stage();
    const auto middle = [&](const char* level) {
        const Json bounds = play(std::string("tree ") + level)["objects"][0]["bounds"];
        return Point{double(bounds[0]) + double(bounds[2]) / 2, double(bounds[1]) + double(bounds[3]) / 2};
    };
    const Point places[] = {middle("level58"), middle("level59")};
    for (int finger : {0, 1}) stage.press(finger, places[finger].x, places[finger].y);
    for (int finger : {0, 1}) stage.release(finger, places[finger].x, places[finger].y);
    EXPECT_EQ(dialogs(), Json{"PreLevelDialog"});
}

TEST_F(MapTest, AWinIsShownBeforeTheNextLevelOpens) {
    startAndAccept();
    app().data().maxDoneLevel = app().data().levelNum = 60;
    app().data().stars[59] = 2;
    for (const bool isResized : {false, true}) { // which ends it at once
        app().data().levelNum = 61;
        play("sounds");
        Ways::toMap({.isMoving = true, .isAfterComplete = true});
        play("until screen LevelPack");
        const double before = place("avatar");
        play("drag 400 900 100 900 0.1");
        EXPECT_FALSE(game->answer("tapon level58")["ok"]);
        EXPECT_EQ(place("avatar"), before) << "the map waits";
        play("run 1.5");
        if (isResized) play("resize 768x1200");
        play(isResized ? "until dialog PreLevelDialog 0.7" : "until dialog PreLevelDialog");
        std::string heard;
        const Json sounds = play("sounds")["effects"];
        for (const Json& sound : sounds) heard += sound.get<std::string>() + " ";
        if (!isResized) {
            EXPECT_EQ(heard, "GateBeginS GateEndS MapStar1S MapStar2S LevelOpenS AvatarStep1S AvatarStep2S "
                             "AvatarStep3S AvatarStep4S "
                             "AvatarStep5S PopupOpenS ");
        }
        EXPECT_NE(place("avatar"), before);
        play("tapon close");
        play("until rest");
        play("tapon level58");
        play("until dialog PreLevelDialog");
    }
}

TEST_F(MapTest, StaysWhereThePlayerLooksWhenTheWindowGrows) {
    openMap(4800, {.fromLevelNum = 300});
    const double before = place("level301");
    EXPECT_GT(before, 0);
    EXPECT_LT(before, 768);
    play("resize 768x1660");
    EXPECT_EQ(place("level301"), before);
}

TEST_F(MapTest, ShowsWhatTheCloudHasHeardOfAnotherInstall) {
    openMap(60);
    auto& cloud = app().get<CloudManager>();
    const double before = place("level58");
    app().data().stars[57] = 3;
    cloud.announce(&CloudManager::starsUpdatedEvent);
    EXPECT_EQ(place("level58"), before);
    app().data().maxDoneLevel = 300;
    cloud.announce(&CloudManager::maxDoneLevelUpdatedEvent);
    play("tapon level301");
    play("until dialog PreLevelDialog");
}

TEST_F(MapTest, RandomTouchesFindNoError) {
    openMap(60);
    Random random{11};
    const auto place = [&] {
        return " " + std::to_string(random.below(768)) + " " + std::to_string(random.below(1365));
    };
    for (int touch = 0; touch < 10'000 && !HasFailure(); ++touch) {
        const int luck = random.below(100);
        if (luck < 50)
            game->answer("tap" + place());
        else if (luck < 90)
            game->answer("drag" + place() + place() + " 0.1");
        else if (luck < 98)
            game->answer(luck % 3 == 0 ? "press" + place() : luck % 3 == 1 ? "move" + place() : "release" + place());
        else
            game->answer(luck == 98 ? "resize 768x" + std::to_string(1024 + random.below(600)) : "key back");
        if (random.below(2)) game->answer("run " + std::to_string(0.02 * (1 << random.below(7))));
        if (game->isOver()) openMap(60); // it was asked to leave
        if (touch % 500 != 0 && screen() == "LevelPack") continue;
        game->answer("release 0 0");
        app().data().levelNum = 61;
        Ways::toMap({.isMoving = random.below(2) == 0, .fromLevelNum = random.below(4801)});
        play("run 1");
    }
}
