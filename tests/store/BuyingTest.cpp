// What was paid for is there, once, whatever the store answers and whenever the game ends.

#include "Game.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "platform/services/Services.hpp"
#include "player/AppData.hpp"
#include "player/BonusesBank.hpp"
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
