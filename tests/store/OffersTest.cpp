// Three weeks of the makers' sales, as two players meet them: day by day they come to the map at noon.

#include "Game.hpp"

#include "app/Application.hpp"
#include "cloud/ExternalConfig.hpp"
#include "player/AppData.hpp"
#include "screens/ScreenManager.hpp"
#include "screens/Ways.hpp"
#include "shop/ShopDiscountsDialogBase.hpp"
#include "store/OVPurchases.hpp"
#include "store/PurchaseManager.hpp"
#include "store/SpecialOfferSaveData.hpp"
#include "store/SpecialOffersManager.hpp"

struct OffersTest : GameTest {
    void configure() {
        ExternalConfig::ParseConfig(nlohmann::json::parse(R"({"params": {
            "config_android": {"iapsale": {"product": "fv_pack3_sale", "discount": 50, "newprice": "4.99",
                "start": "2026-04-05T00:00:00Z", "end": "2026-04-07T00:00:00Z"}},
            "starter_pack_config": {"iappush": [
                {"product": "fv_unknown", "start": 0, "duration": 99},
                {"product": "fv_newstarter_1", "start": 0, "duration": 99, "repeat": 0},
                {"product": "fv_newstarter_2", "start": 1, "duration": 2, "repeat": 7}]},
            "special_offers_config": {"offerDuration": 20, "delay": 50, "hoursFromLastBuy": 12, "fromLevel": 10,
                "groups": [{"name": "none", "id": 0, "from": 0, "to": 1},
                    {"name": "low", "id": 1, "from": 1, "to": 4.99, "offers": [
                        {"product": "fv_specialoffer_1", "price": 4.99, "discount": 50, "diamond": 60, "area": 2},
                        {"product": "fv_specialoffer_2", "price": 1.99, "discount": 50, "diamond": 20}]},
                    {"name": "high", "id": 2, "from": 5, "to": 99, "offers": [
                        {"product": "fv_specialoffer_3", "price": 9.99, "discount": 50, "diamond": 150}]}]}}})"));
    }
    // At noon, with a store that sells and a phone that reminds.
    void startDay(int day) {
        day == 1 ? startAndAccept() : start();
        play("until screen MainMenu");
        for (const char* service : {"store", "attribution", "notifications"})
            play(std::string("service ") + service + " {}");
        play("run 0.1"); // the products load
        play("time 2026-04-01T12:00:00");
        play("time +" + std::to_string(86400 * day));
        app().data().maxDoneLevel = 20;
        configure();
    }
    // Dialogs that open by themselves, one after the other, and then the sales at the map's edge.
    std::string comeToMap(bool isBuying) {
        std::string met;
        Ways::toMap();
        play("until screen LevelPack");
        for (play("run 1"); !play("state")["dialogs"].empty(); play("run 1")) {
            const std::string dialog = play("state")["dialogs"].back();
            if (dialog == "SmartDailyBonusDialog") {
                play("key back");
                continue;
            }
            met += dialog + " ";
            play(isBuying ? "tapon buy" : "tapon close");
            play("until gone buy");
        }
        const Json objects = play("tree")["objects"];
        for (const Json& object : objects)
            if (const std::string name = object["name"]; name.starts_with("sale ")) met += name.substr(5) + " ";
        return met;
    }
    Date firstReminder() {
        play("calls");
        play("background 1");
        const Json calls = play("calls")["calls"];
        for (const Json& call : calls)
            if (call["call"] == "schedule") return call["date"];
        return 0;
    }
};

TEST_F(OffersTest, ThreeWeeksOfWhoBuysNothingAndOfWhoBuysTwice) {
    const std::string pack = "StarterPackDialog fv_newstarter_2 ", deal = "AwesomeDealDialog fv_pack3_sale ";
    const std::map<int, std::string> never{{1, pack}, {2, pack}, {4, deal},  {5, deal},
                                           {8, pack}, {9, pack}, {15, pack}, {16, pack}};
    const std::string first = "fv_specialoffer_1 ", second = "fv_specialoffer_2 ", dialog = "SpecialOffersDialog ";
    const std::map<int, std::string> twice{{1, "StarterPackDialog "}, // bought: there is quiet for a day and a half
                                           {2, first},
                                           {4, deal},
                                           {5, deal + second},
                                           {8, dialog}, // bought
                                           {9, first},
                                           {12, dialog + second},
                                           {15, dialog + first},
                                           {18, dialog + second},
                                           {21, dialog + first}};
    for (const bool isBuyer : {false, true}) {
        launch.data = folder / (isBuyer ? "buyer" : "player");
        const auto& expected = isBuyer ? twice : never;
        for (int day = 1; day <= 21; ++day) {
            SCOPED_TRACE((isBuyer ? "buyer, day " : "player, day ") + std::to_string(day));
            startDay(day);
            const bool isBuying = isBuyer && (day == 1 || day == 8);
            const int before = app().data().diamondCount;
            EXPECT_EQ(comeToMap(isBuying), expected.contains(day) ? expected.at(day) : "");
            if (isBuying) {
                EXPECT_EQ(app().data().diamondCount, before + (day == 1 ? 300 : 60) + 2) << "and the bonus";
            }
            EXPECT_EQ(app().data().smartDailyBonusIndex, (day - 1) % 7 + 1);
            EXPECT_NEAR(double(firstReminder()), double(TimeUtils::now() + TimeUtils::DAY), 3000);
        }
        EXPECT_EQ(app().data().specialOffers.IAPStory.boughtIAPIds.size(), isBuyer ? 2 : 0);
    }
}

TEST_F(OffersTest, AnOfferGoesOnWhenTheGameStartsBeforeItsConfigurationIsThere) {
    startDay(1);
    app().data().wasAnyPurchase = true;
    app().get<OVPurchases>().setPayingUser();
    app().data().specialOffers.IAPStory.lastGroupId = 1;
    const auto current = [] { return app().get<SpecialOffersManager>().getStarterPackOrSpecialOffers(); };
    const auto before = current();
    ASSERT_TRUE(before);
    start();
    EXPECT_FALSE(current());
    startDay(1);
    play("time +3600");
    ASSERT_TRUE(current());
    EXPECT_EQ(current()->product, before->product);
    EXPECT_EQ(current()->end, before->end);
    auto& groups = app().data().specialOffers.config->groups;
    groups[1].offers[0].diamond = groups[1].offers[0].area = 0;
    EXPECT_FALSE(current()) << "there is nothing in it";
    groups.resize(1);
    EXPECT_FALSE(current()) << "it no longer exists";
}

TEST_F(OffersTest, WhoPaysGetsWhatTheOfferShowed) {
    startDay(1);
    for (const bool isWithdrawn : {false, true}) {
        configure();
        auto sale = app().get<SpecialOffersManager>().getSpecialOfferItemByProduct("fv_specialoffer_1");
        sale->end = TimeUtils::now() + TimeUtils::HOUR;
        app().screens().currentScreen()->addDialog(ShopDiscountsDialogBase::create(*sale));
        play("run 1");
        auto& offers = app().data().specialOffers.config;
        offers->groups[1].offers[0].diamond = 5; // by now
        if (isWithdrawn) offers.reset();
        play(R"(service store {"buy": "later"})");
        play("tapon buy");
        const int before = app().data().diamondCount;
        start(); // and the makers' configuration isn't there yet
        play("until screen MainMenu");
        play("service attribution {}");
        play(R"(service store {"held": ["fv_specialoffer_1"]})");
        play("run 1");
        EXPECT_EQ(app().data().diamondCount, before + 60) << isWithdrawn;
        play("key back"); // the news of it
        play("run 1");
    }
}

TEST_F(OffersTest, AnOfferUnderAPacksNameChangesNoPack) {
    startDay(1);
    SpecialOfferConfig& offer = app().data().specialOffers.config->groups[1].offers[0]; // of 60
    for (const char* product : {"fv_pack3", "fv_pack3_sale"}) {
        SCOPED_TRACE(product);
        offer.product = product;
        const auto buy = [&](const std::string& end, const std::optional<SpecialOfferConfig>& shown) {
            const int before = app().data().diamondCount;
            play(R"(service store {"buy": ")" + end + "\"}");
            play("run 0.1");
            app().get<PurchaseManager>().tryToPurchaseProduct(product, {}, 0, shown);
            play("run 0.2");
            return app().data().diamondCount - before;
        };
        EXPECT_EQ(buy("purchased", offer), 60);
        EXPECT_EQ(buy("cancelled", offer), 0);
        EXPECT_EQ(buy("purchased", {}), 115);
    }
}

TEST_F(OffersTest, AClockThatWasWrongAtTheFirstStartKeepsNoSaleAway) {
    for (const char* first : {"2027-04-01T12:00:00", "1970-01-01T00:00:01"}) { // the battery was empty
        SCOPED_TRACE(first);
        stop();
        std::filesystem::remove_all(launch.data);
        game = make<Driver>(launch, dateOf(first));
        play("until screen MainMenu");
        startDay(1);
        EXPECT_EQ(comeToMap(false), "StarterPackDialog fv_newstarter_2 ");
    }
}

TEST_F(OffersTest, ADealEndsTheAdsOfWhoHasSome) {
    startDay(5);
    const auto words = [] { return app().get<SpecialOffersManager>().getAwesomeDealOffer()->text; };
    EXPECT_EQ(words(), "");
    play("service ads {}");
    EXPECT_EQ(words(), "And no more ads!");
    app().get<PurchaseManager>().disableAds();
    EXPECT_EQ(words(), "");
}

TEST_F(OffersTest, OfGroupsWithOneIdTheLastOneCounts) {
    startDay(1);
    app().data().wasAnyPurchase = true;
    app().get<OVPurchases>().setPayingUser();
    auto& groups = app().data().specialOffers.config->groups;
    for (SpecialGroup& group : groups) group.id = 0;
    std::ranges::reverse(groups); // one without offers comes last
    const auto sale = [] { return app().get<SpecialOffersManager>().getStarterPackOrSpecialOffers(); };
    EXPECT_FALSE(sale());
    groups.pop_back();
    ASSERT_TRUE(sale());
    EXPECT_EQ(sale()->product, "fv_specialoffer_1");
}

TEST_F(OffersTest, ASaleLeavesWhereItIsShownWhenItIsBoughtOrOver) {
    startDay(1);
    play("time +" + std::to_string(2 * 86400 - 30)); // half a minute is left
    app().data().setLastSaleShown(TimeUtils::now());
    app().data().lastSmartDailyBonusDate = TimeUtils::now();
    EXPECT_EQ(comeToMap(false), "fv_newstarter_2 ");
    play("tapon plus");
    play("until shown buy fv_newstarter_2");
    const auto place = [&] { return play("tree fv_pack1")["objects"][0]["bounds"][1].get<double>(); };
    play("run 1");
    const double before = place();
    play("until gone buy fv_newstarter_2 40");
    play("run 1");
    EXPECT_LT(place(), before - 200) << "the others move up";
    play("tapon close");
    play("until gone fv_pack1");
    EXPECT_TRUE(play("tree sale fv_newstarter_2")["objects"].empty());

    startDay(8);
    app().data().setLastSaleShown(TimeUtils::now());
    app().data().lastSmartDailyBonusDate = TimeUtils::now();
    comeToMap(false);
    play("tapon level21");
    play("until dialog PreLevelDialog");
    play("run 1");
    play("tapon buy fv_newstarter_2");
    play("run 2");
    EXPECT_EQ(app().data().specialOffers.IAPStory.boughtIAPIds, std::vector<std::string>{"fv_newstarter_2"});
    EXPECT_FALSE(game->answer("tapon buy fv_newstarter_2")["ok"]);
    EXPECT_EQ(play("state")["dialogs"], Json{"PreLevelDialog"});
    EXPECT_TRUE(play("tree sale fv_newstarter_2")["objects"].empty());
}

TEST_F(OffersTest, ASaleMayEndWhileItIsBought) {
    startDay(1);
    play("time +" + std::to_string(2 * 86400 - 30)); // half a minute is left
    app().data().setLastSaleShown(TimeUtils::now());
    app().data().lastSmartDailyBonusDate = TimeUtils::now();
    comeToMap(false);
    play(R"(service store {"buy": "later"})");
    play("tapon plus");
    play("run 2");
    const int before = app().data().diamondCount;
    play("tapon buy fv_newstarter_2");
    play("until gone buy fv_newstarter_2 40");
    play("run 1");
    play("service store {}"); // it arrives
    play("run 6");
    EXPECT_EQ(app().data().diamondCount, before + 300);
    EXPECT_EQ(play("state")["dialogs"], Json::array()) << "the shop has closed by itself";
}

TEST(Prices, AreWrittenAsTheStoreWritesThem) {
    const struct {
        const char *like, *price;
    } cases[] = {{"$2.99", "$18.99"},
                 {"2,99 €", "18,99 €"},
                 {"1 299,00 kr", "18,99 kr"},
                 {"¥3,900", "¥19"},
                 {"NOK 23.00", "NOK 18.99"},
                 {"5 $", "19 $"},
                 {"free", ""},
                 {"", ""}};
    for (const auto& [like, price] : cases) EXPECT_EQ(OVPurchases::formatPrice(18.99, like), price) << like;
}

TEST_F(OffersTest, AStoreThatLooksThroughANewVersionOpensEverySale) {
    startDay(1);
    nlohmann::json starters = nlohmann::json::array(), offers = nlohmann::json::array();
    for (int i = 1; i <= 3; ++i)
        starters.push_back({{"product", "fv_newstarter_" + std::to_string(i)}, {"start", 99}, {"duration", 1}});
    for (int i = 1; i <= 8; ++i)
        offers.push_back({{"product", "fv_specialoffer_" + std::to_string(i)}, {"price", i}, {"discount", 50}});
    const auto configure = [&](int reviewVersion) {
        ExternalConfig::ParseConfig(
            {{"params",
              {{"config_android", {{"reviewVersion", reviewVersion}}},
               {"starter_pack_config", {{"iappush", starters}}},
               {"special_offers_config",
                {{"offerDuration", 20},
                 {"delay", 50},
                 {"hoursFromLastBuy", 12},
                 {"fromLevel", 10},
                 {"groups", {{{"name", "all"}, {"id", 0}, {"from", 0}, {"to", 99}, {"offers", offers}}}}}}}}});
        app().data().lastSmartDailyBonusDate = TimeUtils::now();
        Ways::toMap();
        play("until screen LevelPack");
        play("run 1");
    };
    configure(290);
    EXPECT_TRUE(play("tree Review IAPs")["objects"].empty());
    configure(291);
    play("tapon Review IAPs");
    play("run 1");
    for (const std::string sale : {"starter 1", "starter 2", "starter 3", "offer 1", "offer 2", "offer 3", "offer 4",
                                   "offer 5", "offer 6", "offer 7", "offer 8"}) {
        SCOPED_TRACE(sale);
        play("tapon " + sale + " 1");
        play("run 1");
        play("time +90000"); // more than a day
        play("run 2");
        const Json dialogs = play("state")["dialogs"];
        ASSERT_EQ(dialogs.size(), 2);
        EXPECT_EQ(dialogs[1], sale[0] == 's' ? "StarterPackDialog" : "SpecialOffersDialog");
        play("tapon close 2");
        play("run 1");
    }
}
