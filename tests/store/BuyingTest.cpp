// What was paid for is there, once, whatever the store answers and whenever the game ends.

#include "Game.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "platform/services/Services.hpp"
#include "player/AppData.hpp"
#include "player/BonusesBank.hpp"
#include "screens/ScreenManager.hpp"
#include "screens/Ways.hpp"
#include "services/RIZizuzuRever.hpp"
#include "shop/DiamondsDialog.hpp"
#include "store/IAPItemData.hpp"
#include "store/OVPurchases.hpp"
#include "store/PurchaseManager.hpp"

struct BuyingTest : GameTest {
    // With a store and its check, which work unless the answers say otherwise, before the menu.
    void open(const Json& store = Json::object(), const Json& check = Json::object()) {
        start();
        app().get<PurchaseManager>().itemPurchasedEvent.addListener(game.get(), [this] { ++recorded; });
        play("service attribution " + check.dump());
        play("service store " + store.dump());
        play("until screen MainMenu");
        play("run 0.2"); // the products load, and what the store holds is taken up
    }
    void buy(const std::string& product) { app().get<PurchaseManager>().tryToPurchaseProduct(product); }
    int diamonds() { return app().bonusesBank().diamondCount(); }
    // What the store still has after the game: all that it hasn't consumed.
    Json held(const std::string& product) {
        std::set<std::string> ids(app().data().grantedPurchases.begin(), app().data().grantedPurchases.end());
        for (const Purchase& purchase : game->main().services().store->unfinished()) ids.insert(purchase.id);
        Json purchases = Json::array();
        for (const std::string& id : ids) purchases.push_back({{"id", id}, {"product", product}});
        return purchases;
    }
    int recorded = 0;
};

TEST_F(BuyingTest, IsGrantedOnceWheneverTheGameEnds) {
    const struct {
        Json store, check;
        bool isPaid;
    } cases[] = {
        {{{"buy", "purchased"}}, Json::object(), true},
        {{{"buy", "later"}}, Json::object(), true},
        {{{"buy", "owned"}}, Json::object(), true},
        {{{"finish", false}}, Json::object(), true},
        {Json::object(), {{"valid", nullptr}}, true},
        {Json::object(), {{"valid", false}}, true}, // and found to be true later
        {{{"buy", "cancelled"}}, Json::object(), false},
        {{{"buy", "failed"}}, Json::object(), false},
        {{{"buy", "refused"}}, Json::object(), false},
    };
    constexpr int STEPS = 4; // reported, checked, finished, consumed
    open();
    for (const auto& [store, check, isPaid] : cases)
        for (int steps = 0; steps <= STEPS; ++steps) {
            SCOPED_TRACE(store.dump() + check.dump() + " after " + std::to_string(steps));
            play("service attribution " + check.dump());
            play("service store " + store.dump());
            const int before = diamonds();
            recorded = 0;
            buy("fv_pack3_sale");
            for (int i = 0; i < steps; ++i) game->step();
            open({{"held", held("fv_pack3_sale")}});
            EXPECT_EQ(diamonds(), before + 115 * isPaid);
            EXPECT_EQ(recorded, isPaid);
            EXPECT_TRUE(app().data().grantedPurchases.empty());
            EXPECT_TRUE(game->main().services().store->unfinished().empty());
        }
}

TEST_F(BuyingTest, TakesAllThatTheStoreHoldsAndThatTheGameKnows) {
    open();
    app().data().setDiamondsInSafe(160);
    app().data().write();
    const int before = diamonds(), bombs = app().data().bomb1Count;
    open({{"held", IAPItemData::iapids()}});
    const int packs = 20 + 55 + 115 + 240 + 500; // twice: each is also sold for less
    const int story = 30 + 70 + 120 + 200;
    EXPECT_EQ(diamonds(), before + 2 * packs + 40 + 180 + 700 + 160 + 110 + 300 + 50 + story);
    EXPECT_EQ(app().data().bomb1Count, bombs + 3 + 5 + 12 + 3 + 15 + 14);
    EXPECT_EQ(app().data().diamondsInSafe(), 0);
    EXPECT_TRUE(app().data().boughtVIPPack);
    EXPECT_EQ(recorded, 21);
    EXPECT_EQ(game->main().services().store->unfinished().size(), 8) << "their offers aren't there yet";
}

TEST_F(BuyingTest, WhatCantBeSavedComesAgain) {
    open();
    const int before = diamonds();
    const std::filesystem::path aside = folder / "aside";
    std::filesystem::rename(launch.data, aside);
    std::ofstream(launch.data) << "no folder";
    buy("fv_pack1");
    play("run 1");
    EXPECT_EQ(diamonds(), before + 20);
    EXPECT_FALSE(play("errors")["errors"].empty());
    ASSERT_EQ(game->main().services().store->unfinished().size(), 1) << "it isn't finished before it is on disk";
    const Json left = held("fv_pack1");
    std::filesystem::remove(launch.data);
    std::filesystem::rename(aside, launch.data);
    open({{"held", left}});
    EXPECT_EQ(diamonds(), before + 20);
}

TEST_F(BuyingTest, NothingKeepsThePlayerFromTheNextPurchase) {
    open({{"buy", "refused"}});
    buy("fv_pack1");
    EXPECT_FALSE(app().get<OVPurchases>().isPurchaseInProgress());
    play("service store {}");
    play("service attribution {\"valid\": null}");
    play("run 1");
    buy("fv_pack1");
    play("run 1");
    buy("fv_pack2"); // one after the other
    play("run 1");
    EXPECT_TRUE(app().get<OVPurchases>().isPurchaseInProgress());
    EXPECT_EQ(play("state")["dialogs"], (Json{"OKInfoDialog", "OKInfoDialog"}));
    play("run 30");
    const int before = diamonds();
    play("service attribution {}");
    play("background 400"); // the products load anew, and what is being checked isn't taken up twice
    buy("fv_pack2");
    play("run 1");
    EXPECT_EQ(diamonds(), before + 20) << "the answer belongs to the older question";
    EXPECT_EQ(play("calls")["calls"].dump().find("fv_pack3"), std::string::npos);
}

TEST_F(BuyingTest, AnOlderPurchaseDoesntEndTheNextOne) {
    open();
    buy("fv_pack1");
    play("run 25");
    play(R"(service store {"buy": "later"})");
    play("run 1");
    buy("fv_pack1");
    play("run 10");
    EXPECT_TRUE(app().get<OVPurchases>().isPurchaseInProgress());
}

TEST_F(BuyingTest, ThanksOnceForWhatComesLateAndNotDuringALevel) {
    const auto thanks = [&] { return play("tree purchasePopupIconMc")["objects"].size(); };
    open({{"held", {"fv_pack1", "fv_pack2"}}});
    EXPECT_EQ(thanks(), 1) << "two were found at the start";
    play("run 1");
    play("key back");
    play("run 1");
    EXPECT_EQ(play("state")["dialogs"], Json::array());

    play("level 20");
    play("until screen LevelScreen");
    play("until rest");
    play("run 3");
    const Json before = play("state")["dialogs"];
    play(R"(service store {"held": ["fv_pack1", "fv_pack2"]})");
    play("run 1");
    EXPECT_EQ(app().data().grantedPurchases, std::vector<std::string>());
    EXPECT_EQ(play("state")["dialogs"], before);
    play("level 21"); // the next one isn't disturbed, either
    play("until screen LevelScreen");
    Ways::toMenu();
    play("until screen MainMenu");
    play("run 1");
    EXPECT_EQ(play("state")["dialogs"], Json{"OKInfoDialog"});
}

TEST_F(BuyingTest, WhatTheStoreDoesntSellAnyMoreFailsOnce) {
    open();
    app().data().grantedPurchases = {"gone"}; // the store doesn't hold it any more: the game asks it to restore
    app().data().write();
    open({{"held", {"fv_old_pack"}}}, {{"valid", false}});
    play("run 1");
    play("tapon ok");
    play("run 2");
    EXPECT_EQ(play("state")["dialogs"], Json::array());
}

TEST_F(BuyingTest, WhatAnOlderVersionLeftIsHandedOver) {
    open();
    const int before = diamonds();
    app().get<RIZizuzuRever>().saved().pendingPurchases = {"fv_pack1", "fv_specialoffer_1", "fv_pack2"};
    for (int i = 0; i < 2; ++i) {
        open();
        EXPECT_EQ(diamonds(), before + 75);
        EXPECT_EQ(app().get<RIZizuzuRever>().saved().pendingPurchases, std::vector<std::string>{"fv_specialoffer_1"});
        EXPECT_TRUE(app().data().grantedPurchases.empty());
    }
}

TEST_F(BuyingTest, ThePlayerBuysFromTheShelves) {
    open();
    app().data().maxDoneLevel = 9;
    app().screens().currentScreen()->addDialog(make<DiamondsDialog>(true));
    play("run 1");
    EXPECT_TRUE(play("tree fv_vip_pack")["objects"].empty()) << "too early for special packs";
    play("tapon close");
    play("run 1");
    app().data().maxDoneLevel = 10;
    for (const char* product :
         {"fv_pack1", "fv_pack2", "fv_brilliant_pack", "fv_pack3", "fv_pack4", "fv_vip_pack", "fv_pack5"}) {
        SCOPED_TRACE(product);
        const int before = diamonds();
        app().screens().currentScreen()->addDialog(make<DiamondsDialog>(true));
        play("run 1");
        play("drag 384 900 384 " + std::string(product == std::string("fv_pack5") ? "100" : "890") + " 0.3");
        play("run 2");
        play(std::string("tapon buy ") + product);
        play("run 0.5");
        EXPECT_EQ(diamonds(), before + Goods::countIn(IAPItemData::getDataByProduct(product)->contents, DiamondId))
            << "at once";
        play("run 6");
        EXPECT_EQ(play("state")["dialogs"], Json::array()) << "it has closed by itself";
    }
    play("service ads {}");
    play("gallery DefeatDialog 20 0");
    EXPECT_TRUE(play("tree remove_ads_btn")["objects"].empty()) << "there are none any more";
    Screen& screen = *app().screens().currentScreen();
    screen.onRemoveDialog(screen.dialogs().back().get());
    app().screens().currentScreen()->addDialog(make<DiamondsDialog>(true));
    play("service store null");
    play("run 1");
    EXPECT_TRUE(play("tree fv_vip_pack")["objects"].empty()) << "they are sold once";
    play("tapon buy fv_pack1");
    EXPECT_FALSE(play("state")["blocked"]);
    EXPECT_EQ(play("state")["dialogs"], (Json{"DiamondsDialog", "PopUpDialog"})) << "not available yet";
}
