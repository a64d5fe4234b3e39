// Which advertisements come, and that each that was asked for has one end.

#include "Game.hpp"

#include "app/Application.hpp"
#include "app/Config.hpp"
#include "base/Fields.hpp"
#include "cloud/ExternalConfig.hpp"
#include "framework/DeviceUtils.hpp"
#include "player/AppData.hpp"
#include "player/BonusesBank.hpp"
#include "services/AdStrategy.hpp"
#include "services/RIZizuzuRever.hpp"
#include "services/RewardedAdsManager.hpp"
#include "store/OVPurchases.hpp"
#include "store/PurchaseManager.hpp"

namespace {

constexpr int SECOND = 1000;

TEST(AdStrategyTest, MakersRulesDecide) {
    const Date now = 1'000 * Date(TimeUtils::DAY);
    const char* const plain = R"({"networks": [["is"]], "interval": 180})";
    const char* const notOnFirst = R"({"networks": [["is"]], "interval": 180, "notonfirst": true})";
    const char* const late = R"({"networks": [["is"]], "interval": 180, "afterHours": 1.5})";
    const char* const slow = R"({"networks": [["is"]], "interval": 600})";
    struct Player {
        int maxDoneLevel = 7;
        Date sinceLast = 180'001, sinceFirstLaunch = TimeUtils::DAY, sinceVideo = TimeUtils::DAY;
        bool isFirstLaunch = false;
    };
    const struct {
        const char* what;
        const char* rules; // of "interlevel"
        int tries;
        Player player = {};
        const char* others = "{}"; // of the configuration
        bool restartsInterval = false;
    } cases[] = {
        {"plain", plain, 1},
        {"few levels", plain, 0, {.maxDoneLevel = 6}},
        {"the interval has just not passed", plain, 0, {.sinceLast = 180'000}},
        {"the clock was ahead then", plain, 1, {.sinceLast = -TimeUtils::DAY}},
        {"the clock has been set right since", plain, 0, {.sinceLast = -SECOND}},
        {"switched off", plain, 0, {}, R"({"fullscreenAds": 0})"},
        {"switched off here", R"({"networks": [["is"]], "interval": 180, "strategy": 0})", 0},
        {"no interval", R"({"networks": [["is"]]})", 0},
        {"no networks", R"({"networks": [], "interval": 180})", 0},
        {"nobody serves it", R"({"networks": [["en", "am"]], "interval": 180})", 0},
        {"two tries", R"({"networks": [["en", "is", "is"]], "interval": 180})", 2},
        {"nonsense", R"([["is"]])", 0},
        {"first launch", notOnFirst, 0, {.isFirstLaunch = true}, "{}", true},
        {"first launch, too early", notOnFirst, 0, {.sinceLast = 9, .isFirstLaunch = true}},
        {"later launch", notOnFirst, 1},
        {"first hours", late, 0, {.sinceFirstLaunch = TimeUtils::HOUR * 3 / 2 - 1}},
        {"after them", late, 1, {.sinceFirstLaunch = TimeUtils::HOUR * 3 / 2}},
        {"the clock was ahead at the first launch", late, 1, {.sinceFirstLaunch = -TimeUtils::DAY}},
        {"the clock was ahead at the last video", slow, 1, {.sinceVideo = -TimeUtils::DAY}},
        {"no video for a year", slow, 0, {.sinceVideo = 365LL * TimeUtils::DAY}},
        {"and a moment", slow, 1, {.sinceVideo = 365LL * TimeUtils::DAY + 1}},
        {"no video for long, as set",
         plain,
         0,
         {.sinceVideo = 2LL * TimeUtils::DAY},
         R"({"noRewDays": 1, "noRewInterval": 200})"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        GeneralConfig config;
        AdPlaceConfig rules;
        Stored::read(nlohmann::json::parse(c.others), config);
        Stored::read(nlohmann::json::parse(c.rules), rules);
        const MobileData saved{.firstlaunch = c.player.isFirstLaunch,
                               .firstlaunchtime = now - c.player.sinceFirstLaunch,
                               .lastFullscreenAdTime = now - c.player.sinceLast,
                               .lastRewardedTime = now - c.player.sinceVideo};
        const AdStrategy strategy = AdStrategy::decide(config, rules, saved, {now, c.player.maxDoneLevel});
        EXPECT_EQ(strategy.tries, c.tries);
        EXPECT_EQ(strategy.restartsInterval, c.restartsInterval);
    }
}

struct AdsTest : GameTest {
    AdManager& ads() { return app().get<AdManager>(); }
    // A player who has finished so many levels, long after the last advertisement.
    void startWithAds(int maxDoneLevel = 10) {
        startAndAccept();
        play("service ads {}");
        app().data().maxDoneLevel = maxDoneLevel;
        app().get<RIZizuzuRever>().saved().fsadstrategy = {.interlevel = {.networks = {{"is"}}, .interval = 180}};
        play("time +181");
        play("calls");
    }
    int shown(const char* kind) {
        int count = 0;
        const Json calls = play("calls")["calls"];
        for (auto& call : calls) count += call["service"] == "ads" && call["call"] == kind;
        return count;
    }
    std::function<void(AdManager::End)> note() {
        return [this](AdManager::End end) { ends.push_back(end); };
    }
    std::vector<AdManager::End> ends;
};

TEST_F(AdsTest, FullscreenAdComesOnceInItsInterval) {
    startWithAds();
    ads().showFullscreenAd(ADLOCATION_INTERLEVEL);
    EXPECT_TRUE(play("state")["blocked"]);
    play("run 0.1");
    EXPECT_FALSE(play("state")["blocked"]);
    EXPECT_FALSE(ads().isBusy());
    ads().showFullscreenAd(ADLOCATION_INTERLEVEL);
    play("run 0.1");
    EXPECT_EQ(shown("fullscreen"), 1);
    play("time +181");
    Config::CONFIG.paid = true;
    ads().showFullscreenAd(ADLOCATION_INTERLEVEL);
    EXPECT_FALSE(ads().isBusy());
    Config::CONFIG.paid = false;
    play(R"(service store {"buy": "later"})");
    play("run 0.1");
    app().get<PurchaseManager>().tryToPurchaseProduct("fv_pack1");
    ASSERT_TRUE(app().get<OVPurchases>().isPurchaseInProgress());
    ads().showFullscreenAd(ADLOCATION_INTERLEVEL);
    EXPECT_FALSE(ads().isBusy());
}

TEST_F(AdsTest, GameStandsStillUnderAnAd) {
    startWithAds();
    play(R"(service ads {"wait": "closed"})");
    ads().showRewardedAd(game.get(), note());
    play("run 0.1");
    const Json time = play("state")["time"];
    play("run 1");
    play("background 60"); // as the provider's own screen does
    play("run 1");
    EXPECT_EQ(play("state")["time"], time);
    EXPECT_TRUE(ends.empty());
    play("service ads {}");
    play("run 1");
    EXPECT_GT(play("state")["time"], time);
    EXPECT_EQ(ends, std::vector{AdManager::End::watched});
}

// An end that comes while the player is elsewhere neither wakes the game nor gets lost.
TEST_F(AdsTest, AdMayEndInTheBackground) {
    startWithAds();
    play(R"(service ads {"wait": "closed"})");
    ads().showRewardedAd(game.get(), note());
    play("run 0.1");
    const Json time = play("state")["time"];
    game->main().services().state->setActive(false);
    play("service ads {}");
    play("run 1");
    EXPECT_EQ(ends.size(), 1);
    EXPECT_EQ(play("state")["time"], time);
    game->main().services().state->setActive(true);
    play("run 1");
    EXPECT_GT(play("state")["time"], time);
}

// The provider's screen is gone, and it never says so.
TEST_F(AdsTest, AnAdThatNeverClosesEndsSoonAfterTheReturn) {
    using enum AdManager::End;
    startWithAds();
    const auto watch = [&](const char* silentFrom) {
        play(std::string(R"(service ads {"wait": ")") + silentFrom + "\"}");
        ads().showRewardedAd(game.get(), note());
        play("run 20");
        EXPECT_TRUE(ads().isBusy()) << "it may be a long one";
        play("background 30");
        play("run 2");
        EXPECT_TRUE(ads().isBusy());
        play("run 4");
        EXPECT_FALSE(ads().isBusy());
        EXPECT_FALSE(play("state")["blocked"]);
        const Json time = play("state")["time"];
        play("run 1");
        EXPECT_GT(play("state")["time"], time);
    };
    watch("closed");
    EXPECT_EQ(ends, std::vector{watched});
    play("service ads {}"); // "closed" arrives after all
    play("run 1");
    EXPECT_EQ(ends, std::vector{watched});

    watch("rewarded");
    EXPECT_EQ(ends, (std::vector{watched, brokenOff}));
    play("service ads {}"); // and so does a reward
    play("run 1");
    EXPECT_EQ(ends, (std::vector{watched, brokenOff, watched}));
    ads().showRewardedAd(game.get(), note());
    play("run 1");
    EXPECT_EQ(ends, (std::vector{watched, brokenOff, watched, watched})) << "the next one has one end of its own";
}

TEST_F(AdsTest, EachRequestHasItsOwnEnd) {
    using enum AdManager::End;
    startWithAds();
    play(R"(service ads {"wait": "closed"})");
    ads().showRewardedAd(game.get(), note());
    play("run 0.1");
    ads().showRewardedAd(game.get(), note());
    EXPECT_EQ(ends, std::vector{failed}) << "one at a time";
    for (const char* end : {"rewarded", "closed", "failed"}) {
        play(std::string(R"(service ads {"video": ")") + end + "\"}");
        play("run 0.1");
        if (end != std::string("failed")) ads().showRewardedAd(game.get(), note());
    }
    play("run 0.1");
    EXPECT_EQ(ends, (std::vector{failed, watched, watched, brokenOff}));
}

TEST_F(AdsTest, AdThatLoadsTooLateIsNotShown) {
    startWithAds();
    play(R"(service ads {"wait": "loaded"})");
    ads().showFullscreenAd(ADLOCATION_INTERLEVEL);
    play("run 6.9");
    EXPECT_TRUE(play("state")["blocked"]);
    play("run 0.2");
    EXPECT_FALSE(play("state")["blocked"]);
    EXPECT_FALSE(ads().isBusy());
    play("service ads {}");
    play("run 1");
    EXPECT_EQ(shown("fullscreen"), 0);

    play(R"(service ads {"video": "none", "wait": "loaded"})"); // a reward is worth more patience
    ads().showFullscreenAd(ADLOCATION_INTERLEVEL);              // it is ready by now
    play("run 1");
    EXPECT_EQ(shown("fullscreen"), 1);
    ads().showRewardedAd(game.get(), note());
    play("run 9.9");
    EXPECT_TRUE(ends.empty());
    play("run 0.2");
    EXPECT_EQ(ends, std::vector{AdManager::End::failed});
}

TEST_F(AdsTest, AdThatLoadsDuringAPurchaseIsNotShown) {
    startWithAds();
    play(R"(service store {"buy": "later"})");
    play(R"(service ads {"video": "none", "wait": "loaded"})");
    ads().showRewardedAd(game.get(), note());
    play("run 8"); // the player may touch again, but the advertisement could still come
    app().get<PurchaseManager>().tryToPurchaseProduct("fv_pack1");
    ASSERT_TRUE(app().get<OVPurchases>().isPurchaseInProgress());
    play(R"(service ads {"video": "none"})");
    play("run 0.2");
    EXPECT_EQ(shown("fullscreen"), 0);
    EXPECT_EQ(ends, std::vector{AdManager::End::failed});
}

TEST_F(AdsTest, BannerTakesRoomOnlyWhereThereIsOne) {
    startAndAccept();
    EXPECT_EQ(DeviceUtils::bannerHeight(), 0);
    EXPECT_TRUE(play("calls")["calls"].empty() || shown("banner") == 0);
    play("service ads {}");
    play("level 20");
    EXPECT_GT(DeviceUtils::bannerHeight(), 0);
    EXPECT_EQ(shown("show banner"), 1);
    app().get<RIZizuzuRever>().setRemoteConfig(GeneralConfig{.bannerAds = 0});
    EXPECT_EQ(DeviceUtils::bannerHeight(), 0);
}

struct RewardedAdsTest : AdsTest {
    RewardedAdsManager& rewards() { return app().get<RewardedAdsManager>(); }
    bool isOffered(const char* kind) {
        return kind == std::string("diamonds") ? rewards().isAdForDiamondsAvailable()
                                               : rewards().isAdForMovesAvailable();
    }
    void watch(RewardedAdsManager::Type type) {
        rewards().tryToShowRewardedAd(type, RewardedAdsManager::REWARD_AD_LOCATION_ICON);
        play("run 0.1");
    }
};

TEST_F(RewardedAdsTest, SoManyADayFromTheTenthLevelOn) {
    startWithAds(9);
    EXPECT_FALSE(isOffered("diamonds"));
    app().data().maxDoneLevel = 10;
    const std::tuple<const char*, int, int> cases[] = {
        {"null", 1, 1}, {"{}", 2, 5}, {R"({"rewardedAdForMovesMaxCount": 3})", 2, 3}};
    for (const auto& [config, diamonds, moves] : cases) {
        SCOPED_TRACE(config);
        play("time +86400");
        ExternalConfig::general.reset();
        Stored::read(nlohmann::json::parse(config), ExternalConfig::general);
        const int before = app().bonusesBank().diamondCount();
        for (int i = 0; i < diamonds; ++i) {
            EXPECT_TRUE(isOffered("diamonds"));
            watch(RewardedAdsManager::AD_FOR_DIAMONDS);
        }
        EXPECT_FALSE(isOffered("diamonds"));
        EXPECT_EQ(app().bonusesBank().diamondCount(), before + diamonds);
        for (int i = 0; i < moves; ++i) {
            EXPECT_TRUE(isOffered("moves"));
            watch(RewardedAdsManager::AD_FOR_MOVES);
        }
        EXPECT_FALSE(isOffered("moves"));
    }
    play("time 2026-04-02T12:00:00");
    EXPECT_TRUE(isOffered("diamonds") && isOffered("moves")) << "the clock was ahead";
}

TEST_F(RewardedAdsTest, FirstRewardsArePaidByFullscreenAds) {
    startWithAds();
    ExternalConfig::general = GeneralConfig{.maxRewInts = 2};
    const MobileData& saved = app().get<RIZizuzuRever>().saved();
    const Date last = saved.lastFullscreenAdTime;
    std::string places;
    app().bonusesBank().economyEvent.addListener(game.get(), [&](BonusesBank*, const Economy::Entry& entry) {
        places += std::to_string(entry.item) + "@" + std::to_string(entry.place) + " ";
    });
    for (const char* kind : {"fullscreen", "fullscreen", "video"}) {
        EXPECT_EQ(saved.lastFullscreenAdTime, last) << "only videos count as one";
        rewards().tryToShowRewardedAd(RewardedAdsManager::AD_FOR_BUILD_LIVE,
                                      RewardedAdsManager::REWARD_AD_LOCATION_BUILD);
        play("run 0.1");
        EXPECT_EQ(shown(kind), 1);
    }
    EXPECT_GT(saved.lastFullscreenAdTime, last);
    EXPECT_EQ(places, "31@41 31@41 31@41 ");
}

TEST_F(RewardedAdsTest, WhateverFailsIsSaidAndCostsNothing) {
    startWithAds();
    int failures = 0;
    rewards().adsWatchFailedEvent.addListener(game.get(), [&] { ++failures; });
    const std::pair<const char*, const char*> cases[] = {
        {"connection off", "No internet connection."},
        {R"(service ads {"video": "none"})", "No reward this time"},
        {"service ads null", "No reward this time"},
        {R"(service ads {"video": "closed"})", "No reward this time"},
        {R"(service ads {"video": "failed"})", "shown right now"},
    };
    const int diamonds = app().bonusesBank().diamondCount();
    for (const auto& [cause, message] : cases) {
        SCOPED_TRACE(cause);
        play(cause);
        watch(RewardedAdsManager::AD_FOR_DIAMONDS);
        play("until dialog AdsInfoDialog");
        EXPECT_NE(play("tree").dump().find(message), std::string::npos);
        EXPECT_FALSE(play("state")["blocked"]);
        play("tapon ok");
        play("run 1");
        play("connection on");
    }
    EXPECT_EQ(failures, 5);
    EXPECT_EQ(app().bonusesBank().diamondCount(), diamonds);
    play("service ads {}");
    EXPECT_TRUE(isOffered("diamonds"));
}

} // namespace
