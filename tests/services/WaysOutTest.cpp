// The ways out of the game: to the makers' other games, and to the makers.

#include "Game.hpp"
#include "backend/Backend.hpp"

#include "app/Application.hpp"
#include "app/Config.hpp"
#include "screens/Ways.hpp"
#include "services/CrossPromotion.hpp"
#include "services/SupportMail.hpp"

namespace {

struct WaysOutTest : GameTest {
    WaysOutTest() : backend({.files = folder / "files"}) {
        std::filesystem::create_directory(folder / "files");
        for (const char* name : {"a.png", "b.png", "a_phone_portrait.jpg", "b_phone_portrait.jpg"})
            savePicture({1, 1, {255, 128, 0, 255}}, folder / "files" / name);
        std::ofstream(folder / "files" / "broken.png") << "no picture";
        launch.backend = backend.url;
    }
    CrossPromotion& games() { return app().get<CrossPromotion>(); }
    void promote(const Json& codes, const Json& ids) {
        backend.setConfig({{"config_android", {{"promoGames", codes}, {"promoIDs", ids}}}});
    }
    std::string asked(const std::string& part) { // addresses that hold it
        std::string all;
        const Json requests = play("requests")["requests"];
        for (const Json& request : requests)
            if (const std::string url = request["url"]; url.find(part) != std::string::npos)
                all += url.substr(url.rfind('/') + 1) + " ";
        return all;
    }
    Backend backend;
};

TEST_F(WaysOutTest, PicturesAreFetchedOnceAndKeptForAWeek) {
    promote({"a", "a", "b"}, {"com.a", "com.a", "com.b"});
    startAndAccept();
    play("run 0.1");
    EXPECT_EQ(asked(".png"), "a.png b.png ");
    EXPECT_TRUE(games().getPromoImage());
    EXPECT_TRUE(games().getPromoInterstitial());
    for (const char* days : {"6", "2"}) {
        const std::string start = std::to_string(std::stoi(days) * 86400);
        play("time +" + start);
        const Date now = TimeUtils::now();
        stop();
        game = make<Driver>(launch, now);
        play("until screen MainMenu");
        EXPECT_EQ(asked(".png"), days == std::string("6") ? "" : "a.png b.png ") << days;
        EXPECT_TRUE(games().getPromoImage());
    }
}

TEST_F(WaysOutTest, NamesFromOutsideLeadNowhereElse) {
    promote({"../../a", "a/b", "", "broken", "b", "a"}, {"com.x", "com.x", "com.x", "com.broken", "com.b?x=1"});
    startAndAccept();
    play("run 0.1");
    EXPECT_EQ(asked(".png"), "broken.png ") << "the last one has no page in the store";
    EXPECT_FALSE(games().getPromoImage());
    EXPECT_FALSE(std::filesystem::exists(launch.data / "promo_broken.png"));
}

TEST_F(WaysOutTest, ATouchOpensTheGameInTheStore) {
    promote({"a"}, {"com.a"});
    startAndAccept();
    Config::CONFIG.promoImpressions = backend.url + "shown";
    Config::CONFIG.promoClicks = "https://clicks.example";
    Ways::toMap();
    play("until screen LevelPack");
    const std::string query = "com.a?pid=af_cross_promotion&af_siteid=florimvostrel&c=florimvostrel";
    EXPECT_EQ(asked("/shown/"), query + " ");
    play("calls");
    play("tapon promo");
    EXPECT_EQ(play("calls")["calls"][0]["address"], "https://clicks.example/" + query);
}

TEST_F(WaysOutTest, LettersHoldWhatTheMakersNeed) {
    launch.language = "de-DE";
    startAndAccept();
    Config::CONFIG.support = "help@example.org";
    const SupportRequest request{"Support request", "Bug", "", "Keep this.", {{"Errors", "none & so"}, {"Level", "7"}}};
    std::string ends;
    const auto write = [&] {
        SupportMail::send(request, game.get(), [&](Outcome end) { ends += end == Outcome::done ? "sent " : "kept "; });
        play("run 0.1");
        return play("calls")["calls"].back();
    };
    play(R"(service mail {"outcome": "cancelled"})");
    const Json letter = write();
    EXPECT_EQ(ends, "kept ");
    EXPECT_EQ(letter["subject"], "Support request florimvostrel - Bug");
    const std::string body = letter["body"];
    EXPECT_TRUE(
        body.starts_with("Please describe your issue\n\n\n\n\n\n----------------------------------\nKeep this.\n\n"
                         "Game: florimvostrel\nGame version: 291\n"))
        << body;
    EXPECT_TRUE(body.ends_with("\nLanguage: de-DE\nIAP: false\nLevel: 7\n\nErrors: none & so")) << body;

    play("service mail null"); // whatever the system has for mail
    const std::string link = write()["address"];
    EXPECT_TRUE(
        link.starts_with("mailto:help@example.org?subject=Support%20request%20florimvostrel%20-%20Bug&body=Pl"));
    EXPECT_TRUE(link.ends_with("Errors%3A%20none%20%26%20so"));
    EXPECT_EQ(ends, "kept ");
}

TEST_F(WaysOutTest, ALetterAboutAPurchaseLeadsToThePaymentsWhereTheyHaveAPage) {
    startAndAccept();
    play("service mail {}");
    for (const std::string page : {"", "https://pay.example"}) {
        Config::CONFIG.payments = page;
        play("gallery ContactSupportDialog");
        play("run 1");
        play("tapon contact_support_problem1");
        const std::string body = play("calls")["calls"].back()["body"], end = "\nGoogle Order Number:\n";
        const std::string words = page.empty() ? "add the order number." : "You find it on " + page + ".";
        EXPECT_NE(body.find(words + end), std::string::npos) << body;
        play("run 1");
        play("key back"); // the thanks
        play("run 1");
    }
}

} // namespace
