// The garden's rules, without its pictures: the whole event is played, and the game may end at any moment.

#include "Game.hpp"

#include "base/Fields.hpp"
#include "cloud/ExternalConfig.hpp"
#include "events/BuildEventLivesData.hpp"
#include "events/BuildEventManager.hpp"
#include "events/BuildLivesController.hpp"
#include "events/SavedEvents.hpp"
#include "events/SpecialEventsManager.hpp"
#include "platform/files/Records.hpp"
#include "play/GameLevels.hpp"
#include "play/LevelResults.hpp"
#include "player/BonusesBank.hpp"
#include "rules/BoardState.hpp"
#include "rules/TileKind.hpp"
#include "screens/Ways.hpp"

struct GardenTest : GameTest {
    static BuildEventManager& garden() { return app().get<SpecialEventsManager>().buildEvent(); }
    static BuildEventData& event() { return garden().eventData(); }
    static BuildEventLivesData& lives() { return garden().livesData(); }

    // What the makers say reaches the garden, as when the map opens.
    void configure(const nlohmann::json& changes = {}) {
        if (changes.is_object()) config.merge_patch(changes);
        ExternalConfig::ParseConfig({{"params", {{"build_event_config", config}}}});
        garden().refreshEventDataFromConfig();
    }
    void begin(const nlohmann::json& changes = {}) {
        start();
        app().data().maxDoneLevel = 20;
        configure(changes);
        enter();
    }
    static void enter() { // as its screen does
        garden().setEventStart();
        garden().checkForSaveCompatibility();
        lives().checkForLifeTimeTracking();
    }
    void pass(double hours) { play("time " + TimeUtils::toIso(TimeUtils::now() + Date(hours * TimeUtils::HOUR))); }

    // The phone ends the game right after this step: what it has written is all that there is.
    void kill() {
        Main::instance().records().step();
        Main::instance().records().wait();
        const std::filesystem::path left = folder / ("killed" + std::to_string(++kills));
        std::filesystem::copy(launch.data, left, std::filesystem::copy_options::recursive);
        const Date now = TimeUtils::now();
        stop();
        std::filesystem::remove_all(launch.data);
        launch.data = left;
        game = make<Driver>(launch, now);
    }

    static LevelRun level(int num) {
        return {BuildEventConfig::convertLevelNumToLevelData(num), GameMode::BUILD_EVENT};
    }
    static BoardState collected(int suns) {
        BoardState state;
        state.goals.taskCells = {
            {.colorNum = TILE_STAR, .goalCount = suns, .isColorTask = true, .grabbedDataCount = suns}};
        return state;
    }
    void win(int num, int suns) {
        lives().reserveOneLive();
        app().get<LevelResults>().book(level(num), collected(suns));
        app().get<LevelResults>().onWon(level(num), collected(suns), false);
    }
    void lose(int num) {
        lives().reserveOneLive();
        app().get<LevelResults>().onLost(level(num), collected(3));
    }

    nlohmann::json config{{"name", "ValentinesDay"},
                          {"enabled", true},
                          {"availableFromLevel", 20},
                          {"attemptsRestore", 1},
                          {"startTime", "2026-04-01T00:00:00Z"},
                          {"endTime", "2026-05-01T00:00:00Z"},
                          {"minDuration", 48}};
    int kills = 0;
};

// Whoever plays on after each end of the game has at last earned, built and been given exactly what a lucky player has.
TEST_F(GardenTest, NothingIsLostOrDoubledWhereverTheGameEnds) {
    begin();
    int suns = 0, wins = 0, buildings = 0;
    const auto sunsOf = [](int num) {
        const auto record = app().get<GameLevels>().manager().getLevelDataByNum(level(num).num);
        for (const auto& task : record->elementTasks)
            if (task.colorNum == TILE_STAR) return task.count;
        return 0;
    };
    const auto next = [&] { // what a player does next; false when nothing is left but to wait
        if (event().isNeedAnimateChest()) {
            garden().openChest();
            return true;
        }
        for (const auto& object : event().upgradeObjects) {
            if (garden().isFinishedBuilding(object.id)) {
                garden().endBuilding(object.id);
                return true;
            }
            if (garden().buyItem(object.id)) {
                ++buildings;
                return true;
            }
        }
        return false;
    };
    for (int turn = 0; !event().isEventCompleted; ++turn) {
        ASSERT_LT(turn, 1000) << "nobody can finish it: " << Stored::from(event());
        enter();
        if (next()) {
            kill();
            continue;
        }
        if (lives().livesCount() < 2 || wins == BuildEventConfig::LEVEL_COUNT) {
            pass(1);
            continue;
        }
        const int num = event().maxDoneLevel + 1, before = lives().livesCount();
        const int price = lives().isUnlimitedAvailable() ? 0 : 1;
        ASSERT_EQ(num, ++wins);
        lives().reserveOneLive();
        kill(); // in the middle of the level
        enter();
        EXPECT_EQ(lives().livesCount(), before - price) << "a level that was cut off";
        EXPECT_EQ(event().totalCurrency, suns);

        const int goal = sunsOf(num);
        lives().reserveOneLive();
        app().get<LevelResults>().book(level(num), collected(goal));
        suns += goal;
        if (num % 2) { // in the finale …
            kill();
        } else { // … or after it has brought one more
            app().get<LevelResults>().onWon(level(num), collected(goal + 1), false);
            suns += 1;
            kill();
        }
        EXPECT_EQ(event().totalCurrency, suns);
        EXPECT_EQ(lives().livesCount(), before - price);
    }
    EXPECT_EQ(buildings, event().totalBuildActions());
    EXPECT_EQ(event().currencyCount, suns - BuildEventUpgradeObjectsConfig::priceOfAll());
    EXPECT_TRUE(event().isOpenLastChest());
    const BonusesBank& bank = app().bonusesBank();
    EXPECT_EQ(bank.count(Bomb1Id), 3);
    EXPECT_EQ(bank.count(Bomb2Id), 3);
    EXPECT_EQ(bank.count(Bomb3Id), 3);
    EXPECT_EQ(bank.count(MittenId), 3);
    EXPECT_EQ(bank.diamondCount(), 38);
    EXPECT_TRUE(garden().canShowBuildEventIcon());
    EXPECT_FALSE(garden().canShowFarewellDialog());
    pass(1.1);
    EXPECT_FALSE(garden().canShowBuildEventIcon());
    EXPECT_TRUE(garden().canShowFarewellDialog());
    play("run 0.1"); // all that was changed before is saved
    garden().setFarewellShowed();
    kill();
    configure();
    EXPECT_FALSE(garden().canShowFarewellDialog());
}

TEST_F(GardenTest, ItsTimesDecideWhatIsShown) {
    struct {
        const char* now;
        nlohmann::json changes;
        bool isStarted, icon, welcome, farewell;
    } const CASES[] = {
        {"2026-03-31T23:00:00", {}, false, false, false, false},
        {"2026-04-01T00:00:00", {}, false, true, true, false},
        {"2026-04-30T23:00:00", {}, false, true, true, false},
        {"2026-05-01T00:00:00", {}, false, false, false, false},
        {"2026-05-02T00:00:00", {}, true, false, false, true},
        {"2026-04-10T00:00:00", {{"enabled", false}}, false, false, false, false},
        {"2026-04-10T00:00:00", {{"name", "Other"}}, false, false, false, false},
        {"2026-04-10T00:00:00", {{"availableFromLevel", 21}}, false, true, false, false},
        {"2026-04-10T00:00:00", {{"endTime", "soon"}}, false, false, false, false},
        {"2026-04-10T00:00:00", {{"endTime", nullptr}}, false, false, false, false},
    };
    const nlohmann::json usual = config;
    for (const auto& c : CASES) {
        SCOPED_TRACE(std::string(c.now) + " " + c.changes.dump());
        config = usual;
        start();
        app().data().maxDoneLevel = 20;
        if (c.isStarted) {
            configure(c.changes);
            garden().setEventStart();
        }
        play(std::string("time ") + c.now);
        configure(c.changes);
        EXPECT_EQ(garden().canShowBuildEventIcon(), c.icon);
        EXPECT_EQ(garden().canShowWelcomeDialog(), c.welcome);
        EXPECT_EQ(garden().canShowFarewellDialog(), c.farewell);
        app().data().clear();
    }
}

TEST_F(GardenTest, WhoeverComesLateGetsTheShortestTime) {
    begin({{"endTime", "2026-04-01T17:00:00Z"}}); // in five hours
    EXPECT_EQ(garden().timeLeftMs(), 48 * TimeUtils::HOUR);
    pass(47);
    EXPECT_TRUE(garden().canShowBuildEventIcon());
    pass(1.1);
    EXPECT_FALSE(garden().canShowBuildEventIcon());
    EXPECT_TRUE(garden().canShowFarewellDialog());
}

TEST_F(GardenTest, ShippedGardensComeBackInTheirRhythm) {
    const auto shipped = nlohmann::json::parse(std::ifstream(PROJECT_ROOT "/src/events/events.json"));
    config = shipped["build_event_config"];
    start();
    app().data().maxDoneLevel = 20;
    const auto openDays = [&](const char* from, int days) {
        std::string open;
        for (int day = 0; day < days; ++day) {
            play("time " + TimeUtils::toIso(dateOf(from) + Date(day) * TimeUtils::DAY));
            configure();
            open += garden().canShowBuildEventIcon() ? '#' : '.';
        }
        return open;
    };
    EXPECT_EQ(openDays("2031-05-01T12:00:00", 56), "####...........#################...........#############");

    enter();
    event().totalCurrency = 500;
    pass(24 * 11);
    configure();
    EXPECT_TRUE(garden().canShowFarewellDialog());
    garden().setFarewellShowed();
    pass(24 * 17);
    configure();
    EXPECT_TRUE(garden().canShowBuildEventIcon());
    EXPECT_EQ(event().totalCurrency, 500) << "an unfinished garden goes on";
    for (auto& object : event().upgradeObjects)
        object.openStateId = BuildEventUpgradeObjectsConfig::find(object.id)->states.back().id;
    configure();
    pass(24 * 28);
    configure();
    EXPECT_TRUE(garden().canShowBuildEventIcon());
    EXPECT_EQ(event().totalCurrency, 0) << "after a finished one comes a new one";
}

TEST_F(GardenTest, TheWelcomeComesBackAfterThreeHours) {
    begin();
    EXPECT_FALSE(garden().canShowWelcomeDialog());
    pass(3);
    EXPECT_TRUE(garden().canShowWelcomeDialog());
    garden().setLastShowWelcomeDialog();
    EXPECT_FALSE(garden().canShowWelcomeDialog());
    event().welcomeLastTime += 365LL * TimeUtils::DAY;
    EXPECT_TRUE(garden().canShowWelcomeDialog()) << "the clock was a year ahead";
    garden().setLastShowWelcomeDialog();

    event().currencyCount = 30;
    ASSERT_TRUE(garden().buyItem(1));
    pass(3);
    EXPECT_TRUE(garden().canShowUpgradeFinishedDialog());
    EXPECT_FALSE(garden().canShowWelcomeDialog()) << "a building that is done comes first";
    garden().setLastShowUpgradeFinishedDialog();
    EXPECT_FALSE(garden().canShowUpgradeFinishedDialog()) << "once a day";
    EXPECT_TRUE(garden().canShowWelcomeDialog());
    pass(24.1);
    EXPECT_TRUE(garden().canShowUpgradeFinishedDialog());
}

TEST_F(GardenTest, NewWordsOfTheMakers) {
    begin();
    win(1, 40);
    ASSERT_TRUE(garden().buyItem(1));
    configure({{"rewrite", false}, {"endTime", "2026-04-02T00:00:00Z"}});
    EXPECT_EQ(garden().config().endTime, double(dateOf("2026-05-01T00:00:00"))) << "the saved one holds";
    configure({{"rewrite", nullptr}, {"resetSave", true}});
    EXPECT_EQ(garden().config().endTime, double(dateOf("2026-04-02T00:00:00")));
    EXPECT_EQ(event().totalCurrency, 40) << "it isn't finished";

    ExternalConfig::ParseConfig({{"params", {{"build_event_config", "broken"}}}});
    garden().refreshEventDataFromConfig();
    EXPECT_EQ(event().totalCurrency, 40) << "what is no object says nothing";

    for (auto& object : event().upgradeObjects)
        object = {object.id, BuildEventUpgradeObjectsConfig::find(object.id)->states.back().id};
    configure();
    EXPECT_TRUE(event().isEventCompleted);
    pass(2);
    event().upgradeObjects.pop_back(); // an update of the game has one more
    configure();
    EXPECT_EQ(event().totalCurrency, 40) << "finished in the time of this one";
    configure({{"startTime", "2026-04-01T13:00:00Z"}, {"resetSave", nullptr}});
    EXPECT_EQ(event().totalCurrency, 0) << "a new round";
    EXPECT_TRUE(garden().canShowBuildEventIcon());
    enter();
    EXPECT_EQ(event().upgradeObjects.size(), BuildEventUpgradeObjectsConfig::objectsConfig().size());

    win(1, 7);
    event().lives = 2;
    configure({{"name", "Autumn"}});
    EXPECT_EQ(event().totalCurrency, 0);
    EXPECT_EQ(event().lives, 5) << "another garden begins with nothing of this one";
}

TEST_F(GardenTest, ANewObjectComesToAGardenThatIsUnderWay) {
    begin();
    win(1, 40);
    ASSERT_TRUE(garden().buyItem(1));
    std::erase_if(event().upgradeObjects, [](auto& object) { return object.id == 5; }); // saved before there was one
    kill();
    configure();
    enter();
    EXPECT_EQ(event().totalCurrency, 40);
    EXPECT_TRUE(event().getObjectUpgradeData(1)->inBuildingState);
    ASSERT_TRUE(event().getObjectUpgradeData(5));
    EXPECT_EQ(event().getObjectUpgradeData(5)->openStateId, 1);
}

TEST_F(GardenTest, WhatIsOnScreenWaitsForTheMap) {
    begin();
    win(1, 40);
    startAndAccept(); // before the menu, as before the map, it is read at once
    play("level 10002");
    play("until screen BuildLevelScreen");
    configure({{"name", "Autumn"}});
    EXPECT_EQ(event().totalCurrency, 40);
    Ways::toMap();
    play("until screen LevelPack");
    EXPECT_EQ(event().totalCurrency, 0);
}

TEST_F(GardenTest, LivesComeBackByTime) {
    begin();
    for (int i = 0; i < 3; ++i) {
        lose(1);
        pass(1 / 12.0); // 12:00, 12:05, 12:10; now it is 12:15
    }
    EXPECT_EQ(lives().livesCount(), 2);
    EXPECT_EQ(lives().getTimeForRenewLives(), 45 * TimeUtils::MINUTE);
    EXPECT_EQ(lives().getTimeForRestoreAllLives(), 165 * TimeUtils::MINUTE);
    pass(2.25);
    kill();
    enter();
    EXPECT_EQ(lives().livesCount(), 4);
    EXPECT_EQ(lives().getTimeForRenewLives(), 30 * TimeUtils::MINUTE);

    pass(-72); // the clock is set back: nobody waits for days
    enter();
    EXPECT_EQ(lives().getTimeForRenewLives(), TimeUtils::HOUR);
    pass(1);
    enter();
    EXPECT_TRUE(lives().areLivesFull());

    lives().reserveOneLive();
    pass(1.5);
    lives().onActivateCheckLives(); // back in the level
    EXPECT_EQ(lives().livesCount(), 5);
    app().get<LevelResults>().onWon(level(1), collected(1), false);
    EXPECT_EQ(lives().livesCount(), 5) << "never more";
}

TEST_F(GardenTest, ALifeComesWhileThePlayerWaits) {
    startAndAccept();
    app().data().maxDoneLevel = 20;
    configure({{"attemptsRestore", 0.01}}); // 36 seconds
    enter();
    lose(1);
    lose(1);
    play("run 37");
    EXPECT_EQ(lives().livesCount(), 4);
    play("run 36");
    EXPECT_EQ(lives().livesCount(), 5);
}

TEST_F(GardenTest, WithoutAPeriodNoLifeComesByTime) {
    for (const nlohmann::json& period :
         {nlohmann::json(0), nlohmann::json(-2), nlohmann::json(), nlohmann::json(1e300)}) {
        SCOPED_TRACE(period.dump());
        begin({{"attemptsRestore", period}});
        app().data().buildEvent.data.lives = 5;
        lose(1);
        pass(1000);
        enter();
        EXPECT_EQ(lives().livesCount(), 4);
        EXPECT_FALSE(lives().isRefilledByTime());
        EXPECT_EQ(lives().getTimeForRenewLives(), 0);
    }
}

TEST_F(GardenTest, LivesForAdvertsAndDiamonds) {
    startAndAccept();
    configure();
    enter();
    for (int i = 0; i < 3; ++i) lose(1);
    EXPECT_FALSE(garden().livesController().isAdsAvailable()) << "there are no adverts";
    play("service ads {}");
    ASSERT_TRUE(garden().livesController().isAdsAvailable());
    {
        Owned<Controller> dialog = make<Controller>();
        garden().livesController().watchAdForLive(dialog.get(), [](bool) { FAIL() << "its dialog has gone"; });
    }
    play("run 2");
    EXPECT_EQ(lives().livesCount(), 3);
    EXPECT_FALSE(garden().livesController().isAdsAvailable()) << "one a day";
    pass(24);
    EXPECT_TRUE(garden().livesController().isAdsAvailable());

    event().lives = 2;
    garden().livesController().buyLivesForDiamonds(&garden(), [](auto) {});
    play("run 0.1");
    EXPECT_EQ(lives().livesCount(), 5);
    EXPECT_EQ(app().data().diamondCount, 21);
}

TEST_F(GardenTest, BuildingTakesItsTimeAndItsConditions) {
    begin();
    EXPECT_FALSE(garden().buyItem(1)) << "no suns";
    event().currencyCount = 3000;
    EXPECT_FALSE(garden().buyItem(2)) << "it needs a won level";
    EXPECT_TRUE(garden().buyItem(1));
    EXPECT_FALSE(garden().buyItem(1)) << "it is being built";
    EXPECT_EQ(garden().getSpeedUpPrice(1), 0) << "the first one is for nothing";
    pass(5 / 60.0);
    EXPECT_TRUE(garden().isFinishedBuilding(1));
    garden().endBuilding(1);
    garden().endBuilding(1); // told twice
    EXPECT_EQ(event().getObjectUpgradeData(1)->openStateId, 2);

    event().maxDoneLevel = 55;
    const auto build = [&](int id) {
        ASSERT_TRUE(garden().buyItem(id));
        garden().endBuilding(id);
    };
    build(3);
    EXPECT_FALSE(garden().buyItem(3)) << "the flowers come first";
    for (int i = 0; i < 3; ++i) build(4);
    EXPECT_TRUE(garden().buyItem(3));
    EXPECT_EQ(garden().getSpeedUpPrice(3), 4); // two hours
    pass(-100);                                // the clock is set back
    enter();
    configure();
    EXPECT_EQ(garden().getSpeedUpPrice(3), 4);
    pass(89 / 60.0);
    EXPECT_EQ(garden().getSpeedUpPrice(3), 2) << "31 minutes";
    pass(2 / 60.0);
    EXPECT_EQ(garden().getSpeedUpPrice(3), 1) << "29 minutes";
}

TEST_F(GardenTest, SunsReachTheCounterOneByOne) {
    begin();
    event().currencyCount = 100;
    app().get<LevelResults>().book(level(1), collected(20));
    app().get<LevelResults>().onWon(level(1), collected(25), false);
    EXPECT_EQ(event().currencyDifferent, 25) << "those of the finale among them";
    EXPECT_EQ(event().viewCurrency(), 100);
    garden().addViewCurrency(10);
    EXPECT_EQ(event().viewCurrency(), 110);
    event().clearViewCurrency();
    EXPECT_EQ(event().viewCurrency(), 125);
}

TEST_F(GardenTest, RemindersOfTheGarden) {
    startAndAccept();
    app().data().maxDoneLevel = 20;
    play("service notifications {}");
    const auto planned = [&] { // those of the garden: id and hours from now
        play("calls");
        play("background 1");
        std::map<int, double> hours;
        const Json calls = play("calls")["calls"];
        for (const Json& call : calls)
            if (call.contains("id") && call["id"] < 900)
                hours[call["id"]] = double(call["date"].get<Date>() - TimeUtils::now()) / TimeUtils::HOUR;
        return hours;
    };
    configure({{"startTime", "2026-04-02T00:00:00Z"}});
    EXPECT_EQ(planned().size(), 1) << "it opens";
    configure({{"startTime", "2026-04-01T00:00:00Z"}});
    enter();
    lose(1);
    event().currencyCount = 30;
    garden().buyItem(1);
    const auto hours = planned();
    ASSERT_EQ(hours.size(), 3);
    EXPECT_NEAR(hours.at(450), 1, 0.01) << "all lives are there";
    EXPECT_NEAR(hours.at(451), 23, 0.01);
    EXPECT_NEAR(hours.at(452), 1 / 12.0, 0.01) << "it's built";
    lives().setUnlimitedTime();
    EXPECT_NEAR(planned().at(450), 1 / 3.0, 0.01) << "ten minutes before they end";
}
