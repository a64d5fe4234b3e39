// The saved game: old and odd records, full disks, and a phone that ends the game at any moment.

#include "Game.hpp"

#include "app/Application.hpp"
#include "events/ChestEventData.hpp"
#include "events/SavedEvents.hpp"
#include "platform/files/Records.hpp"
#include "player/AppData.hpp"
#include "player/BonusesBank.hpp"

#include <csignal>
#include <sys/wait.h>

struct SaveTest : GameTest {
    void store(const nlohmann::json& values) { make<Records>(launch.data)->store({{"fv", values}}); }

    // All that was there still is; lists may have grown.
    static void expectKept(const Json& old, const Json& now, const std::string& where) {
        if (old.is_object()) {
            for (auto& [key, value] : old.items()) expectKept(value, now.value(key, Json()), where + "/" + key);
        } else if (old.is_array()) {
            ASSERT_LE(old.size(), now.size()) << where;
            for (size_t i = 0; i < old.size(); ++i) expectKept(old[i], now[i], where + "/" + std::to_string(i));
        } else if (!old.is_null()) {
            EXPECT_EQ(now, old) << where;
        }
    }
};

// Saved by earlier versions of the game, with what differs from a new one: long before the events, and in the midst of all.
TEST_F(SaveTest, SavesOfEarlierVersionsOpenWithAllTheyHold) {
    launch.hasEvents = true;
    for (const char* name : {"before-events", "amid-events"}) {
        stop();
        launch.data = folder / name;
        const auto file = std::filesystem::path(PROJECT_ROOT) / "tests/player/saves" / (std::string(name) + ".json");
        const Json old = Json::parse(std::ifstream(file));
        launch.install = folder / name / "game"; // with the events of that time
        std::filesystem::create_directories(launch.install);
        for (auto& entry : std::filesystem::directory_iterator(GAME_FOLDER))
            std::filesystem::create_symlink(entry, launch.install / entry.path().filename());
        std::filesystem::remove(launch.install / "events.json");
        std::ofstream(launch.install / "events.json") << old.value("events", Json::object());
        game = make<Driver>(launch, dateOf(old["time"]), file);
        play("until screen MainMenu");
        expectKept(old["records"], play("save")["records"], name);
        play("tapon play");
        play("until screen LevelPack");
        play("run 1");
        for (const char* event : {"chestsEventData", "levelUp", "buildEvent"})
            expectKept(old["records"]["fv"].value(event, Json()), saved()[event], name);
    }
}

TEST_F(SaveTest, OldAndOddRecordsAreFilledUp) {
    store({{"wasPlay", true},
           {"maxDoneLevel", 41},
           {"stars", {3, nullptr, 2}},
           {"loses", std::vector<int>(4801, 2)},
           {"diamondsInSafe", 250},
           {"currLangNum", -1},
           {"diamondCount", -3},
           {"savedSessionsCount", 2147483647},
           {"bomb1Count", "7"},
           {"playerId", nullptr},
           {"buildEvent", {{"config", {{"id", 5}}}}}});
    start();
    const AppData& data = app().data();
    EXPECT_EQ(data.maxDoneLevel, 41);
    EXPECT_EQ(data.getTotalStarCount(), 5);
    EXPECT_EQ(data.scores.size(), 4800);
    EXPECT_EQ(data.loses.size(), 4801) << "it counts from the level's number";
    EXPECT_EQ(data.diamondsInSafe(), 180);
    EXPECT_EQ(data.currLangNum(), 0);
    EXPECT_EQ(data.bomb1Count, 0) << "only configurations may hold a number as text";
    EXPECT_EQ(data.diamondCount, 0);
    EXPECT_GT(data.savedSessionsCount, 0);
    EXPECT_EQ(data.hintTime, 5);
    EXPECT_EQ(data.buildEvent.config["id"], 5);
    EXPECT_EQ(data.chestEventData.levelsData.size(), 3);
    EXPECT_TRUE(data.needShowStory);
}

TEST_F(SaveTest, ProgressWithoutItsMarkIsNoFirstStart) {
    store({{"maxDoneLevel", 41}, {"diamondCount", 5}});
    start();
    EXPECT_EQ(app().data().maxDoneLevel, 41);
    EXPECT_EQ(app().data().diamondCount, 5);
    EXPECT_EQ(saved()["wasPlay"], true);
}

TEST_F(SaveTest, BrokenProgressStillLeadsToALevel) {
    for (const auto& [done, open] : {std::pair(-5, "level1"), {2147483647, "level4800"}}) {
        stop();
        store({{"wasPlay", true}, {"maxDoneLevel", done}, {"needShowStory", false}});
        startAndAccept();
        play("tapon play");
        play("until screen LevelPack");
        play(std::string("tapon ") + open);
    }
}

TEST_F(SaveTest, FirstLaunchIsRememberedForGood) {
    startAndAccept();
    const Date first = app().data().firstLaunchTime();
    EXPECT_EQ(first, dateOf("2026-04-01T12:00:00"));
    play("time +86400");
    stop();
    std::filesystem::last_write_time(launch.data, std::filesystem::file_time_type::clock::now());
    for (const char* now : {"2026-04-03T12:00:00", "1970-01-01T00:00:01"}) { // the battery was empty
        stop();
        game = make<Driver>(launch, dateOf(now));
        EXPECT_EQ(app().data().firstLaunchTime(), first);
    }
}

TEST_F(SaveTest, ErasedGameKeepsWhatBelongsToThePhone) {
    startAndAccept();
    AppData& data = app().data();
    data.setMusMuted(true);
    data.maxDoneLevel = 12;
    data.stars[3] = 3;
    data.deviceToken = "phone";
    data.clear();
    EXPECT_EQ(data.maxDoneLevel, 0);
    EXPECT_EQ(data.getTotalStarCount(), 0);
    EXPECT_EQ(data.deviceToken, "phone");
    EXPECT_TRUE(data.musMuted());
    EXPECT_EQ(saved("save_RateUsData")["RateUsData"]["state"], "initState");
}

TEST_F(SaveTest, KeepsTheBestOfALevelAndCountsFailures) {
    start();
    AppData& data = app().data();
    data.maxDoneLevel = 49;
    EXPECT_EQ(data.writeLoss(50), 1);
    EXPECT_EQ(data.writeLoss(50), 2);
    EXPECT_EQ(data.loses[50], 2);
    EXPECT_TRUE(data.writeWin(50, 900, 2));
    EXPECT_FALSE(data.writeWin(50, 800, 3));
    EXPECT_EQ(data.scores[49], 900);
    EXPECT_EQ(data.getStarCount(50), 3);
    EXPECT_EQ(data.maxDoneLevel, 50);
    data.clearLoses(50);
    EXPECT_EQ(data.getLoses(50), 0);

    // The last level and those of events lie beyond the end of a saved list.
    EXPECT_EQ(data.getLoses(4800), 0);
    EXPECT_EQ(data.writeLoss(4800), 1);
    EXPECT_EQ(data.writeLoss(10055), 1);
}

TEST_F(SaveTest, FullDiskIsToldOnceAndTriedAgain) {
    const auto file = launch.data / "fv.json.new"; // where the new record would be written
    for (const char* end : {"background 1", "quit"}) {
        startAndAccept();
        std::filesystem::create_directories(file);
        const int diamonds = ++app().data().diamondCount;
        EXPECT_FALSE(app().data().writeNow());
        EXPECT_EQ(play("errors")["errors"].size(), 1);
        app().data().write();
        play("run 1");
        EXPECT_EQ(play("errors")["errors"].size(), 0);
        std::filesystem::remove_all(file);
        play(end);
        EXPECT_EQ(make<Records>(launch.data)->open("fv").get("diamondCount", 0), diamonds) << end;
    }
}

TEST_F(SaveTest, WithoutAPlaceForThePlayersDataTheGameIsPlayedAndSaysSo) {
    std::ofstream(folder / "file") << "no folder";
    launch.data = folder / "file" / "player";
    startAndAccept();
    play("until dialog PopUpDialog");
    EXPECT_NE(play("errors")["errors"].size(), 0);
    play("level 1");
    play("until screen LevelScreen");
    play("quit");
    play("errors");
}

TEST_F(SaveTest, BankTellsTheCounters) {
    startAndAccept();
    BonusesBank& bank = app().bonusesBank();
    std::string heard;
    bank.decreasingDiamondEvent.addListener(game.get(), [&] { heard += "-" + std::to_string(bank.diamondCount()); });
    bank.diamondChanged.addListener(game.get(), [&] { heard += "=" + std::to_string(bank.diamondCount()); });
    for (int count : {25, 40, 40, -10}) bank.setDiamondCount(count);
    EXPECT_EQ(heard, "-30=25=40=40-40=-10");
    heard = "";
    bank.grant({{DiamondId, 15}, {Bomb1Id, 2}, {Bomb2Id, -3}, {MittenId, 1}}, {Economy::GOT, Economy::LEVEL_MAP});
    EXPECT_EQ(heard, "=5");
    EXPECT_EQ(bank.getAllBombCount(), 8);
    EXPECT_EQ(bank.count(MittenId), 3);
    EXPECT_EQ(saved()["mittenCount"], 3) << "it is on disk at once";
    EXPECT_EQ(bank.extraDiamondCount(), 15);
    bank.grant({{DiamondId, 2147483647}}, {Economy::GOT, Economy::LEVEL_MAP});
    EXPECT_EQ(bank.diamondCount(), 2147483647) << "a full purse stays full";
    bank.setCount(Bomb1Id, 0); // the makers take back what the player has in the hand
    bank.use(Bomb1Id);
    EXPECT_EQ(bank.count(Bomb1Id), 0);
}

TEST_F(SaveTest, DiamondsGoAndGoodsComeInOneStep) {
    startAndAccept();
    BonusesBank& bank = app().bonusesBank();
    std::string answers, entries;
    bank.economyEvent.addListener(game.get(), [&](BonusesBank*, const Economy::Entry& e) {
        for (const int n : {e.action, e.item, e.count, e.place, e.boughtItem, e.boughtCount})
            entries += std::to_string(n) + " ";
    });
    const auto buy = [&](int diamonds) {
        bank.spend({.diamonds = diamonds, .goods = {{MittenId, 3}}}, game.get(), [&](BonusesBank::Answer answer) {
            answers += answer == BonusesBank::Answer::paid ? "paid " : "too few ";
        });
    };
    buy(31);
    buy(30);
    EXPECT_EQ(answers, "too few paid ");
    EXPECT_EQ(entries, "1 11 30 1 24 3 ");
    EXPECT_EQ(saved()["diamondCount"], 0);
    EXPECT_EQ(saved()["mittenCount"], 5);
    EXPECT_FALSE(bank.isSpending());
}

// A record of one length after the other, so that a torn one would show.
TEST_F(SaveTest, EndedAtAnyMomentTheOldOrTheNewGameIsThere) {
    int last = 0;
    int started[2];
    ASSERT_EQ(pipe(started), 0);
    for (int round = 0; round < 60; ++round) {
        const pid_t child = fork();
        if (child == 0) {
            const auto records = make<Records>(launch.data);
            Record& record = records->open("fv");
            for (int i = last + 1;; ++i) {
                record.values = {{"number", i}, {"stars", std::vector<int>(size_t(i * 37 % 4000), i)}};
                record.write();
                records->step();
                if (i == last + 1 && !(record.writeNow() && write(started[1], "!", 1) == 1)) _exit(1);
            }
        }
        char sign;
        ASSERT_EQ(read(started[0], &sign, 1), 1); // however busy the machine is, it has saved once
        usleep(useconds_t(round * 331));
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        const auto records = make<Records>(launch.data);
        const Record& record = records->open("fv");
        const int number = record.get<int>("number", last ? -1 : 0);
        ASSERT_GE(number, last) << "round " << round;
        if (number) {
            ASSERT_EQ(record.values["stars"], nlohmann::json(std::vector<int>(size_t(number * 37 % 4000), number)));
        }
        last = number;
    }
    close(started[0]), close(started[1]);
    EXPECT_GE(last, 60);
}
