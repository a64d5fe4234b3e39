// The map, played by touch: a finger moves it and opens levels, and after a win the player's face walks on.

#include "Game.hpp"

#include "app/Application.hpp"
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
