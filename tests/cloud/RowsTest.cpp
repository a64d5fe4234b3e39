// What the makers learn of how the game is played.

#include "CloudTest.hpp"

#include "cloud/Locations.hpp"
#include "cloud/OnlineTimeManager.hpp"
#include "cloud/ParseDB.hpp"
#include "cloud/ParseLog.hpp"
#include "cloud/PlayerEraseManager.hpp"
#include "events/BuildEventManager.hpp"
#include "events/SpecialEventsManager.hpp"
#include "friends/FbManager.hpp"
#include "platform/services/Services.hpp"
#include "screens/Ways.hpp"
#include "services/RIZizuzuRever.hpp"
#include "store/GiftBoostersManager.hpp"
#include "store/PurchaseManager.hpp"

#include <limits>

struct RowsTest : CloudTest {
    // The newest row, without what the server adds and every row has.
    Json row(const std::string& name) {
        // Rows are sent in the background, so the game runs a moment before the newest one is
        // looked up.
        play("run 0.1");
        const auto rows = backend.rows(name);
        if (rows.empty()) return {};
        Json last = rows.back();
        // What all rows share is checked here once for every caller and then removed, so that the
        // tests can compare the remaining fields as a whole. A class without rows gives null.
        EXPECT_EQ(last["version"], 291);
        EXPECT_EQ(last["playerId"]["objectId"], player()["objectId"]);
        for (const char* usual : {"objectId", "createdAt", "updatedAt", "version", "playerId"}) last.erase(usual);
        if (last.contains("installDateTime")) {
            EXPECT_EQ(last["installDateTime"]["iso"], player()["createdAt"]);
            last.erase("installDateTime");
        }
        return last;
    }
    // Both sides are compared as plain nlohmann::json, where the order of the fields doesn't
    // matter.
    static bool isSame(const Json& a, const nlohmann::json& b) { return nlohmann::json(a) == b; }
};

TEST_F(RowsTest, WinsAndLosses) {
    BoardState state;
    state.levelData.version = 12;
    state.levelScore = 7300;
    state.goals.starCount = 2;
    // The order is that of the columns bomb1, bomb2, bomb3 and mitten.
    state.boostersUsed = {1, 0, 2, 3};
    state.continuesUsed = 1;
    state.leftMovesAfterWinMove = 4;
    auto& results = app().get<LevelResults>();
    // The loss is counted before its row is written, so the first one already says "loses": 1.
    results.onLost({35, GameMode::HARD_LEVEL}, state);
    nlohmann::json expected{{"levelNum", 35},  {"levelVersion", 12}, {"scores", 7300}, {"stars", 2},
                            {"bomb1", 1},      {"bomb2", 0},         {"bomb3", 2},     {"mitten", 3},
                            {"continues", 1},  {"levelMode", 3},     {"loses", 1},     {"fuuu", 0},
                            {"isPaid", false}, {"extraMove", 0},     {"platform", 2}};
    EXPECT_TRUE(isSame(row("Failures"), expected)) << row("Failures");

    // The victory still tells the one loss before it, as "loses" stays 1 in the expected row.
    results.onWon({35, GameMode::HARD_LEVEL}, state, true);
    expected.erase("fuuu");
    expected["movesLeft"] = 4;
    expected["scores"] = 2; // the wrong way round, as all stored ones
    expected["stars"] = 7300;
    EXPECT_TRUE(isSame(row("Victories"), expected)) << row("Victories");
    // In the garden score and stars stand the right way round, level 10001 is told as 1, and the
    // stars are 3 although the state has 2.
    results.onWon({10001, GameMode::BUILD_EVENT}, state, false);
    EXPECT_EQ(row("Victories")["scores"], 7300);
    EXPECT_EQ(row("Victories")["levelMode"], 21);
    EXPECT_EQ(row("Victories")["levelNum"], 1) << "the garden counts its own";
    EXPECT_EQ(row("Victories")["stars"], 3);
    // A won chest level makes a row in GameEconomy besides its victory.
    results.onWon({10040, GameMode::CHEST_EVENT}, state, false);
    EXPECT_EQ(row("GameEconomy")["itemType"], 33);
    results.onWon({35, GameMode::TEST}, state, false);
    results.onLost({35, GameMode::TEST}, state);
    EXPECT_EQ(row("Failures")["levelMode"], 1);
    // The three victories are those of the hard level, the garden and the chest event.
    EXPECT_EQ(backend.rows("Victories").size(), 3) << "of a test only the loss is told";
    // The win has cleared the one real loss, and the loss of the test was never counted.
    EXPECT_EQ(app().data().getLoses(35), 0);
}

TEST_F(RowsTest, WhatGoesThroughTheBank) {
    BonusesBank& bank = app().bonusesBank();
    // One grant makes two rows: GameEconomy tells it in numbers, FreeBonus in words. Outside a
    // level the first gives levelNum 0 and the second -1.
    bank.grant({{MittenId, 3}}, {Economy::GOT, Economy::DAILYBONUS});
    EXPECT_TRUE(isSame(row("GameEconomy"), {{"action", 3},
                                            {"itemType", 24},
                                            {"itemAmount", 3},
                                            {"itemPType", 0},
                                            {"itemPAmount", 0},
                                            {"location", 6},
                                            {"levelNum", 0},
                                            {"levelMode", 1},
                                            {"loses", 0},
                                            {"maxDoneLevel", 0},
                                            {"isPaid", false},
                                            {"platform", 2}}))
        << row("GameEconomy");
    EXPECT_TRUE(isSame(row("FreeBonus"), {{"product", "mitten"},
                                          {"count", 3},
                                          {"type", "dailyReward"},
                                          {"levelNum", -1},
                                          {"maxDoneLevel", 0},
                                          {"diamondsLeft", 30}}))
        << row("FreeBonus");
    // Makes a purchase and returns the row it leaves. The bank has 30 diamonds, and the three
    // purchases below take 7, 9 and 9, so all of them can be paid.
    const auto buy = [&](BonusesBank::Purchase purchase) {
        bank.spend(std::move(purchase), game.get(), [](auto) {});
        return row("BoostersPurchased");
    };
    // The row is written after paying: 30 - 7 leaves 23. There is no level here, hence the null
    // for its losses.
    const Json booster = buy({.diamonds = 7, .goods = {{Bomb2Id, 2}}, .place = Economy::LEVEL_MAP});
    EXPECT_TRUE(isSame(booster, {{"product", "fv_crossbomb1"},
                                 {"location", "levelMap"},
                                 {"levelNum", -1},
                                 {"loses", nullptr},
                                 {"maxDoneLevel", 0},
                                 {"diamondsLeft", 23}}))
        << booster;
    const BonusesBank::Purchase moves{.diamonds = 9, .item = Economy::CONTINUE, .place = Economy::PREDEFEAT};
    EXPECT_EQ(buy(moves)["product"], "continue");
    BonusesBank::Purchase again = moves;
    // A count above one is added to the product's name, giving "continue5", and is also the amount
    // in GameEconomy.
    again.itemCount = 5;
    EXPECT_EQ(buy(again)["product"], "continue5");
    EXPECT_EQ(row("GameEconomy")["itemPAmount"], 5);
}

TEST_F(RowsTest, AChestOfTheGardenIsOneThing) {
    BuildEventManager& garden = app().get<SpecialEventsManager>().buildEvent();
    garden.eventData().totalCurrency = 1020;
    garden.eventData().chestsData = {2, 1};
    garden.openChest();
    const Json chest = row("GameEconomy");
    // The three diamonds from the chest, which raise 30 to 33, get no row of their own; the chest
    // as a whole is the only item told.
    EXPECT_EQ(backend.rows("GameEconomy").size(), 1);
    EXPECT_EQ(chest["itemType"], 52);
    EXPECT_EQ(chest["location"], 44);
    EXPECT_EQ(player()["newDiamonds"], 33);
}

// Each reaches its class, in a form that the server takes.
TEST_F(RowsTest, WhatOthersTell) {
    // Only dialogs named in this list are told. The game learns of it when it returns from the
    // background and asks for its configuration again.
    backend.setConfig({{"config_android", {{"dialogTypesToLog", {"DecorInfo"}}}}});
    play("background 300");
    play("run 0.1");
    ParseLog::fbUser("fbDialog");
    EXPECT_EQ(row("FbUsers")["location"], "fbDialog");
    ParseLog::logDialogsShowing("-1", "DecorInfo");
    ParseLog::logDialogsShowing("All", "DecorShare"); // nobody wants to know
    // The newest row is still that of the first call, so the dialog outside the list has made
    // none.
    EXPECT_EQ(row("DialogsShowing")["dialogName"], "-1");
    ParseLog::logDecorationEvent({"Bridge", 20, 300, 1, 4});
    EXPECT_EQ(row("DecorationEvent")["price"], 300);
    auto& cloud = app().get<CloudManager>();
    // The server claims six purchases, sync takes that number over, and the next purchase is
    // therefore told as the seventh.
    changePlayer({{"IAPs", 6}});
    sync();
    cloud.logIAP(9.99, 13, 2);
    EXPECT_TRUE(isSame(row("IAPs"), {{"price", 9.99},
                                     {"product", "13"},
                                     {"location", "2"},
                                     {"counter", 7},
                                     {"levelNum", 0},
                                     {"levelMode", 1},
                                     {"maxDoneLevel", 0},
                                     {"diamondsLeft", 30},
                                     {"platform", 2}}))
        << row("IAPs");
    // The new count is also written back to the player's own row.
    EXPECT_EQ(player()["IAPs"], 7);
    EXPECT_EQ(Locations::getLocationByName(""), 1);
    EXPECT_STREQ(Locations::getLocationName(12), "inLevel");
}

TEST_F(RowsTest, APurchaseIsToldOnce) {
    // The purchase needs the store to have answered first, so these come before it and are given
    // time to take effect.
    play("service attribution {}");
    play("service store {}");
    play("run 0.2");
    app().get<PurchaseManager>().tryToPurchaseProduct("fv_pack3_sale");
    play("run 0.5");
    // Stops the test unless there is exactly one row, so that a purchase told twice can't pass.
    ASSERT_EQ(backend.rows("IAPs").size(), 1);
    EXPECT_EQ(row("IAPs")["product"], "13");
    EXPECT_EQ(row("IAPs")["price"], 9.99);
    // The 115 diamonds of the pack are added to the 30 of a new player before the row is written.
    EXPECT_EQ(row("IAPs")["diamondsLeft"], 145);
    EXPECT_EQ(row("GameEconomy")["itemAmount"], 115);
    EXPECT_EQ(player()["isPaid"], true);
    EXPECT_EQ(player()["newDiamonds"], 145);
}

TEST_F(RowsTest, PlacesAreThoseWhereItHappened) {
    app().data().isFacebookConnected = true;
    app().get<FbManager>().showFBLoginSuccessDialog();
    EXPECT_EQ(row("GameEconomy")["location"], 1) << "the menu counts as a level";
    play("service attribution {}");
    play("service store {}");
    Ways::toMap();
    play("until screen LevelPack");
    // 2 is the map itself and 13 the dialog of a level opened from it. The same purchase is made
    // in both places.
    for (const int place : {2, 13}) {
        if (place == 13) play("tapon level1"); // its dialog opens
        play("run 1");
        app().get<PurchaseManager>().tryToPurchaseProduct("fv_pack3_sale", Action<>(game.get(), [] {}));
        play("run 0.5");
        EXPECT_EQ(row("GameEconomy")["location"], place);
        // The same place is a number in GameEconomy but a text in IAPs.
        EXPECT_EQ(row("IAPs")["location"], std::to_string(place));
    }
}

TEST_F(RowsTest, CountsOfABrokenServerDoNotTurnNegative) {
    constexpr int LARGEST = std::numeric_limits<int>::max();
    // Adding one to the largest int would overflow, and the game adds both a session and a
    // purchase to what the server says.
    changePlayer({{"IAPs", LARGEST}, {"sessionsCount", LARGEST}});
    // One session without a connection waits to be added to the server's count by the sync below.
    app().data().offlineSessionsCount = 1;
    sync();
    EXPECT_GT(app().data().savedSessionsCount, 0);
    play("service attribution {}");
    play("service store {}");
    play("run 0.2");
    app().get<PurchaseManager>().tryToPurchaseProduct("fv_pack3_sale");
    play("run 0.5");
    EXPECT_GT(row("IAPs")["counter"], 0);
}

TEST_F(RowsTest, OfASpecialOfferTheDiamondsAreTold) {
    backend.setConfig(
        {{"special_offers_config",
          {{"offerDuration", 24},
           {"delay", 48},
           {"hoursFromLastBuy", 12},
           {"fromLevel", 10},
           {"groups",
            {{{"name", "low"},
              {"from", 0},
              {"to", 5},
              {"offers", {{{"product", "fv_specialoffer_1"}, {"price", 5}, {"diamond", 60}, {"area", 2}}}}}}}}}});
    play("background 300");
    play("service attribution {}");
    play("service store {}");
    play("run 0.2");
    app().get<PurchaseManager>().tryToPurchaseProduct("fv_specialoffer_1");
    play("run 0.5");
    EXPECT_EQ(row("IAPs")["product"], "70");
    // The boosters have no row of their own: the only one is for the 60 diamonds, while the bomb
    // is checked in the bank.
    ASSERT_EQ(backend.rows("GameEconomy").size(), 1);
    EXPECT_EQ(row("GameEconomy")["itemAmount"], 60);
    EXPECT_EQ(boosters()[0], 4);
}

TEST_F(RowsTest, WhoMeasuresAdvertisementsHearsHowFarAPlayerComes) {
    play("service attribution {}");
    // Joins the name and value of each report made since the last time it was asked. Other calls
    // to the services are left out.
    const auto told = [&] {
        std::string events;
        const Json calls = play("calls")["calls"];
        for (const Json& call : calls)
            if (call["call"] == "report")
                events += call["event"].get<std::string>() + call["value"].get<std::string>() + " ";
        return events;
    };
    // Takes the place of the fixture's win within this test, as the kind of level and whether it
    // is won for the first time matter here.
    const auto win = [&](LevelRun run, bool isFirst = true) {
        app().get<LevelResults>().onWon(run, {}, isFirst);
        return told();
    };
    // Throws away what the start has reported, so that the first comparison sees only its own win.
    told();
    // Level 14 ends the tutorial. Won a second time it reports nothing, as the next line checks.
    EXPECT_EQ(win({14, GameMode::NORMAL}), "winNewLevel af_tutorial_completion ");
    EXPECT_EQ(win({14, GameMode::NORMAL}, false), "");
    // The value is JSON in a text and follows the event's name without a space.
    EXPECT_EQ(win({30, GameMode::NORMAL}), "winNewLevel af_level_achieved{\"af_level\":30} ");
    EXPECT_EQ(win({70, GameMode::HARD_LEVEL}), "winNewLevel level70 ");
    // A chest level is reported even when it isn't a first win.
    EXPECT_EQ(win({10040, GameMode::CHEST_EVENT}, false), "winChestLevel ");
    const auto spend = [&](int item) {
        app().bonusesBank().spend({.diamonds = 1, .item = item}, game.get(), [](auto) {});
        play("run 0.1");
        return told();
    };
    // Continuing a lost level isn't reported as spending, while lives and speeding up are, though
    // each costs one diamond.
    EXPECT_EQ(spend(Economy::CONTINUE), "");
    EXPECT_EQ(spend(Economy::LIVES), "diamonds_spent ");
    EXPECT_EQ(spend(Economy::SPEED_UP), "diamonds_spent ");
}

TEST_F(RowsTest, OfPushedGiftsOnlyBoostersAreTold) {
    auto& gifts = app().get<GiftBoostersManager>();
    // The diamonds reach the bank and the player's row, 30 + 5 = 35, but make no row in
    // GameEconomy.
    gifts.setGiftFromPush("diamond", 5);
    play("run 0.1");
    EXPECT_EQ(player()["newDiamonds"], 35);
    EXPECT_TRUE(backend.rows("GameEconomy").empty());
    gifts.setGiftFromPush("crossbomb", 3);
    EXPECT_EQ(row("GameEconomy")["itemType"], 22);
    // The three from the push come on top of the two that the player has already.
    EXPECT_EQ(boosters()[1], 5);
}

TEST_F(RowsTest, AnswersToAdvertisementsAreOwedUntilTheyArrive) {
    auto& db = app().get<ParseDB>();
    // Two refusals are enough for one attempt with each answer. From then on the server takes them
    // again.
    backend.trouble("POST classes/Consent", "refuse", 2);
    db.sendConsent(true);
    play("run 0.1");
    db.sendConsent(false);
    play("run 0.1");
    // Both answers are kept, not only the latest, since each of them is a record of its own.
    EXPECT_EQ(saved()["consentDataRecordedOffline"].size(), 2);
    stop();
    // The new start sends what is owed, in the order in which it was given: first the yes, then
    // the no.
    start();
    play("run 0.1");
    const auto rows = backend.rows("Consent");
    ASSERT_EQ(rows.size(), 2);
    EXPECT_EQ(rows[0]["accepted"], true);
    EXPECT_EQ(rows[1]["accepted"], false);
    EXPECT_EQ(rows[1]["type"], "personalisedAds");
    EXPECT_TRUE(saved()["consentDataRecordedOffline"].empty());
}

TEST_F(RowsTest, PushTokenIsRegisteredOnce) {
    play(R"(service push {"permission": "granted"})");
    app().get<RIZizuzuRever>().saved().deviceToken = "abc";
    // Several syncs with time between them must not register the same token again.
    for (int i = 0; i < 3; ++i) {
        sync();
        play("time +16");
    }
    ASSERT_EQ(backend.rows("installations").size(), 1);
    EXPECT_EQ(backend.rows("installations")[0]["deviceToken"], "abc");
    // The token is remembered in the game's data once it is registered; comparing with it tells
    // whether there is anything new.
    EXPECT_EQ(app().data().deviceToken, "abc");
}

TEST_F(RowsTest, TimeIsThatOfTheServer) {
    auto& clock = app().get<OnlineTimeManager>();
    // How many whole seconds the game's clock is ahead of the phone's. Without an answer from the
    // server the two agree and it is 0.
    const auto ahead = [&] { return std::lround(double(clock.getTimeNow() - TimeUtils::now()) / 1000); };
    const auto change = [&](int seconds) { backend.setTime(TimeUtils::now() + seconds * 1000); };
    change(90);
    play("background 1");
    EXPECT_EQ(ahead(), 0) << "not known yet";
    play("run 0.1");
    EXPECT_NEAR(ahead(), 90, 2);
    // The next two questions fail, so it takes the third to bring the new time.
    backend.trouble("functions/timestamp", "fail", 2);
    change(500);
    play("background 1");
    // Comes while the first question is still being repeated and must not start a second series.
    play("background 1");
    play("run 2.5");
    // The earlier answer isn't used any longer after a return from the background, even while no
    // new one has come.
    EXPECT_FALSE(clock.isOnlineTimeReceived());
    play("run 4");
    EXPECT_NEAR(ahead(), 500, 20) << "game time has passed since";
    // One question for the first time, two that failed and one that succeeded make four.
    EXPECT_EQ(backend.requests("POST functions/timestamp").size(), 4) << "one question at a time";
    // Switched off, the server's time is ignored although it is known, and the phone's clock
    // counts again.
    app().data().isServerTimeEnabled = false;
    EXPECT_EQ(ahead(), 0);
}

TEST_F(RowsTest, AServerThatHasLostItsClockIsNotBelieved) {
    const auto& clock = app().get<OnlineTimeManager>();
    // The dates lie before 2020 or after 2100. The one in 2019 is just an hour short of the new
    // year, so the limit is tested closely.
    for (const char* time : {"1970-01-01T00:00:00", "2019-12-31T23:00:00", "2101-01-01T01:00:00"}) {
        backend.setTime(dateOf(time));
        play("background 1");
        play("run 0.5");
        EXPECT_FALSE(clock.isOnlineTimeReceived()) << time;
    }
    backend.setTime(dateOf("2020-01-01T01:00:00"));
    // Longer than the runs above, because the question is only repeated after a pause. No return
    // from the background is needed for it.
    play("run 4");
    EXPECT_TRUE(clock.isOnlineTimeReceived());
}

TEST_F(RowsTest, EraseStopsAtTheFirstFailure) {
    // Gives the player a finished level, so that there are rows to remove and progress that could
    // be lost too early.
    win(5, 100, 1);
    play("run 0.1");
    const auto eraser = make<PlayerEraseManager>();
    std::string ends;
    // Notes each end as one character, which shows both the number of attempts and their results.
    eraser->completed.addListener(game.get(),
                                  [&](PlayerEraseManager*, bool isRemoved) { ends += isRemoved ? "+" : "-"; });
    backend.takeRequests();
    // Each step fails once, so every attempt comes one step further: the first stops at reading
    // the levels, the second at removing the entries, the third at removing the player. The fourth
    // goes through.
    backend.trouble("GET classes/LevelData", "fail");
    backend.trouble("functions/removeClassEntries", "fail");
    backend.trouble("functions/removePlayer", "fail");
    for (int i = 0; i < 3; ++i) {
        eraser->deleteUserAccount();
        // Ignored while the first is under way; otherwise there would be more than the three ends
        // expected below.
        eraser->deleteUserAccount(); // once at a time
        play("run 0.1");
    }
    EXPECT_EQ(ends, "---");
    // Nothing on the phone is cleared before the server has removed everything, so after three
    // failures the progress and the accepted policy are still there.
    EXPECT_EQ(app().data().maxDoneLevel, 5);
    EXPECT_TRUE(app().get<RIZizuzuRever>().isPPAccepted());
    eraser->deleteUserAccount();
    play("run 0.1");
    EXPECT_EQ(ends, "---+");
    EXPECT_EQ(app().data().maxDoneLevel, 0);
    // The scores are counted from 0, so this is the one of level 5, won above.
    EXPECT_EQ(app().data().scores[4], 0);
    EXPECT_FALSE(app().get<RIZizuzuRever>().isPPAccepted());
    for (const char* rows : {"LevelData", "Device", "Player"}) EXPECT_TRUE(backend.rows(rows).empty()) << rows;
}
