// The diamond safe: its rules by the calendar, then from a won level to the purchase.

#include "Game.hpp"

#include "events/SafeEventManager.hpp"
#include "platform/services/Services.hpp"
#include "player/BonusesBank.hpp"
#include "screens/Ways.hpp"
#include "store/PurchaseManager.hpp"

struct SafeTest : GameTest {
    SafeEventManager& safe() { return app().get<SafeEventManager>(); }
    AppData& data() { return app().data(); }

    // A level that a few swaps win, with moves left, for a player who has done so many.
    void win(int levelNum, int done) {
        std::ofstream(folder / "levels.xml")
            << R"(<levels count="1"><level num=")" << levelNum
            << R"(" levelId="0" name="1" version="1" moveCount="30" )"
            << R"(colors="1,2,3,4,5" percents="100,125,150" dropDownCount="0" minMoves="0" maxMoves="0" maxOnStage="0" )"
            << R"(elementTasks="1:3"><row>4,4,4,4,4,4</row><row>4,4,4,4,4,4</row><row>4,4,4,4,4,4</row>)"
            << R"(<row>4,4,4,4,4,4</row><row>4,4,4,4,4,4</row><row>4,4,4,4,4,4</row></level></levels>)";
        launch.levels = folder / "levels.xml";
        startAndAccept();
        data().maxDoneLevel = done;
        play("level " + std::to_string(levelNum));
        play("until rest");
        while (play("board")["phase"] == "play") {
            const Json swap = play("swaps")["swaps"][0];
            play("swap " + swap[0][0].dump() + " " + swap[0][1].dump() + " " + swap[1][0].dump() + " " +
                 swap[1][1].dump());
            play("run 3");
        }
    }
};

TEST_F(SafeTest, ShowsItselfOnceForEachReason) {
    startAndAccept();
    data().seenEmptySafe = false;
    const struct {
        int day, diamonds;
        bool isShown;
    } visits[] = {{0, 0, true},   {0, 0, false},   {1, 99, false}, {1, 104, true}, {2, 110, false},
                  {3, 180, true}, {4, 180, false}, {5, 180, true}, {5, 180, false}};
    int today = 0;
    for (const auto& [day, diamonds, isShown] : visits) {
        play("time +" + std::to_string((day - std::exchange(today, day)) * 86400));
        data().setDiamondsInSafe(diamonds);
        EXPECT_EQ(safe().defineSafeState(), isShown) << "day " << day << ", " << diamonds;
    }
}

TEST_F(SafeTest, FillsByTheMovesThatWereLeft) {
    startAndAccept();
    const struct {
        int moves;
        bool isHard, hasLesson;
        int from, to;
    } cases[] = {{0, false, false, 5, 6},  {4, false, false, 5, 6},    {5, false, false, 7, 9},
                 {9, false, false, 7, 9},  {10, false, false, 10, 10}, {4, true, false, 7, 9},
                 {9, true, false, 10, 12}, {10, true, false, 13, 13},  {30, true, true, 1, 1}};
    for (const auto& each : cases) {
        std::set<int> seen;
        for (int i = 0; i < 200; ++i) seen.insert(safe().getDiamondsForWin(each.moves, each.isHard, each.hasLesson));
        EXPECT_EQ(*seen.begin(), each.from) << each.moves;
        EXPECT_EQ(*seen.rbegin(), each.to) << each.moves;
    }
    data().setDiamondsInSafe(178);
    EXPECT_EQ(safe().getDiamondsForWin(12, false, false), 2) << "no more than fits in";
}

TEST_F(SafeTest, WeekEndsOnWednesdayAtMidnight) {
    startAndAccept();
    play("time 2026-04-07T12:00:00"); // a Tuesday
    EXPECT_EQ(safe().timeLeft(), 12 * TimeUtils::HOUR);
    play("time 2026-04-08T00:00:00");
    EXPECT_EQ(safe().timeLeft(), 7LL * TimeUtils::DAY);
}

TEST_F(SafeTest, DiamondsDropInBeforeTheFinale) {
    win(60, 59);
    play("until shown pot 10");
    EXPECT_EQ(data().diamondsInSafe(), 10) << "saved before they are seen";
    EXPECT_EQ(saved()["diamondsInSafe"], 10);
    play("sounds");
    play("until gone pot 10");
    const std::string heard = play("sounds")["effects"].dump();
    for (const char* sound : {"SafeDiamond1S", "SafeDiamond5S"}) EXPECT_NE(heard.find(sound), std::string::npos);
    play("until dialog CompleteDialog 60");
}

TEST_F(SafeTest, TheWinThatOpensItFillsNothing) {
    win(50, 49);
    data().seenEmptySafe = false;
    play("until dialog CompleteDialog 60");
    EXPECT_EQ(data().diamondsInSafe(), 0);
    play("key back");
    play("until dialog SafeEventDialog");
    play("tapon info");
    play("until dialog SafeHowToPlay");
    play("run 5");
    play("key back");
    play("run 1");
    EXPECT_EQ(play("state")["dialogs"], Json{"SafeEventDialog"});
}

TEST_F(SafeTest, IsBoughtWhole) {
    startAndAccept();
    play("service store {}");
    play("service attribution {}");
    data().maxDoneLevel = 60;
    data().setDiamondsInSafe(99);
    data().seenHalfSafe = true;
    Ways::toMap();
    play("until screen LevelPack");
    play("until rest");
    play("tapon safe");
    play("until rest");
    play("tapon buy");
    play("until dialog InfoSimpleDialog");
    play("tapon ok");
    play("run 1");
    play("tapon close");
    play("until rest");

    data().setDiamondsInSafe(150);
    play("tapon safe");
    play("until rest");
    const int before = app().bonusesBank().diamondCount();
    play("tapon buy");
    play("run 5");
    EXPECT_EQ(play("state")["dialogs"], Json::array());
    EXPECT_EQ(app().bonusesBank().diamondCount(), before + 150);
    const Json after = saved();
    EXPECT_EQ(after["diamondsInSafe"], 0);
    EXPECT_EQ(after["seenHalfSafe"], false);
    EXPECT_TRUE(after["seenEmptySafe"]);
}

// The store tells a new install of a purchase, whose safe holds what it won since.
TEST_F(SafeTest, WhatWasPaidForIsNeverLessThanTheLeastThatCanBeBought) {
    startAndAccept();
    data().setDiamondsInSafe(5);
    const int before = app().bonusesBank().diamondCount();
    EXPECT_TRUE(app().get<PurchaseManager>().itemPurchased("fv_goldenbasket", "1"));
    EXPECT_EQ(app().bonusesBank().diamondCount(), before + 100);
}
