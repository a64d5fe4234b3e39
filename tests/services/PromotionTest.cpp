// The makers' other games, as the game learns of them from outside.

#include "Game.hpp"
#include "backend/Backend.hpp"

#include "app/Application.hpp"
#include "app/Config.hpp"
#include "screens/Ways.hpp"
#include "services/CrossPromotion.hpp"

namespace {

struct PromotionTest : GameTest {
    PromotionTest() : backend({.files = folder / "files"}) {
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

TEST_F(PromotionTest, PicturesAreFetchedOnceAndKeptForAWeek) {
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

TEST_F(PromotionTest, NamesFromOutsideLeadNowhereElse) {
    promote({"../../a", "a/b", "", "broken", "b", "a"}, {"com.x", "com.x", "com.x", "com.broken", "com.b?x=1"});
    startAndAccept();
    play("run 0.1");
    EXPECT_EQ(asked(".png"), "broken.png ") << "the last one has no page in the store";
    EXPECT_FALSE(games().getPromoImage());
    EXPECT_FALSE(std::filesystem::exists(launch.data / "promo_broken.png"));
}

TEST_F(PromotionTest, ATouchOpensTheGameInTheStore) {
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

} // namespace
