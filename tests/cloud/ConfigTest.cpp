// What the makers set from afar, as people write it.

#include "Game.hpp"
#include "backend/Backend.hpp"

#include "cloud/ExternalConfig.hpp"
#include "events/BuildEventManager.hpp"
#include "events/SpecialEventsManager.hpp"
#include "screens/Ways.hpp"

struct ConfigTest : GameTest {
    // "18" for 18, and 14.99 for "14.99".
    static Json swapped(Json value) {
        // The text is the number as JSON writes it, so 18 becomes "18".
        if (value.is_number()) return value.dump();
        // Parsing without exceptions gives a value that is no number for most texts. "14.99"
        // becomes 14.99, while a product name or a date such as "2026-04-01T00:00:00Z" falls
        // through and stays as it is.
        if (value.is_string())
            if (Json number = Json::parse(value.get<std::string>(), nullptr, false); number.is_number()) return number;
        // Arrays and objects are changed in place at any depth; the names of fields stay.
        if (value.is_structured())
            for (Json& each : value) each = swapped(each);
        return value;
    }
    const BuildEventConfig& garden() { return app().get<SpecialEventsManager>().buildEvent().config(); }
};

TEST_F(ConfigTest, NumbersAndTextsStandForEachOther) {
    const auto samples = std::filesystem::path(GAME_FOLDER) / "samples";
    Backend backend({.files = samples});
    launch.backend = backend.url;
    Json config = Json::parse(std::ifstream(samples / "config.json"));
    config["config_android"]["iapsale"] = {{"product", "fv_pack3_sale"},
                                           {"start", "2026-04-01T00:00:00Z"},
                                           {"end", "2026-04-07T00:00:00Z"},
                                           {"newprice", "14.99"}};
    // Swapping turns the new price into the number 14.99, and the dialog must still show it as
    // $14.99.
    backend.setConfig(swapped(config));
    startAndAccept();
    // As the store knows no products, the price tapped below can only come from the configuration.
    play(R"(service store {"products": {}})"); // without prices of its own
    play("service attribution {}");
    // Twelve finished levels are more than the 10 that the garden asks for.
    app().data().maxDoneLevel = 12;
    Ways::toMap();
    play("until dialog AwesomeDealDialog");
    play("run 1");
    play("tapon $14.99");
    play("key back");
    play("until shown chestEvent");
    play("until shown storySale");
    EXPECT_EQ(garden().availableFromLevel, 10);
    // Without an address no server is asked, so the second start has only what the first one
    // saved.
    launch.backend.clear();
    start();
    EXPECT_EQ(garden().availableFromLevel, 10) << "as it was saved";
}

TEST_F(ConfigTest, WhatCantBeReadIsSaidAndTheRestHolds) {
    start();
    // Capturing begins after the start, so that only messages about the values below are
    // collected.
    testing::internal::CaptureStderr();
    ExternalConfig::ParseConfig(Json::parse(R"({"params": {
        "config_android": {"version": "2.9.1", "levelsVersion": "7", "ppDate": null, "forceupdate": "no",
            "iapsale": {"start": "next week", "newprice": 3}},
        "starter_pack_config": "later",
        "chest_event_config": "none",
        "build_event_config": {"name": "ValentinesDay", "startTime": "2026-13-01T00:00:00Z", "minDuration": "18.5"},
        "levelUp_config": {"enabled": [], "giftConfig": {"diamond": "five", "mitten": "2"}},
        "picnic_config": {"isNew": true}, "motto": "It is somebody else's."}})"));
    // Refreshing twice shows that a complaint about an event isn't repeated.
    for (int i = 0; i < 2; ++i) app().get<SpecialEventsManager>().refreshData();
    std::string keys;
    std::istringstream lines(testing::internal::GetCapturedStderr());
    // A line without these words is kept whole, so an unexpected message makes the comparison
    // fail.
    for (std::string line; std::getline(lines, line);) keys += line.substr(0, line.find(" can't be read")) + "\n";
    // Nothing is said of values that can be converted, such as "7" and the price 3, nor of the
    // null in "ppDate" or the unknown "motto".
    EXPECT_EQ(keys, R"(configuration: "start"
configuration: "version"
configuration: "forceupdate"
configuration: "starter_pack_config"
configuration: "chest_event_config"
configuration: "startTime"
configuration: "enabled"
configuration: "diamond"
)");
    EXPECT_EQ(ExternalConfig::general->levelsVersion, 7);
    EXPECT_EQ(ExternalConfig::general->iapsale->newprice, "3");
    EXPECT_EQ(garden().minDuration, 18.5);
    EXPECT_EQ(ExternalConfig::event("picnic_config")["isNew"], true) << "a new event needs no line in a list";
}

TEST_F(ConfigTest, DamagedEventsOfTheGameItselfKeepNobodyFromPlaying) {
    launch.install = folder / "game";
    std::filesystem::create_directories(launch.install);
    // Links to everything but events.json give the game a folder of its own, in which the damaged
    // file can lie without touching the real one.
    for (auto& entry : std::filesystem::directory_iterator(GAME_FOLDER))
        if (entry.path().filename() != "events.json")
            std::filesystem::create_symlink(entry, launch.install / entry.path().filename());
    // The JSON breaks off after the colon. The temporary stream closes at the end of the
    // statement, so the file is complete on disk before the start.
    std::ofstream(launch.install / "events.json") << R"({"build_event_config": )";
    launch.hasEvents = true;
    start();
    play("until screen MainMenu");
    // The damage is recorded as one error, and the menu is reached all the same.
    EXPECT_EQ(play("errors")["errors"].size(), 1);
}
