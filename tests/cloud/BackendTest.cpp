// What the game asks and tells the makers' server, and what it does without one.

#include "Game.hpp"
#include "devtools/Server.hpp"

#include "app/Application.hpp"
#include "cloud/CloudManager.hpp"
#include "cloud/ErrorReports.hpp"
#include "cloud/ExternalConfig.hpp"
#include "cloud/Parse.hpp"
#include "play/GameLevels.hpp"
#include "player/AppData.hpp"
#include "player/BonusesBank.hpp"
#include "store/SpecialOfferSaveData.hpp"

struct BackendTest : GameTest {
    // Throws inside a boundary, as a failing callback would, and notes the error in the form "a
    // test: message", so that it counts as wanted.
    void fail(const std::string& message) {
        Errors::boundary("a test", [&] { throw std::runtime_error(message); });
        wantedErrors.push_back("a test: " + message);
    }
};

TEST_F(BackendTest, TheGameIsCompleteWithoutAServer) {
    startAndAccept();
    BonusesBank& bank = app().bonusesBank();
    // With the 30 diamonds of a new player these 5 make exactly the 35 spent below.
    bank.grant({{DiamondId, 5}}, {Economy::GOT, Economy::LEVEL_MAP});
    bool isPaid = false;
    // The answer must come before spend returns, as nothing is run between this call and the check
    // of isPaid.
    bank.spend({.diamonds = 35}, game.get(), [&](auto answer) { isPaid = answer == BonusesBank::Answer::paid; });
    EXPECT_TRUE(isPaid) << "at once";
    app().get<CloudManager>().sync(true);
    play("background 400");
    play("run 30");
    EXPECT_TRUE(play("requests")["requests"].empty());
}

TEST_F(BackendTest, RemoteConfigurationReachesItsFeatures) {
    // Good and bad values are mixed on purpose: a text where a number belongs, a number too large
    // for an int, and a section for the other platform whose version 1 must not win over 300.
    std::string reply = R"({"params": {"config_ios": {"version": 1}, "config_android": {"version": 300,
            "maxRewInts": 4, "noRewDays": "many", "levelsVersion": 1e300, "iapsale": {"product": "fv_pack2_sale"},
            "fsAds": {"default": {"networks": [["is"]], "interval": 180}}, "ppDate": 20260301},
        "starter_pack_config": {"iappush": [{"product": "fv_newstarter_1", "start": 2}]},
        "special_offers_config": {"offerDuration": 24, "delay": 48, "hoursFromLastBuy": 12, "fromLevel": 10,
            "groups": [{"name": "low", "from": 0, "to": 4.99, "offers": [{"product": "fv_specialoffer_1"}]}]}}})";
    // The lambda holds reply by reference, so that later assignments change what the running
    // server answers.
    Server backend([&](auto& request) { return request.starts_with("GET /1/config ") ? reply : "{}"; });
    launch.backend = backend.url + "/1/";
    startAndAccept();
    const auto& general = ExternalConfig::general;
    ASSERT_TRUE(general);
    EXPECT_EQ(general->version, 300);
    EXPECT_EQ(general->maxRewInts, 4);
    // A value of the wrong kind leaves only its own field empty; its neighbours are still read.
    EXPECT_FALSE(general->noRewDays) << "of another kind";
    EXPECT_EQ(general->levelsVersion, 0) << "too large";
    ASSERT_EQ(saved()["iapPushData"].size(), 1);
    EXPECT_EQ(saved()["iapPushData"][0]["product"], "fv_newstarter_1");
    EXPECT_EQ(saved()["specialOffers"]["config"]["groups"][0]["offers"][0]["product"], "fv_specialoffer_1");
    const Json services = saved("ovdata_florimvostrel");
    EXPECT_EQ(services["iapsaledata"]["product"], "fv_pack2_sale");
    EXPECT_EQ(services["fsadstrategy"]["default"]["interval"], 180);
    EXPECT_EQ(services["ppDate"], 20260301);
    EXPECT_EQ(backend.requests("GET /1/config ").size(), 1);

    // Coming back after 300 seconds in the background makes the game ask for its configuration
    // again, and the short run lets the reply arrive.
    const auto askAgain = [&](const char* next) {
        reply = next;
        play("background 300");
        play("run 0.1");
    };
    // Three cases in one reply: an absent section keeps its values, a null one empties
    // iapPushData, and offers with only a delay replace the good ones with nothing.
    askAgain(R"({"params": {"starter_pack_config": null, "special_offers_config": {"delay": 1}}})");
    EXPECT_EQ(general->version, 300) << "a part that is missing stays";
    EXPECT_TRUE(app().data().iapPushData.empty());
    EXPECT_FALSE(app().data().specialOffers.config) << "not complete";
    // Fields absent from a section that did come keep their old values, here maxRewInts with 4.
    // The deal is the exception and ends when it isn't named.
    askAgain(R"({"params": {"config_android": {"version": 301}, "chest_event_config": {"duration": 48}}})");
    EXPECT_EQ(general->version, 301);
    EXPECT_EQ(general->maxRewInts, 4) << "so does this";
    EXPECT_FALSE(general->iapsale) << "but a deal is over";
    // Null in place of all parameters changes nothing, while null for a single event, as in the
    // last reply, removes that event.
    askAgain(R"({"params": null})");
    EXPECT_EQ(general->version, 301);
    EXPECT_EQ(ExternalConfig::event("chest_event_config")["duration"], 48);
    askAgain(R"({"params": {"chest_event_config": null}})");
    EXPECT_TRUE(ExternalConfig::event("chest_event_config").is_null()) << "called off";
}

TEST_F(BackendTest, FailingConfigurationIsAskedForFiveTimesInARow) {
    // An empty reply counts as a failure.
    Server backend([](auto&) { return std::string(); });
    launch.backend = backend.url + "/1/";
    startAndAccept();
    EXPECT_EQ(backend.requests("GET /1/config ").size(), 5);
    play("background 300");
    play("run 0.1");
    // The count includes the five from the start, so the return from the background has added one
    // question so far.
    EXPECT_EQ(backend.requests("GET /1/config ").size(), 6);
}

TEST_F(BackendTest, RepliesAreTakenUpToTheSizeOfTheirKind) {
    const std::string row =
        R"({"objectId": "1", "playerId": {"__type": "Pointer", "className": "Player"}, "score": 9})";
    std::string reply = row;
    Server backend([&](auto&) { return "{\"results\": [" + reply + "]}"; });
    launch.backend = backend.url + "/1/";
    startAndAccept();
    const auto ask = [&](const char* path) {
        size_t count = 0;
        // The first function turns the reply into a value, here the number of results, and the
        // second receives it. After a failure the value is empty and count stays 0.
        const auto read = [](const nlohmann::json& reply) { return std::any(reply["results"].size()); };
        Parse::Call(&app(), "GET", path, {}, {read, [&](const std::any& size) {
                                                  if (size.has_value()) count = std::any_cast<size_t>(size);
                                              }});
        // The answer has to arrive during this run, because the callback writes to a local
        // variable of ask.
        play("run 0.1");
        return count;
    };
    // A row with its comma has 88 characters, so 12,000 of them make about 1,056,000. The loop
    // starts at 1 because reply already holds the first row.
    for (int i = 1; i < 12'000; ++i) reply += "," + row; // over 1 MB
    EXPECT_EQ(ask("classes/LevelData"), 12'000);
    // The server gives the same long reply to every path, so 0 means that a configuration of this
    // size is refused.
    EXPECT_EQ(ask("config"), 0);
    // These are only 200,000 characters, fewer than the rows above, so here it is the depth that
    // gets the reply refused.
    reply = std::string(100'000, '[') + std::string(100'000, ']');
    EXPECT_EQ(ask("config"), 0) << "whoever walked through it would run out of stack";
    reply = "{}";
    // About 3 MB of tiny objects: many elements, but hardly any depth.
    for (int i = 1; i < 1'000'000; ++i) reply += ",{}";
    EXPECT_EQ(ask("classes/LevelData"), 1'000'000) << "it takes no longer than its length";
}

TEST_F(BackendTest, ErrorIsToldOnceWithThePlaceOfThePlayer) {
    Server backend([](auto& request) { return request.starts_with("POST") ? R"({"objectId": "1"})" : "{}"; });
    launch.backend = backend.url + "/1/";
    startAndAccept();
    fail("the cake is gone");
    // The same message a second time must not make a second row.
    fail("the cake is gone");
    play("run 0.1");
    const auto rows = backend.requests("POST /1/classes/Errors ");
    ASSERT_EQ(rows.size(), 1);
    // The body is cut off together with the blank line before it, which the JSON parser skips as
    // white space.
    const auto row = nlohmann::json::parse(rows[0].substr(rows[0].find("\r\n\r\n")));
    EXPECT_EQ(row["message"], "the cake is gone");
    EXPECT_EQ(row["name"], "runtime_error");
    EXPECT_EQ(row["version"], 291);
    EXPECT_FALSE(row.contains("errorId"));
    EXPECT_TRUE(row["description"].get<std::string>().starts_with("sc=MainMenu\tmax=0\tpaid=false"));
    // What the server has confirmed is no longer kept for a later attempt.
    EXPECT_TRUE(app().data().localErrorsVector.empty());
}

TEST_F(BackendTest, ErrorNamesTheFunctionsThatThrewIt) {
    startAndAccept();
    // There are no 5000 levels, so getStarCount throws, and the boundary records the error with
    // its own name as the first line of the stack.
    Errors::boundary("a test", [] { app().data().getStarCount(5000); });
    const ErrorRecord error = game->main().errors().errors().back();
    EXPECT_TRUE(error.stack.starts_with("a test\n")) << error.stack;
    // The line breaks on both sides make sure that the function's name fills a whole line.
    EXPECT_NE(error.stack.find("\nAppData::getStarCount(int) const\n"), std::string::npos) << error.stack;
    wantedErrors.push_back("a test: " + error.message);
}

TEST_F(BackendTest, MissingLevelIsToldWithItsRecord) {
    Server backend([](auto& request) { return request.starts_with("POST") ? R"({"objectId": "1"})" : "{}"; });
    launch.backend = backend.url + "/1/";
    startAndAccept();
    // The lookup returns nothing and reports the error itself, with a number, a name and a stack
    // trace of its own, instead of throwing.
    EXPECT_FALSE(app().get<GameLevels>().manager().getLevelDataByNum(9000));
    play("run 0.1");
    const auto rows = backend.requests("POST /1/classes/Errors ");
    ASSERT_EQ(rows.size(), 1);
    const auto row = nlohmann::json::parse(rows[0].substr(rows[0].find("\r\n\r\n")));
    EXPECT_TRUE(row["message"].get<std::string>().starts_with("Strange; no have level (9000) count:"));
    EXPECT_EQ(row["errorId"], 256);
    EXPECT_EQ(row["name"], "getLevelByNum");
    EXPECT_EQ(row["stacktrace"], "XML2LevelDataParser.getLevelByNum()");
    wantedErrors.push_back("getLevelByNum: " + row["message"].get<std::string>());
}

TEST_F(BackendTest, ErrorsWithoutAConnectionAreToldLater) {
    startAndAccept();
    for (int i = 0; i < 12; ++i) fail("error " + std::to_string(i));
    // Of twelve different errors ten are kept, so a phone that is never connected doesn't fill its
    // record.
    EXPECT_EQ(saved()["localErrorsVector"].size(), 10);
    stop();

    wantedErrors.clear();
    bool isWorking = false;
    // The server fails until isWorking is set, which lets one run of the game see both the failed
    // attempt and the successful one.
    Server backend([&](auto&) { return isWorking ? R"({"objectId": "1"})" : std::string(); });
    launch.backend = backend.url + "/1/";
    start();
    play("until screen MainMenu");
    EXPECT_EQ(app().data().localErrorsVector.size(), 10) << "a failed attempt loses nothing";
    isWorking = true;
    // The errors kept so far go out once the player moves on in the game.
    play("tapon story");
    play("run 1");
    EXPECT_TRUE(saved()["localErrorsVector"].empty());
}

TEST_F(BackendTest, CrashOfTheLastRunIsTold) {
    Server backend([](auto&) { return R"({"objectId": "1"})"; });
    launch.backend = backend.url + "/1/";
    const Date now = dateOf("2026-04-01T12:00:00");
    // The server counts over both rounds: the crash six days old makes one row, and the one eight
    // days old adds none, so the number stays 1.
    for (const auto& [days, reports] : {std::pair{6, 1u}, {8, 1u}}) {
        start();
        play("service crash " + Json{{"name", "SIGSEGV"}, {"date", now - Date(days) * TimeUtils::DAY}}.dump());
        play("until screen MainMenu");
        EXPECT_EQ(backend.requests("POST /1/classes/Errors ").size(), reports) << days << " days old";
    }
}
