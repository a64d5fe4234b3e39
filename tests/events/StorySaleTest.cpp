// The story sale with the makers' sample configuration and pictures: for whom it is there and until when, then its packs.

#include "Game.hpp"
#include "backend/Backend.hpp"

#include "events/EventConfigs.hpp"
#include "events/StorySaleEventManager.hpp"
#include "play/GameLocation.hpp"
#include "player/BonusesBank.hpp"
#include "screens/Ways.hpp"

struct StorySaleTest : GameTest {
    StorySaleTest() : backend({.files = std::filesystem::path(GAME_FOLDER) / "samples"}) {
        config =
            Json::parse(std::ifstream(std::filesystem::path(GAME_FOLDER) / "samples/config.json"))["story_sale_config"];
        backend.setConfig({{"story_sale_config", config}});
        launch.backend = backend.url;
    }
    StorySaleEventManager& sale() { return app().get<StorySaleEventManager>(); }
    AppData& data() { return app().data(); }
    Json changed(const Json& changes) {
        Json all = config;
        all.update(changes);
        return all;
    }
    void goToMap(bool hasPaid = false) {
        startAndAccept();
        play("service store {}");
        play("service attribution {}");
        data().maxDoneLevel = 12;
        data().wasAnyPurchase = hasPaid;
        Ways::toMap();
        play("until screen LevelPack");
    }
    std::vector<Json> rows(const std::string& name, const std::string& key) {
        std::vector<Json> values;
        for (const auto& row : backend.rows(name)) values.push_back(row[key]);
        return values;
    }
    Backend backend;
    Json config;
};

TEST_F(StorySaleTest, RunsForEachPlayerFromTheirFirstDay) {
    const struct {
        Json changes;
        const char* now;
        int hours; // left
    } cases[] = {
        {{{"duration", -1}}, "2026-04-07T20:00:00", 2}, // the sample ends at midnight, two hours east
        {{{"duration", 48}}, "2026-04-07T20:00:00", 48},
        {{{"duration", 48}}, "2026-04-08T20:00:00", 0},
        {{{"duration", 48}}, "2026-03-31T20:00:00", 0},
        {{{"duration", "48"}}, "2026-04-02T20:00:00", 48},
        {{{"duration", "two days"}}, "2026-04-02T20:00:00", 0},
        {{{"startTime", "soon"}}, "2026-04-02T20:00:00", 0},
        {{{"iconData", nullptr}}, "2026-04-02T20:00:00", 0},
        {{{"localization", Json::array()}}, "2026-04-02T20:00:00", 0},
        {{{"androidMinVersion", 292}}, "2026-04-02T20:00:00", 0},
    };
    launch.backend.clear();
    for (const auto& [changes, now, hours] : cases) {
        stop();
        std::filesystem::remove_all(launch.data);
        start();
        play(std::string("time ") + now);
        sale().setDataFromConfig(changed(changes));
        play("time +1");
        const Date expected = hours ? Date(hours) * TimeUtils::HOUR - 1000 : 0;
        EXPECT_EQ(sale().timeLeft(), expected) << changes << now;
    }
    play("time 2026-04-02T20:00:00");
    sale().setDataFromConfig(config);
    data().storySaleStartDate = TimeUtils::now() + TimeUtils::DAY;
    sale().setDataFromConfig(config);
    play("time +1");
    EXPECT_GT(sale().timeLeft(), 0) << "the clock was ahead when it began";
}

TEST_F(StorySaleTest, AnotherOneBeginsAnewAndTheSameOneGoesOn) {
    goToMap();
    play("until dialog StorySaleDialog 30");
    sale().takeFreePack();
    sale().setDataFromConfig(config);
    EXPECT_TRUE(sale().isTaken(0));
    EXPECT_TRUE(sale().IsEventReady());

    config["iteration"] = 2'000'000'000; // larger than other counts may be
    backend.setConfig({{"story_sale_config", config}});
    sale().setDataFromConfig(config);
    EXPECT_FALSE(sale().isTaken(0));
    EXPECT_FALSE(sale().IsEventReady()) << "the pictures of the last one are gone";
    play("run 1");
    EXPECT_TRUE(sale().IsEventReady());
    sale().takeFreePack();
    const Date now = TimeUtils::now();
    stop();
    game = make<Driver>(launch, now);
    play("until screen MainMenu");
    EXPECT_TRUE(sale().isTaken(0));
}

TEST_F(StorySaleTest, WhoOpensItFirstIsLeftInPeaceForToday) {
    backend.setConfig(Json::object());
    goToMap();
    play("run 1");
    sale().setDataFromConfig(config);
    play("until shown storySale");
    play("tapon storySale");
    play("until dialog StorySaleDialog");
    play("run 1");
    play("tapon close");
    for (const bool isNextDay : {false, true}) {
        if (isNextDay) play("time +86400");
        data().lastSmartDailyBonusDate = TimeUtils::now();
        Ways::toMap();
        play("until screen LevelPack");
        play("run 3");
        EXPECT_EQ(play("state")["dialogs"], isNextDay ? Json{"StorySaleDialog"} : Json::array());
    }
}

TEST_F(StorySaleTest, PicturesAreFetchedOnceAndNamedPlainly) {
    backend.trouble("GET /2x/story_icon", "fail", 2);
    config["decorName"] = "../../secret";
    backend.setConfig({{"story_sale_config", config}});
    goToMap();
    play("until shown storySale 10");
    EXPECT_TRUE(sale().picture("story_picture"));
    EXPECT_FALSE(sale().picture("../../secret"));
    const Date now = TimeUtils::now();
    stop();
    backend.takeRequests();
    game = make<Driver>(launch, now);
    play("until screen MainMenu");
    EXPECT_TRUE(sale().IsEventReady());
    EXPECT_TRUE(backend.requests("GET /2x").empty());
}

TEST_F(StorySaleTest, PacksUncoverThePicture) {
    for (const bool hasPaid : {false, true}) {
        stop();
        std::filesystem::remove_all(launch.data);
        goToMap(hasPaid);
        play("until dialog StorySaleDialog 30");
        play("until rest");
        const AppData& d = data();
        const int diamonds = app().bonusesBank().diamondCount(), bombs = d.bomb1Count, mittens = d.mittenCount;
        play("tapon pack1");
        EXPECT_EQ(d.bomb1Count, bombs + 1);
        play("run 3");
        play("tapon pack2");
        play("run 5");
        play("tapon pack3");
        play("run 5");
        EXPECT_TRUE(sale().areAllTaken());
        EXPECT_EQ(app().bonusesBank().diamondCount(), diamonds + (hasPaid ? 320 : 100));
        EXPECT_EQ(d.mittenCount, mittens + (hasPaid ? 10 : 4));
        EXPECT_FALSE(sale().canShowDialog());
        play("tapon close");
        play("run 1");
    }
    EXPECT_EQ(rows("GameEconomy", "itemType"), (std::vector<Json>{101, 102, 103, 104, 105, 106}))
        << "a row for each pack";
    EXPECT_EQ(rows("GameEconomy", "location"), std::vector<Json>(6, 17));
}

TEST_F(StorySaleTest, ComesBeforeTheNextTry) {
    goToMap();
    play("until dialog StorySaleDialog 30");
    play("until rest");
    play("tapon close");
    play("run 1");
    for (const bool isDue : {false, true}) {
        play("level 12");
        play("until rest");
        if (isDue) play("time +86400");
        loc()->board().giveUp();
        play("until dialog DefeatDialog");
        play("run 2");
        play("tapon icon_restart");
        if (isDue) {
            play("until dialog StorySaleDialog");
            play("run 2");
            play("tapon close");
        }
        play("until dialog PreLevelDialog");
    }
}

TEST(EventConfigs, HoldForVersions) {
    const std::pair<const char*, bool> cases[] = {
        {R"({"androidMinVersion": 291})", true},
        {R"({"androidMinVersion": 292})", false},
        {"{}", false},
        {"null", false},
        {R"({"minAndroid": 100})", true},
        {R"({"minAndroid": 100, "androidMinVersion": 0})", false},
        {R"({"androidMinVersion": 1, "notAllowedVersionsAndroid": [290, 291]})", false},
        {R"({"minIos": 1})", false}};
    for (const auto& [config, holds] : cases)
        EXPECT_EQ(ConfigValidator::isConfigFitsByVersion(Json::parse(config)), holds) << config;
}

TEST(EventConfigs, GiftsComeInOrder) {
    const Rewards gifts =
        GiftConfigParser::parseGiftFromConfig(Json{{"diamond", 5}, {"bomb1", 0}, {"mitten", 2.9}, {"x", 1}});
    ASSERT_EQ(gifts.size(), 2);
    EXPECT_EQ(gifts[0].good * 100 + gifts[0].count, MittenId * 100 + 2);
    EXPECT_EQ(gifts[1].good * 100 + gifts[1].count, DiamondId * 100 + 5);
}
