/*
 * Checks the platform services from the game's side, as the set that systemServices builds and as
 * the set that a Script drives. Answers of the store, the ads and the graph wait in an inbox until
 * the fixture delivers them, so a test calls a service, delivers, and compares the text that its
 * listeners have written in order. Sections of the script's JSON decide what a service offers and
 * how it answers. Alerts and the app's state go without the inbox: the script's answer or
 * setActive runs their callbacks directly.
 */
#include "Fixture.hpp"
#include "platform/files/Records.hpp"
#include "platform/services/GraphReply.hpp"
#include "platform/services/Script.hpp"

using nlohmann::json;

namespace {

struct ServicesTest : PlatformTest {
    // Several rounds leave room for a delivered call that posts a further one.
    void deliver(int steps = 5) {
        while (steps-- > 0) inbox->deliver();
    }
    // The services are built from the inbox, the records and the script, so these stand before
    // them: members are made in this order and destroyed in the reverse one.
    Owned<Inbox> inbox = make<Inbox>();
    Owned<Records> records = make<Records>(folder);
    Owned<Script> script = make<Script>();
    Services services = scriptedServices(*inbox, *records, script.get());
    Owned<Someone> me = make<Someone>();
};

TEST_F(ServicesTest, WhatThisMachineLacksRefuses) {
    Services real = systemServices(*inbox, *records);
    // No section of the script has been set yet, so the scripted services must refuse in the same
    // way and in the same order as the real ones.
    for (Services* phone : {&real, &services}) {
        std::string log;
        phone->mail->compose(me.get(), {}, [&](Outcome end) { log += end == Outcome::failed ? "mail " : "?"; });
        phone->share->link(me.get(), "", [&](Outcome end) { log += end == Outcome::failed ? "share " : "?"; });
        phone->socialLogin->request(me.get(), "/me", {}, [&](auto& reply) { log += reply.code ? "graph " : "?"; });
        phone->socialLogin->loginEvent.addListener(me.get(), [&](SocialLogin*, const LoginResult& result) {
            log += result.outcome == Outcome::failed ? "login " : "?";
        });
        phone->socialLogin->logIn({});
        phone->ads->videoEvent.addListener(
            me.get(), [&](Ads*, AdEvent event) { log += event == AdEvent::showFailed ? "video " : "?"; });
        phone->ads->showVideo();
        EXPECT_EQ(log, "") << "never inside the call";
        deliver();
        EXPECT_EQ(log, "mail share graph login video ");

        phone->store->open("key");
        // These answer within the call, unlike the refusals above, which come through the inbox.
        EXPECT_FALSE(phone->store->buy("fv_pack1"));
        EXPECT_FALSE(phone->store->canPay());
        EXPECT_FALSE(phone->notifications->isSupported());
        EXPECT_FALSE(phone->socialLogin->token());
        EXPECT_FALSE(phone->crashReports->take());
    }
}

TEST_F(ServicesTest, ScriptedStoreSells) {
    std::string log;
    Store& store = *services.store;
    store.openedEvent.addListener(me.get(), [&] { log += "open "; });
    store.productsEvent.addListener(me.get(), [&](Store*, const std::vector<StoreProduct>& products) {
        for (auto& product : products) log += product.id + product.priceText + " ";
    });
    store.purchasesEvent.addListener(me.get(), [&](Store*, const std::vector<Purchase>& purchases) {
        log += purchases[0].state == PurchaseState::restored ? "restored " : "bought " + purchases[0].product + " ";
    });
    store.errorEvent.addListener(me.get(),
                                 [&](Store*, const PurchaseError& error) { log += "error" + error.code + " "; });
    store.open("key"); // long before the script speaks of a store
    // Setting the section announces the store anew, which is why each result with a store starts
    // with "open". Null takes the store away: the same calls then leave the log empty.
    const auto play = [&](const json& answers) {
        log.clear();
        script->set("store", answers);
        deliver();
        store.loadProducts({"a", "b"});
        store.buy("a");
        deliver();
        return log;
    };
    // The script lists "a" alone, so "b" is not among the products. Without a list, as below, both
    // are offered at $0.99.
    EXPECT_EQ(play({{"products", {{"a", 1.5}}}}), "open a$1.50 bought a ");
    ASSERT_EQ(store.unfinished().size(), 1u);
    // A purchase stays among the unfinished ones until the game confirms it with finish.
    store.finish(store.unfinished()[0]);
    EXPECT_TRUE(store.unfinished().empty());
    EXPECT_EQ(play({{"buy", "cancelled"}}), "open a$0.99 b$0.99 error1 ");
    // A refused purchase brings neither a purchase nor an error, while a cancelled one ends in
    // error 1 and an owned one in error 7.
    EXPECT_EQ(play({{"buy", "refused"}}), "open a$0.99 b$0.99 ");
    EXPECT_EQ(play({{"buy", "owned"}}), "open a$0.99 b$0.99 error7 ");
    log.clear();
    store.restore();
    deliver();
    EXPECT_EQ(log, "restored ");
    EXPECT_EQ(play(nullptr), "");
}

TEST_F(ServicesTest, ScriptedServicesTakeTheirCourse) {
    std::string log;
    // Indexed by the number of the AdEvent, so the names must keep the order of that enum.
    const char* names[] = {"loaded", "loadFailed", "opened", "shown", "showFailed", "rewarded", "closed"};
    const auto listen = [&](Ads*, AdEvent event) { log += std::string(names[int(event)]) + " "; };
    services.ads->fullscreenEvent.addListener(me.get(), listen);
    services.ads->videoEvent.addListener(me.get(), listen);
    // A video scripted as "closed" opens and closes without "rewarded" between; the fullscreen ad
    // isn't touched by this and runs through loaded, shown and closed.
    script->set("ads", {{"video", "closed"}});
    services.ads->loadFullscreen();
    deliver();
    services.ads->showFullscreen("gameover");
    deliver();
    services.ads->showVideo();
    deliver();
    EXPECT_EQ(log, "loaded shown closed opened closed ");
    EXPECT_EQ(script->takeCalls().at(0), (json{{"service", "ads"}, {"call", "fullscreen"}, {"placement", "gameover"}}));

    script->set("social", {{"user", "77"}, {"graph", {{"/me/friends", {{"data", {1, 2}}}}}}});
    services.socialLogin->logIn({"public_profile"});
    // The token is there as soon as logIn returns, without a delivery; the graph reply below needs
    // one.
    ASSERT_TRUE(services.socialLogin->token());
    EXPECT_EQ(services.socialLogin->token()->user, "77");
    EXPECT_EQ(services.socialLogin->token()->permissions, std::vector<std::string>{"public_profile"});
    json data;
    services.socialLogin->request(me.get(), "/me/friends", {}, [&](const GraphReply& reply) { data = reply.data; });
    deliver();
    EXPECT_EQ(data["data"].size(), 2u);

    // An unknown section throws, so a misspelt name can't pass for a service that is merely
    // absent.
    EXPECT_THROW(script->set("stroe", json::object()), std::runtime_error);
}

TEST_F(ServicesTest, AlertsWaitForTheirButton) {
    std::string log;
    const auto note = [&](int button) { log += std::to_string(button) + " "; };
    EXPECT_FALSE(services.dialogs->isSupported());
    script->set("dialogs", json::object());
    services.dialogs->show(me.get(), {"Important", "Confirm?", {"Confirm", "Terms"}}, note);
    services.dialogs->show(me.get(), {"Store", "Sorry"}, note);
    deliver();
    EXPECT_EQ(log, "");
    EXPECT_EQ(script->alerts().size(), 2u);
    // The script counts buttons from 0 and answers the alert that was shown first. Confirm is 0
    // and Terms is 1, so 2 throws and leaves the alert standing. Then 1 reaches the game as 2, and
    // 0 answers the second alert, which named no buttons, as 1.
    EXPECT_THROW(script->answer(2), std::runtime_error);
    script->answer(1);
    script->answer(0);
    EXPECT_EQ(log, "2 1 ") << "buttons count from 1 for the game";
    EXPECT_THROW(script->answer(0), std::runtime_error);
}

TEST_F(ServicesTest, CallsWaitForTheForeground) {
    std::string log;
    AppState& state = *services.state;
    state.foregroundEvent.addListener(me.get(), [&] { log += "back "; });
    // Runs at once, as the app is active; calls made after setActive(false) are kept.
    state.whenActive(me.get(), [&] { log += "now "; });
    state.setActive(false);
    state.whenActive(me.get(), [&] {
        log += "one ";
        // Going inactive from within a kept call stops the rest: "two" has to wait for the next
        // return.
        state.setActive(false);
    });
    state.whenActive(me.get(), [&] { log += "two "; });
    {
        auto gone = make<Someone>();
        // The owner dies while the app is inactive, and its kept call goes with it.
        state.whenActive(gone.get(), [] { FAIL(); });
    }
    state.setActive(true);
    EXPECT_EQ(log, "now back one ");
    state.setActive(true);
    EXPECT_EQ(log, "now back one back two ");
    // The app is active already, so this is no return: no event and no call.
    state.setActive(true);
    EXPECT_EQ(log, "now back one back two ");
}

TEST_F(ServicesTest, DeviceKeepsItsId) {
    EXPECT_EQ(services.device.id.size(), 32u);
    // A second Records on the same folder finds the id that the first one stored; once the folder
    // is gone, a new id is made.
    EXPECT_EQ(Device::read(*make<Records>(folder)).id, services.device.id);
    std::filesystem::remove_all(folder);
    EXPECT_NE(Device::read(*make<Records>(folder)).id, services.device.id);
}

} // namespace
