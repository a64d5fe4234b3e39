// The present of each day, met on the map by a player who comes back, or doesn't.

#include "Game.hpp"

#include "app/Application.hpp"
#include "player/AppData.hpp"
#include "screens/Ways.hpp"

struct DailyBonusTest : GameTest {
    ~DailyBonusTest() override {
        unsetenv("TZ");
        tzset();
    }
    Json arrive() { // the dialogs that are open then
        Ways::toMap();
        play("until screen LevelPack");
        play("run 0.2");
        return play("state")["dialogs"];
    }
};

TEST_F(DailyBonusTest, EachDayBringsMoreUntilOneIsMissed) {
    setenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3", 1);
    tzset();
    startAndAccept();
    AppData& data = app().data();
    data.maxDoneLevel = 13;
    EXPECT_TRUE(arrive().empty()) << "too early for it";
    data.maxDoneLevel = 14;

    const struct {
        const char* time; // universal; the player lives one or two hours east
        int day;          // 0: nothing new
        int diamonds, bombs, crossBombs, colorBombs;
    } visits[] = {
        {"2026-03-28T20:00:00", 1, 2, 0, 0, 0},  {"2026-03-28T22:30:00", 0, 2, 0, 0, 0},
        {"2026-03-28T23:30:00", 2, 5, 0, 0, 0},  {"2026-03-29T22:10:00", 3, 5, 1, 0, 0}, // a day of 23 hours
        {"2026-03-31T20:00:00", 4, 9, 1, 0, 0},  {"2026-04-01T20:00:00", 5, 9, 1, 1, 0},
        {"2026-04-02T20:00:00", 6, 15, 1, 1, 0}, {"2026-04-03T20:00:00", 7, 15, 1, 1, 1},
        {"2026-04-04T20:00:00", 1, 17, 1, 1, 1}, {"2026-04-05T20:00:00", 2, 20, 1, 1, 1},
        {"2026-04-07T20:00:00", 1, 22, 1, 1, 1}, {"2026-04-01T20:00:00", 1, 24, 1, 1, 1}, // a clock set back
    };
    data.diamondCount = data.bomb1Count = data.bomb2Count = data.bomb3Count = 0;
    for (const auto& visit : visits) {
        play(std::string("time ") + visit.time);
        EXPECT_EQ(arrive(), visit.day ? Json{"SmartDailyBonusDialog"} : Json::array()) << visit.time;
        const Json now = saved(); // though no present has opened yet
        EXPECT_EQ(now["smartDailyBonusIndex"], visit.day ? visit.day : 1) << visit.time;
        EXPECT_EQ(now["diamondCount"], visit.diamonds) << visit.time;
        EXPECT_EQ(now["bomb1Count"], visit.bombs) << visit.time;
        EXPECT_EQ(now["bomb2Count"], visit.crossBombs) << visit.time;
        EXPECT_EQ(now["bomb3Count"], visit.colorBombs) << visit.time;
    }
}

TEST_F(DailyBonusTest, TheCounterFollowsThePresentHoweverItCloses) {
    startAndAccept();
    AppData& data = app().data();
    data.maxDoneLevel = 14;
    const auto isShown = [&](const char* text) { return !play(std::string("tree ") + text)["objects"].empty(); };
    for (const char* close : {"tapon ok", "tapon ok at once", "key back"}) {
        SCOPED_TRACE(close);
        data.diamondCount = 345;
        data.lastSmartDailyBonusDate = TimeUtils::NEVER;
        EXPECT_EQ(arrive(), Json{"SmartDailyBonusDialog"});
        EXPECT_TRUE(isShown("345"));
        if (close != std::string("key back")) play("until shown ok");
        if (close == std::string("tapon ok")) {
            play("run 3");
            EXPECT_TRUE(isShown("347"));
        }
        play(close == std::string("key back") ? "key back" : "tapon ok");
        play("until rest");
        EXPECT_TRUE(isShown("347"));
    }
}
