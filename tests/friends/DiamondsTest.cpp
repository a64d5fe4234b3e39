// Who owns which diamonds, when phones join an account and leave it, and wherever the game ends or the server is silent.

#include "cloud/CloudTest.hpp"

#include "base/Random.hpp"
#include "friends/FbManager.hpp"

// Plays the game against a pretended server and a pretended social network. The helpers change one
// side, let the game run for a moment, and leave it to the test to compare the game's count with
// the server's rows. In `user` stands the account with which the next login is made.
struct DiamondsTest : CloudTest {
    static constexpr int REWARD = 18; // for the first login of a saved game

    // tellNetwork() reads the loaded save, so it has to come after start(), and before the game
    // runs on and asks the network.
    void go() { // starts the game on the phone in hand
        start();
        tellNetwork();
        play("until screen MainMenu");
        play("run 0.2");
    }
    void take(const std::string& phone) {
        install(phone, false);
        go();
    }
    // The answer on being logged in follows the save, so a game started again finds the network as
    // it left it. The file stands in for the account's picture.
    void tellNetwork() {
        const Json answers{{"user", user},
                           {"loggedIn", app().data().isFacebookConnected},
                           {"permissions", {"public_profile", "user_friends"}}};
        play("service social " + answers.dump());
        std::filesystem::create_directory(folder / "web");
        std::ofstream(folder / "web" / (user + ".png")) << "no face";
    }
    // The network must know the new account before the game asks it to connect.
    void logIn(const std::string& account) {
        user = account;
        tellNetwork();
        app().get<FbManager>().connectFacebook();
        play("run 0.3");
    }
    void logOut() {
        app().get<FbManager>().logOut();
        play("run 0.3");
    }
    void spend(int diamonds) {
        app().bonusesBank().spend({.diamonds = diamonds}, game.get(), [](auto) {});
        play("run 0.2");
    }
    // The troubles have to end first, or the syncs would meet them too.
    void settle() {
        backend.endTroubles();
        for (int i = 0; i < 2; ++i) sync();
        play("run 0.2");
    }
    static Json pointer(const std::string& id) {
        return {{"__type", "Pointer"}, {"className", "Player"}, {"objectId", id}};
    }
    // Adds an account's player straight to the server and returns its id. Without a phone, no row
    // in Device leads to the player.
    std::string addPlayer(const std::string& account, int diamonds, bool hasPhone = true) { // who plays elsewhere
        const std::string id =
            backend.add("Player", {{"fbId", account}, {"fbActive", true}, {"newDiamonds", diamonds}});
        if (hasPhone) backend.add("Device", {{"uniqueId", "other"}, {"playerId", pointer(id)}});
        return id;
    }
    // Gives a null value when the server has no such player; the tests use that to see that a row
    // was removed.
    Json rowOf(const std::string& id) {
        for (const auto& row : backend.rows("Player"))
            if (row["objectId"] == id) return row;
        return {};
    }
    Json own() { return rowOf(app().data().playerId); }
    int diamonds() { return app().data().diamondCount; }

    std::string user = "1";
};

TEST_F(DiamondsTest, WhatWasGotComesAlongToTheAccount) {
    // A new game begins with 30 diamonds, which are spent before the 115 got later. Spending 20
    // leaves the 115 whole; spending 50 takes the 30 and 20 of the 115, so 95 go along to the
    // account.
    const struct {
        const char* why;
        int spent;
        const char* silent; // what the server doesn't answer during the login
        int expected;       // of 115
    } cases[] = {{"what was bought", 0, nullptr, 115},
                 {"those of a new game are spent first", 20, nullptr, 115},
                 {"what is left of it", 50, nullptr, 95},
                 {"also when the login is settled late", 50, "POST functions", 95},
                 {"and when the server is silent for long", 0, "", 115}};
    int accounts = 20;
    for (const auto& [why, spent, silent, expected] : cases) {
        // Each case has its own account and phone, so nothing is left over from the one before.
        const std::string account = std::to_string(++accounts), other = addPlayer(account, 216);
        take(why);
        const std::string before = app().data().playerId;
        grant(115);
        play("run 0.2");
        if (spent) spend(spent);
        // The trouble begins after the purchase and lasts through the login and a sync, until
        // settle() ends it.
        if (silent) backend.trouble(silent, "hang up", 1000);
        logIn(account);
        if (silent) sync();
        settle();
        EXPECT_EQ(app().data().playerId, other) << why;
        // For the third case this is 216 + 95 + 18 = 329.
        EXPECT_EQ(diamonds(), 216 + expected + REWARD) << why;
        EXPECT_EQ(own()["newDiamonds"], diamonds()) << why;
        // The player from before the login is gone once its diamonds have moved, so they can't be
        // counted again.
        EXPECT_EQ(rowOf(before), Json()) << why;
        // A logout leaves the phone with another player who has the same number of diamonds. That
        // copy must not be added to the account at the next login.
        for (int i = 0; i < 2; ++i) { // out, with a copy, and in again
            logOut();
            EXPECT_NE(app().data().playerId, other) << why;
            EXPECT_EQ(diamonds(), 216 + expected + REWARD) << why;
            logIn(account);
        }
        EXPECT_EQ(diamonds(), 216 + expected + REWARD) << why << ": a login adds nothing";
    }
}

TEST_F(DiamondsTest, AnOlderSaveLearnsWhatIsItsOwn) {
    // Of the 100 diamonds, 70 are the player's own, as a new game has given 30. When they may be a
    // copy or belong to another account, none come along, and another account's row also stays on
    // the server.
    const struct {
        const char* why;
        Json row;
        int expected; // of 100
        bool isRemoved;
    } cases[] = {{"without an account", Json::object(), 70, true},
                 {"perhaps the copy of an account's", {{"fbReward", true}}, 0, true},
                 {"an account's", {{"fbId", "9"}}, 0, false}};
    int accounts = 30;
    for (const auto& [why, row, expected, isRemoved] : cases) {
        const std::string account = std::to_string(++accounts), other = addPlayer(account, 216);
        take(why);
        const std::string before = app().data().playerId;
        backend.change("Player", before, {{"newDiamonds", 100}});
        backend.change("Player", before, row);
        // The game has to be over before its save is edited, or it could write over the changes.
        kill();
        Json save = Json::parse(std::ifstream(launch.data / "fv.json"));
        // Makes the save look like one from before the own diamonds were counted. As it has been
        // connected before, the login brings no reward, and the sum below has none.
        save.erase("ownDiamondCount");
        save["wasFBConnected"] = true;
        std::ofstream(launch.data / "fv.json") << save;
        backend.trouble("GET classes/Player", "hang up", 1); // it isn't known before the login
        go();
        logIn(account);
        settle();
        EXPECT_EQ(diamonds(), 216 + expected) << why;
        EXPECT_EQ(rowOf(before).is_null(), isRemoved) << why;
    }
}

TEST_F(DiamondsTest, ALoginThatEndsWithTheGameIsSettledByTheNextOne) {
    const std::string other = addPlayer("1", 500);
    grant(10);
    play("run 0.2");
    // The login goes through on the phone, but the server can't settle it before the game ends.
    // The next start has to finish it, once, and leave a single player.
    backend.trouble("POST functions", "hang up", 1000);
    logIn("1");
    kill();
    backend.endTroubles();
    go();
    EXPECT_EQ(app().data().playerId, other);
    EXPECT_EQ(diamonds(), 500 + 10 + REWARD);
    EXPECT_EQ(backend.rows("Player").size(), 1);

    // An older version has left two.
    const std::string second = backend.add("Player", {{"fbId", "1"}, {"fbActive", true}, {"newDiamonds", 48}});
    stop();
    // Only this phone is led to the second player; the device that addPlayer() made keeps the
    // first. The save below has to name the same player as the row.
    for (const auto& device : backend.rows("Device"))
        if (device["uniqueId"] != "other")
            backend.change("Device", device["objectId"], {{"playerId", pointer(second)}});
    Json save = Json::parse(std::ifstream(launch.data / "fv.json"));
    save["playerId"] = second;
    std::ofstream(launch.data / "fv.json") << save;
    go();
    // The game goes on with the player it was led to and doesn't add the two purses together.
    EXPECT_EQ(app().data().playerId, second);
    EXPECT_EQ(diamonds(), 48);
    EXPECT_EQ(rowOf(other)["newDiamonds"], 500 + 10 + REWARD);
}

TEST_F(DiamondsTest, ALogoutThatEndsWithTheGameIsSettledByTheNextOne) {
    const std::string account = addPlayer("1", 500);
    logIn("1");
    const int before = diamonds();
    backend.trouble("POST functions", "hang up", 1000);
    logOut();
    kill();
    backend.endTroubles();
    go();
    EXPECT_NE(app().data().playerId, account);
    // The start has settled the logout, so this is paid by the phone's new player, and the account
    // keeps its number.
    spend(100);
    EXPECT_EQ(diamonds(), before - 100);
    EXPECT_EQ(rowOf(account)["newDiamonds"], before);
}

TEST_F(DiamondsTest, APlayerWhoIsGoneKeepsNobodyFromSpending) {
    logIn("1");
    grant(100);
    play("run 0.2");
    const std::string before = app().data().playerId;
    backend.trouble("POST functions", "hang up", 1);
    logOut();
    // The logout couldn't be settled at once, and now the player it was leaving no longer exists.
    // Spending has to work all the same, for a new player with a row of its own.
    backend.remove("Player", before);
    const int all = diamonds();
    spend(40);
    EXPECT_EQ(diamonds(), all - 40);
    EXPECT_NE(app().data().playerId, before);
    EXPECT_EQ(own()["newDiamonds"], diamonds());
}

TEST_F(DiamondsTest, TwoAccountsTakeTurnsOnOnePhone) {
    // What each account should have. Every turn adds 100 + turn and spends 10, so an account gains
    // 90 + turn. The first one begins with 30 + 18 = 48 and has 138 after turn 0, 230 after turn 2
    // and 324 after turn 4.
    std::map<std::string, int> purses;
    for (const bool isBKnown : {false, true}) {
        const std::string a = isBKnown ? "41" : "51", b = isBKnown ? "42" : "52";
        if (isBKnown) purses[b] = 70, addPlayer(b, 70, false); // no phone leads there any more
        take("phone of " + a);
        for (int turn = 0; turn < 6; ++turn) {
            const std::string& account = turn % 2 ? b : a;
            logIn(account);
            settle();
            // The reward comes once for a saved game, so only the account that logs in first gets
            // it.
            if (turn == 0)
                purses[account] = 30 + REWARD;
            else if (!purses.contains(account))
                purses[account] = 30; // as for each new player
            EXPECT_EQ(diamonds(), purses[account]) << account << " in turn " << turn;
            grant(100 + turn);
            play("run 0.2");
            spend(10);
            purses[account] += 90 + turn;
            if (turn > 1) backend.trouble("POST functions", "hang up", 2); // the next login comes before it is settled
            logOut();
        }
        // The server must end with one row for each account, holding the same number as the purse:
        // no login may have made a second player.
        for (const std::string& account : {a, b}) {
            int players = 0;
            for (const auto& row : backend.rows("Player"))
                if (row["fbId"] == account) {
                    ++players;
                    EXPECT_EQ(row["newDiamonds"], purses[account]);
                }
            EXPECT_EQ(players, 1) << account;
        }
    }
}

TEST_F(DiamondsTest, ABalanceWhoseAnswerIsLostCountsOnce) {
    changePlayer({{"newDiamonds", 1000}});
    sync();
    // The server takes the new balance, but the game doesn't hear of it and sends it again. The
    // 240 must count once, however often that happens.
    backend.trouble("PUT classes/Player", "lose", 3);
    grant(240);
    for (int i = 0; i < 3; ++i) {
        play("run 40"); // the game's time isn't the server's
        play("background 400");
        play("run 0.2");
        EXPECT_EQ(diamonds(), 1240);
    }
    play("hold PUT classes/Player"); // it arrives, but the game has ended before the answer
    grant(60);
    play("run 0.2");
    kill();
    go();
    EXPECT_EQ(diamonds(), 1300);

    // It never arrives, and another phone buys the same later.
    backend.trouble("PUT classes/Player", "hang up");
    grant(50);
    play("run 0.2");
    // A year has passed on the server, and its balance is 1350, just what the unsent one would
    // have made it. The game must not take that for its own and still has to add its 50: 1400. LL
    // keeps the product from overflowing a smaller type.
    backend.setTime(TimeUtils::now() + TimeUtils::DAY * 365LL);
    changePlayer({{"newDiamonds", 1350}});
    settle();
    EXPECT_EQ(diamonds(), 1400);
}

TEST_F(DiamondsTest, ALostAnswerDoublesNothingWithoutTheServersClock) {
    stop();
    // The game starts without learning the server's time, and then the answer to its first balance
    // is lost. The next change has to build on that balance without adding the 18 twice.
    backend.trouble("functions/timestamp", "hang up", 100);
    go();
    const int all = diamonds() + 18;
    backend.trouble("PUT classes/Player", "lose", 1);
    grant(18);
    play("run 0.2");
    spend(10);
    EXPECT_EQ(diamonds(), all - 10);
    settle();
    EXPECT_EQ(own()["newDiamonds"], all - 10);
}

// One phone waits for the server's answer while the other buys and the first gets something more.
TEST_F(DiamondsTest, TwoPhonesMayPlayAtTheSameMoment) {
    logIn("1");
    const int before = diamonds();
    play("hold PUT classes/Player"); // it arrives, and the answer is late
    grant(50);
    play("run 0.2");
    // The rest only makes sense if the balance has reached the server, so the test stops here
    // otherwise.
    ASSERT_EQ(own()["newDiamonds"], before + 50);
    changePlayer({{"newDiamonds", before + 50 + 240}});
    grant(3);
    play("deliver");
    play("run 0.2");
    // The late answer tells of 50, but by then the server has 240 more and the phone 3 more. None
    // may be lost: 50 + 240 + 3 = 293 are added in all.
    EXPECT_EQ(diamonds(), before + 50 + 240 + 3);
    EXPECT_EQ(own()["newDiamonds"], diamonds());
}

// Two phones and one account, in any order. The ledger holds a purse for each player; what a new game begins with, or a
// logout has copied, is spent first and stays behind at a login.
struct OrdersTest : DiamondsTest {
    // In `given` stands what a new game began with or a logout copied, in `got` what was bought or
    // earned. Only the second moves to an account. Paying 50 from 30 given and 115 got leaves 0
    // and 95.
    struct Purse {
        int given, got;
        int all() const { return given + got; }
        void pay(int price) {
            const int first = std::min(price, given);
            given -= first;
            got -= price - first;
        }
    };

    // Brings the ledger up to date with the game's present player and returns that purse, so it
    // has to be called before an amount is entered. The first player of a phone starts with 30. If
    // the new player belongs to the account, it was a login: `got` is added there and `given`
    // stays behind. Otherwise it was a logout: the whole sum is copied as given, so 5 given and 60
    // got become 65 given.
    Purse& purse() { // of the player with whom the game goes on by now
        const std::string& now = app().data().playerId;
        const std::string before = std::exchange(player, now);
        if (before.empty())
            ledger[now] = {30, 0};
        else if (now != before && rowOf(now)["fbId"] == user)
            ledger[now].got += ledger[before].got;
        else if (now != before)
            ledger[now] = {ledger[before].all(), 0};
        return ledger[now];
    }

    // purse() compares only two players and would miss one in between, so it is called at each
    // switch. The listener belongs to the running game and has to be added again after each start.
    void watch() { // it may go on with two others in a row
        app().get<CloudManager>().switchPlayerEvent.addListener(game.get(), [this] {
            if (isOn) purse();
        });
    }

    void buy() {
        if (!app().data().leftAccount.empty()) return; // just now it's a matter of moments whose they are
        const int count = random.below(50) + 1;
        purse().got += count;
        grant(count);
    }
    void spendSome() {
        const int price = random.below(40) + 1;
        // The answer may come later or be a refusal, so the ledger pays only when told that the
        // price was paid, and from the purse in use by then.
        app().bonusesBank().spend({.diamonds = price}, game.get(), [this, price](BonusesBank::Answer answer) {
            if (answer == BonusesBank::Answer::paid && isOn) purse().pay(price);
        });
    }
    void connect() {
        if (app().data().isFacebookConnected) return;
        // The reward is entered before the login, while the save still tells whether there has
        // been one. It counts as got and so moves to the account.
        if (!app().data().wasFBConnected) purse().got += REWARD;
        app().get<FbManager>().connectFacebook();
        game->step();
        EXPECT_TRUE(app().data().isFacebookConnected);
    }
    void disconnect() { app().get<FbManager>().saveAndLogOut(); }
    void switchOff() {
        // While the game is being ended, listeners and late answers must leave the ledger alone.
        // The purse() after the start catches a switch that happened before watch() was listening
        // again.
        isOn = false;
        kill();
        isOn = true;
        go();
        purse();
        watch();
    }
    void silence() {
        static constexpr const char* TROUBLES[][2] = {{"", "hang up"},
                                                      {"POST functions", "hang up"},
                                                      {"POST classes/Player", "hang up"},
                                                      {"GET classes/Player", "garble"},
                                                      {"PUT classes/Player", "refuse"},
                                                      {"PUT classes/Player", "lose"}};
        const auto& [what, kind] = TROUBLES[random.below(int(std::size(TROUBLES)))];
        // The trouble meets between one and six requests.
        backend.trouble(what, kind, random.below(6) + 1);
    }
    void delay() {
        static constexpr const char* REQUESTS[] = {"GET classes/Player", "PUT classes/Player", "functions"};
        play(std::string("hold ") + REQUESTS[random.below(int(std::size(REQUESTS)))]);
    }
    void deliver() { play("deliver"); }
    void balance(int order) {
        // Held answers have to arrive and troubles have to end before the game, the server and the
        // ledger can be expected to agree.
        deliver();
        settle();
        const int all = purse().all();
        EXPECT_EQ(diamonds(), all) << "order " << order << ", " << phone;
        EXPECT_EQ(own()["newDiamonds"], all) << "order " << order << ", " << phone;
    }
    // Moves play to another phone. The old one is balanced first, and its player is noted in
    // `hands`. A phone that comes back finds its player there, so purse() sees no switch; a new
    // phone finds an empty name and starts a purse of 30. The order's number in the phone's name
    // keeps the orders apart.
    void change(int order, const std::string& next) {
        if (!phone.empty()) balance(order);
        hands[phone] = std::exchange(player, "");
        phone = next;
        player = hands[phone];
        take(std::to_string(order) + next);
        purse();
        watch();
    }

    using Step = void (OrdersTest::*)();
    // Buying and spending stand here twice, so each comes up in two of ten draws and every other
    // step in one.
    static constexpr Step STEPS[] = {&OrdersTest::buy,      &OrdersTest::spendSome, &OrdersTest::connect,
                                     &OrdersTest::buy,      &OrdersTest::spendSome, &OrdersTest::disconnect,
                                     &OrdersTest::silence,  &OrdersTest::delay,     &OrdersTest::deliver,
                                     &OrdersTest::switchOff};
    Random random{1};
    std::map<std::string, Purse> ledger;      // by the player's id
    std::map<std::string, std::string> hands; // who plays on a phone
    std::string phone, player;
    bool isOn = true;
};

TEST_F(OrdersTest, WhatWasGotAndNotSpentIsThereInTheEnd) {
    for (int order = 0; order < 30; ++order) {
        // The order's number is the seed, so an order that fails can be played again just the
        // same.
        random = Random{std::uint64_t(order)};
        user = std::to_string(100 + order);
        // The ledger needn't be cleared, as it goes by the players' ids, and each order has an
        // account and phones of its own.
        hands.clear();
        phone.clear();
        for (const char* next : {"one", "two", "one"}) {
            change(order, next);
            for (int i = 0; i < 8; ++i) {
                (this->*STEPS[random.below(int(std::size(STEPS)))])();
                // Between one and eight steps of the game pass, so the next action often comes
                // while requests are still under way.
                for (int steps = random.below(8); steps >= 0; --steps) game->step();
            }
        }
        // change() balances only the phone that is being left, so the last one is balanced here.
        balance(order);
    }
}
