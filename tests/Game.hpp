#pragma once

// The whole game, played by the driver's commands in a player's folder of its own.

#include "GameFolder.hpp"
#include "app/Application.hpp"
#include "app/Launch.hpp"
#include "driver/Driver.hpp"
#include "platform/files/TemporaryFolder.hpp"
#include "player/AppData.hpp"

#include <fstream>
#include <gtest/gtest.h>

struct GameTest : testing::Test {
    GameTest() {
        launch.install = GAME_FOLDER;
        launch.data = folder / "player";
        launch.width = 768;
        launch.height = 1365;
        launch.isHidden = true;
        launch.hasPictures = false;
        launch.seed = 7;
    }
    ~GameTest() override {
        stop();
        EXPECT_EQ(Object::count, 0);
    }

    void start() {
        stop();
        game = make<Driver>(launch, dateOf("2026-04-01T12:00:00"));
    }
    void stop() {
        if (game) {
            EXPECT_EQ(play("errors")["errors"], wantedErrors);
        }
        game.reset();
        Object::freeDestroyed();
    }
    // The answer to a command, which must succeed.
    Json play(const std::string& line) {
        Json answer = game->answer(line);
        EXPECT_TRUE(answer["ok"]) << line << ": " << answer;
        return answer;
    }
    // A new player who has accepted the privacy policy and stands before the menu.
    void startAndAccept() {
        start();
        play("until screen MainMenu");
        if (!play("alerts")["alerts"].empty()) play("answer 0");
        app().data().lastSmartDailyBonusDate = TimeUtils::now(); // today's doesn't come between …
        app().data().seenEmptySafe = true;                       // … nor what the diamond safe says of itself
    }
    std::string screen() { // empty between two
        const Json name = play("state")["screen"];
        return name.is_null() ? "" : name;
    }
    Json saved(const char* record = "fv") { return play("save")["records"][record]; }

    TemporaryFolder folder;
    Launch launch;
    Owned<Driver> game;
    Json wantedErrors = Json::array();
};
