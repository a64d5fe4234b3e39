// The garden as a player meets it: from the map into it, a level, suns, and one building after the other.

#include "Game.hpp"
#include "backend/Backend.hpp"

#include "app/Main.hpp"
#include "cloud/ExternalConfig.hpp"
#include "events/BuildEventLivesData.hpp"
#include "garden/BuildDialogs.hpp"
#include "garden/Garden.hpp"
#include "platform/sound/Sound.hpp"
#include "player/BonusesBank.hpp"
#include "screens/ScreenManager.hpp"
#include "screens/Ways.hpp"

struct GardenScreenTest : GameTest {
    static BuildEventData& event() { return garden().eventData(); }
    static BuildEventUpgradeObjData& object(int id) { return *event().getObjectUpgradeData(id); }
    bool isShown(const std::string& name) { return !play("tree " + name)["objects"].empty(); }

    bool hasLearnt = true; // no lessons

    std::string shownSuns() { return play("tree sunCount")["objects"][0]["text"]; }

    void begin(int availableFrom = 20) {
        startAndAccept();
        app().data().maxDoneLevel = 20;
        ExternalConfig::ParseConfig({{"params",
                                      {{"build_event_config",
                                        {{"name", "ValentinesDay"},
                                         {"enabled", true},
                                         {"availableFromLevel", availableFrom},
                                         {"attemptsRestore", 1},
                                         {"startTime", "2026-04-01T00:00:00Z"},
                                         {"endTime", "2026-05-01T00:00:00Z"}}}}}});
        Ways::toMap();
        play("until screen LevelPack");
        play("until rest");
        if (play("state")["dialogs"].empty()) return;
        play("tapon close"); // the welcome
        play("run 1");
        event().isTutorOneShowed = event().isTutorTwoShowed = event().isTutorThreeShowed = hasLearnt;
    }
    void enter() {
        Ways::toGarden();
        play("until screen BuildEventLocationScreen");
        play("until rest");
    }
    void restart() {
        start();
        play("until screen MainMenu");
        enter();
    }
    // A level with one move, which brings three suns.
    void useShortLevel(int num, int need) {
        launch.levels = folder / "levels.xml";
        std::ofstream file(launch.levels);
        file << R"(<levels count="1"><level num=")" << num
             << R"(" levelId="0" name="1" version="1" moveCount="1" colors="1,2,3,5,6" percents="100,165,200" )"
             << R"(elementTasks="2:)" << need << R"(" dropDownCount="0" minMoves="0" maxMoves="0" maxOnStage="0">)";
        for (int row = 0; row < 6; ++row) file << "<row>4,4,4,4,4,4</row>";
        for (const auto& [i, j] : {std::pair(1, 0), {1, 1}, {0, 2}})
            file << R"(<tile type="fixedTile" i=")" << i << R"(" j=")" << j << R"(" colorNum="2"/>)";
        file << "</level></levels>";
    }
};

TEST_F(GardenScreenTest, GrowsFromItsFirstLevelToItsLastBuilding) {
    useShortLevel(10001, 3);
    begin();
    play("tapon garden");
    play("until screen BuildEventLocationScreen");
    play("until rest");
    EXPECT_TRUE(event().isEventStarted);

    play("tapon play");
    play("until screen BuildLevelScreen");
    EXPECT_EQ(garden().livesData().livesCount(), 4);
    play("until rest");
    EXPECT_EQ(play("board")["goals"][0]["kind"], 2);
    ASSERT_TRUE(play("swap 0 2 1 2")["accepted"]);
    play("until dialog BuildCompleteDialog 60");
    EXPECT_GE(event().currencyCount, 3);
    play("key back");
    play("run 1");
    EXPECT_EQ(screen(), "BuildLevelScreen");
    play("tapon next_word");
    play("until screen BuildEventLocationScreen");
    EXPECT_EQ(shownSuns(), "0") << "they are still to come";
    play("until rest 30");
    EXPECT_EQ(shownSuns(), std::to_string(event().currencyCount));
    EXPECT_FALSE(event().animatePumpkins);
    EXPECT_EQ(event().maxDoneLevel, 1);
    EXPECT_EQ(garden().livesData().livesCount(), 5);

    event().currencyCount = event().totalCurrency = BuildEventUpgradeObjectsConfig::priceOfAll();
    event().chestsData.lastOpenId = event().chestsData.currentId = 3;
    event().maxDoneLevel = 10;
    app().data().diamondCount = 100;
    app().data().write();
    restart();
    std::vector<int> ids;
    int steps = 0, wanted = 0;
    for (const auto& config : BuildEventUpgradeObjectsConfig::objectsConfig()) {
        ids.push_back(config.id);
        wanted += int(config.states.size()) - 1;
    }
    while (!event().isAllUpgradesDone()) {
        const int before = event().totalBuildActions();
        for (const int id : ids) {
            const std::string number = std::to_string(id);
            if (!isShown("buy" + number)) continue;
            const int state = object(id).openStateId;
            play("tapon buy" + number);
            EXPECT_TRUE(object(id).inBuildingState);
            if (++steps % 4 == 0) restart();
            play("tapon speedUp" + number);
            play("run 8");
            if (!object(id).nextState()) play("tapon close"); // its card
            play("until rest 10");
            EXPECT_EQ(object(id).openStateId, state + 1);
        }
        ASSERT_GT(event().totalBuildActions(), before) << "nothing is for sale";
    }
    play("sounds");
    play("run 3");
    EXPECT_EQ(play("sounds")["effects"], Json::array()) << "nobody hammers any more";
    EXPECT_EQ(steps, wanted);
    EXPECT_EQ(event().currencyCount, 0);
    EXPECT_TRUE(event().isEventCompleted);
    restart();
    for (const int id : ids) EXPECT_FALSE(isShown("buy" + std::to_string(id)));
}

TEST_F(GardenScreenTest, TeachesItsFirstSteps) {
    hasLearnt = false;
    useShortLevel(10001, 3);
    begin();
    play("tapon garden");
    play("until screen BuildEventLocationScreen");
    play("run 2");
    play("tapon Next");
    play("run 1.5");
    play("tapon play");
    play("until screen BuildLevelScreen");
    play("until rest");
    ASSERT_TRUE(play("swap 0 2 1 2")["accepted"]);
    play("until dialog BuildCompleteDialog 60");
    event().currencyCount = 60; // the level was a short one
    play("run 1");
    play("tapon next_word");
    play("until screen BuildEventLocationScreen");
    play("until shown rabbit_tip 20");
    play("run 1");
    const auto middle = [&] {
        const Json bounds = play("tree buy1")["objects"][0]["bounds"];
        return bounds[1].get<double>() + bounds[3].get<double>() / 2;
    };
    const double place = middle();
    play("resize 768x1700");
    play("run 0.1");
    EXPECT_NEAR(middle(), place + (1700 - 1365) / 2.0, 20) << "it goes with the garden";
    play("tapon buy1");
    play("run 1.5");
    EXPECT_TRUE(event().isTutorTwoShowed);
    const int diamonds = app().data().diamondCount;
    play("tapon speedUp1");
    play("until rest 20");
    EXPECT_EQ(object(1).openStateId, 2);
    EXPECT_EQ(app().data().diamondCount, diamonds) << "the first time is free";
    play("resize 768x1365");
    EXPECT_NEAR(middle(), place, 20) << "what the lesson lifted out of the dark has gone back";
    play("tapon lives");
    EXPECT_EQ(play("state")["dialogs"], Json{"BuildLivesInfoDialog"});
}

TEST_F(GardenScreenTest, RabbitsAreLoudOnlyOnce) {
    hasLearnt = false;
    begin();
    const auto expectSoftRepeats = [this](const std::string& voice) {
        play("run 15");
        std::vector<double> volumes;
        for (const Sound::Played& played : Main::instance().sound().takePlayed())
            if (played.name == voice) volumes.push_back(played.volume);
        ASSERT_GT(volumes.size(), 1u) << voice;
        EXPECT_EQ(volumes[0], 1) << voice;
        for (size_t i = 1; i < volumes.size(); ++i) EXPECT_LT(volumes[i], 0.5) << voice;
    };
    Ways::toGarden();
    play("until screen BuildEventLocationScreen");
    expectSoftRepeats("BuildRabbitTalkingS"); // the first lesson
    event().isTutorOneShowed = event().isTutorTwoShowed = event().isTutorThreeShowed = true;
    enter();
    event().lives = 0;
    play("tapon lives");
    expectSoftRepeats("BuildRabbitInloveS");
    play("gallery BuildWelcomeDialog");
    expectSoftRepeats("BuildRabbitHappyS");
}

TEST_F(GardenScreenTest, NobodyIsInvitedWhoWasThereInTheLastThreeHours) {
    begin();
    const auto visitMap = [&] {
        Ways::toMap();
        play("until screen LevelPack");
        play("run 4");
        return play("state")["dialogs"];
    };
    play("time +14400"); // another invitation is due
    enter();
    EXPECT_EQ(visitMap(), Json::array());
    enter();
    play("time +14400"); // a long visit
    play("run 1");
    play("tapon back");
    play("until screen LevelPack");
    EXPECT_EQ(visitMap(), Json::array());
    play("time +10800");
    EXPECT_EQ(visitMap(), Json{"BuildWelcomeDialog"});
}

TEST_F(GardenScreenTest, ItsFarewellTellsWhoeverWillGoOnThatAllStays) {
    begin();
    play("time 2026-05-02T00:00:00");
    app().data().lastSmartDailyBonusDate = TimeUtils::now();
    auto& objects = event().upgradeObjects;
    const char* const thanks = "Thank you for your help!\nSee you next time.";
    const struct {
        size_t built; // completely
        std::string words;
    } cases[] = {{0, thanks}, {1, "What you’ve built will stay.\nSee you next time."}, {objects.size(), thanks}};
    for (const auto& c : cases) {
        for (size_t i = 0; i < c.built; ++i)
            objects[i].openStateId = BuildEventUpgradeObjectsConfig::find(objects[i].id)->states.back().id;
        Ways::toMap();
        play("until dialog BuildEventEndedDialog");
        const Json shown = play("tree")["objects"];
        EXPECT_TRUE(std::ranges::any_of(shown, [&](auto& object) { return object.value("text", "") == c.words; }))
            << c.built;
        event().isFarewellShowed = false;
    }
}

TEST_F(GardenScreenTest, ALifeComesWhenItsCountdownEndsThoughTheComputerSlept) {
    begin();
    enter();
    event().lives = 0;
    event().livesTimeLeft = TimeUtils::now();
    enter();
    play("tapon lives");
    play("until dialog BuildLivesShopDialog");
    play("time +3600");
    play("run 4");
    EXPECT_EQ(garden().livesData().livesCount(), 1);
    EXPECT_FALSE(play("tree Next life in:")["objects"].empty()) << "and the next one is counted down";
}

TEST_F(GardenScreenTest, LivesComeBackForDiamonds) {
    begin();
    enter();
    event().lives = 0; // and nothing is counted down
    app().data().diamondCount = 12;
    play("tapon play");
    play("run 1");
    play("tapon refill");
    play("until dialog BuildLivesInfoDialog");
    EXPECT_EQ(app().data().diamondCount, 3);
    EXPECT_EQ(garden().livesData().livesCount(), 5);
    play("run 1");
    play("tapon BTN_OK");
    garden().livesData().setUnlimitedTime();
    play("run 1");
    play("tapon lives");
    EXPECT_EQ(play("state")["dialogs"], Json{"BuildLivesTimerInfoDialog"});
    play("time +1800");
    play("until dialog BuildLivesInfoDialog");
}

TEST_F(GardenScreenTest, ShowsWhatWasBuiltMeanwhileBeforeAnybodyLeaves) {
    begin();
    enter();
    event().currencyCount = 500;
    event().maxDoneLevel = 5;
    enter();
    for (const char* id : {"1", "2"}) play(std::string("tapon buy") + id);
    play("time +7200");
    play("run 0.1");
    play("tapon back");
    play("tapon play");
    play("run 0.5");
    EXPECT_EQ(screen(), "BuildEventLocationScreen");
    EXPECT_EQ(object(1).openStateId + object(2).openStateId, 3) << "one after the other";
    play("until rest 20");
    EXPECT_EQ(object(1).openStateId + object(2).openStateId, 4);
    play("tapon back");
    play("until screen LevelPack");
}

TEST_F(GardenScreenTest, ALevelTakesNoLifeWhenTheWayIsTaken) {
    begin();
    enter();
    const std::string buttons[] = {"back", "play"}; // a finger on each
    const auto touch = [&](void (Stage::*act)(int, double, double)) {
        for (int finger = 0; finger < 2; ++finger) {
            const Json bounds = play("tree " + buttons[finger])["objects"][0]["bounds"];
            (Main::instance().stage().*act)(finger, double(bounds[0]) + double(bounds[2]) / 2,
                                            double(bounds[1]) + double(bounds[3]) / 2);
        }
    };
    touch(&Stage::press);
    touch(&Stage::release);
    EXPECT_EQ(garden().livesData().livesCount(), 5);
    play("until screen LevelPack");
    EXPECT_EQ(app().data().levelNum, 20);

    enter();
    event().lives = 0;
    play("tapon play");
    play("run 2");
    EXPECT_EQ(screen(), "BuildEventLocationScreen");
}

TEST_F(GardenScreenTest, ALostLevelTellsWhatItCostsAndLetsThePlayerTryAgain) {
    useShortLevel(10055, 900);
    begin();
    enter();
    event().maxDoneLevel = 55; // all of them: the last one stays
    event().lives = 2;
    event().livesTimeLeft = TimeUtils::now();
    app().data().diamondCount = 9;
    enter();
    const auto runOut = [this] {
        play("until rest");
        ASSERT_TRUE(play("swap 0 2 1 2")["accepted"]);
        play("until dialog BuildPreDefeatDialog 60");
        play("run 1");
    };
    play("tapon play");
    play("until screen BuildLevelScreen");
    runOut();
    play("key back");
    play("tapon close");
    play("until dialog BuildPreDefeatClose");
    play("run 1");
    play("tapon continue");
    EXPECT_EQ(app().data().diamondCount, 0);
    play("until rest");
    EXPECT_EQ(play("board")["phase"], "play");
    EXPECT_EQ(play("board")["moves"], 5);

    play("run 1");
    play("key back");
    play("until dialog PauseDialog");
    play("run 1");
    play("tapon quit");
    play("until dialog BuildExitLevelDialog");
    play("run 1");
    play("key back"); // no
    play("run 1");
    play("tapon quit");
    play("run 1");
    play("tapon yes");
    play("until dialog BuildDefeatDialog");
    EXPECT_EQ(garden().livesData().livesCount(), 1);
    EXPECT_EQ(event().currencyCount, 0);
    play("run 1");
    play("tapon retry_btn_defeat");
    play("until gone BuildDefeatDialog");
    play("until screen BuildLevelScreen");
    EXPECT_EQ(garden().livesData().livesCount(), 0);

    runOut();
    play("tapon close");
    play("run 1");
    play("tapon exit");
    play("until dialog BuildDefeatDialog");
    play("run 1");
    play("tapon retry_btn_defeat"); // there is no life for it
    play("until screen BuildEventLocationScreen");
    EXPECT_EQ(garden().livesData().livesCount(), 0);
}

TEST_F(GardenScreenTest, EachVisitOpensOneChest) {
    begin();
    enter();
    AppData& data = app().data();
    const int bombs = data.bomb1Count, diamonds = data.diamondCount;
    event().totalCurrency = 1020; // enough for two
    Ways::toGarden();
    play("until rest 30");
    EXPECT_EQ(event().chestsData.lastOpenId, 1);
    EXPECT_EQ(data.bomb1Count, bombs + 1);
    EXPECT_TRUE(garden().livesData().isUnlimitedAvailable());
    play("run 0.5");
    EXPECT_TRUE(isShown("chestProgress"));

    Ways::toGarden();
    for (int i = 0; i < 60 && event().chestsData.lastOpenId < 2; ++i) play("run 0.5");
    restart(); // once the lid has flown nothing can be lost
    EXPECT_EQ(event().chestsData.lastOpenId, 2);
    EXPECT_EQ(app().data().diamondCount, diamonds + 3);

    event().totalCurrency = BuildEventUpgradeObjectsConfig::priceOfAll();
    enter();
    play("until rest 30");
    EXPECT_EQ(app().data().diamondCount, diamonds + 8);
    EXPECT_FALSE(isShown("chestProgress")) << "there is none left";
}

TEST_F(GardenScreenTest, ASpeedUpThatComesTooLateCostsNothing) {
    Backend backend({.files = folder / "web"});
    launch.backend = backend.url;
    begin();
    enter();
    event().currencyCount = 90;
    event().maxDoneLevel = 1;
    enter();
    play("tapon buy2");
    const int diamonds = app().data().diamondCount;
    play("hold GET classes/Player");
    play("tapon speedUp2");
    play("run 1");
    EXPECT_TRUE(play("state")["blocked"]);
    play("time +3600"); // it is built by itself
    play("run 1");
    play("deliver");
    play("until rest");
    EXPECT_EQ(object(2).openStateId, 2);
    EXPECT_EQ(app().data().diamondCount, diamonds);
}

TEST_F(GardenScreenTest, ADialogWithoutItsArtLetsThePlayerGoOn) {
    const std::filesystem::path install = folder / "install"; // the game, but for one picture
    std::filesystem::create_directories(install / "assets/4x/valentines_ui");
    for (const auto& from :
         {std::filesystem::path(), std::filesystem::path("assets"), std::filesystem::path("assets/4x")})
        for (const auto& entry : std::filesystem::directory_iterator(launch.install / from))
            if (const auto to = install / from / entry.path().filename(); !exists(to)) create_symlink(entry.path(), to);
    launch.install = install;
    begin(30);
    play("tapon garden");
    play("run 1");
    EXPECT_TRUE(play("state")["dialogs"].empty());
    EXPECT_FALSE(play("errors")["errors"].empty());
    play("tapon settings");
}
