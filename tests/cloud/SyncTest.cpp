// One player, several installs, and the makers' server between them.

#include "CloudTest.hpp"

#include "base/Random.hpp"
#include "screens/Ways.hpp"

#include <set>

// Drives whole game installs against a scripted backend and compares what the save and the
// server's rows hold afterwards. A test changes the server with changePlayer, addLevel or the
// backend itself, arranges trouble or held replies before the request goes out, then lets sync or
// play move time on. Assertions read both sides, since a merge that is right in the save can still
// leave wrong rows behind. TurnsTest goes further and keeps its own ledger of diamonds, gifts and
// best scores, fed by seeded random turns, which both installs have to match in the end.
struct SyncTest : CloudTest {};

TEST_F(SyncTest, ANewPlayerIsMadeOnceAndFoundAgain) {
    const Json made = player();
    // Two of them go out at once.
    EXPECT_TRUE(asked.starts_with("POST functions/isDeviceIFAinDB\nPOST classes/Player\n")) << asked;
    // Compares everything from the first PUT to the end of the log, so one request too many fails
    // here as surely as a missing one.
    EXPECT_EQ(asked.substr(asked.find("PUT")),
              "PUT classes/Player/" + made["objectId"].get<std::string>() + "\nGET classes/LevelData\n");
    EXPECT_EQ(made["newDiamonds"], 30);
    EXPECT_EQ(made["sessionsCount"], 1);
    EXPECT_EQ(made["android"], true);
    // Levels count from 1 in win but from 0 in the save, so level 3 is read back from index 2
    // below.
    win(3, 700, 2);
    play("run 0.1");
    // This install begins with no progress of its own. The look-up by device has to lead it to the
    // first one's player, hence one Player row, one Device row and a second session.
    install("second");
    start();
    play("run 0.1");
    EXPECT_EQ(app().data().playerId, made["objectId"]);
    EXPECT_EQ(app().data().maxDoneLevel, 3);
    EXPECT_EQ(app().data().scores[2], 700);
    EXPECT_EQ(app().data().stars[2], 2);
    EXPECT_EQ(backend.rows("Player").size(), 1);
    EXPECT_EQ(backend.rows("Device").size(), 1);
    EXPECT_EQ(player()["sessionsCount"], 2);
}

TEST_F(SyncTest, BalancesAreMerged) {
    struct Case {
        const char* why;
        Json there;
        int diamonds, extra; // here
        bool isNewDiamonds;
        int expected;
    };
    // Worked through: a newDiamonds of 40 replaces the local 100, and 5 granted here make it 45.
    // Where newDiamonds is null the larger of the two balances counts, max(100, 40) = 100, and the
    // grant is not added on top. A balance of -7 is raised to 0 before the grant, which gives 1.
    const Case cases[] = {
        {"the server's balance wins", {{"newDiamonds", 40}}, 100, 0, true, 40},
        {"with what was granted here since", {{"newDiamonds", 40}}, 100, 5, true, 45},
        {"of an older balance the larger side", {{"newDiamonds", nullptr}, {"diamonds", 40}}, 100, 5, false, 100},
        {"also where the save says otherwise", {{"newDiamonds", nullptr}, {"diamonds", 500}}, 30, 0, true, 500},
        {"nobody owes diamonds", {{"newDiamonds", -7}}, 100, 1, true, 1},
    };
    AppData& data = app().data();
    for (const Case& one : cases) {
        changePlayer(one.there);
        data.diamondCount = one.diamonds;
        data.extraDiamondCount = one.extra;
        // The save's own flag does not decide which rule applies: the fourth case sets it to true,
        // yet the null on the server still leads to max(30, 500).
        data.isNewDiamonds = one.isNewDiamonds;
        sync();
        EXPECT_EQ(data.diamondCount, one.expected) << one.why;
        EXPECT_EQ(player()["newDiamonds"], one.expected) << one.why;
        // What was granted has gone into the balance by now. If it stayed here, the next sync
        // would add it once more.
        EXPECT_EQ(data.extraDiamondCount, 0) << one.why;
    }
}

TEST_F(SyncTest, LevelsAreMergedWithinTheMap) {
    int news = 0;
    auto& cloud = app().get<CloudManager>();
    // Both events raise the same counter. The first sync must leave it at 0, and the second, which
    // brings a better score and a higher level, must add just two.
    cloud.maxDoneLevelUpdatedEvent.addListener(game.get(), [&] { ++news; });
    cloud.starsUpdatedEvent.addListener(game.get(), [&] { ++news; });
    win(1, 4000, 3);
    win(2, 100, 1);
    play("run 0.1");
    // Rows count levels from 0, so this is the sixth level while only two are done. Its score is
    // not taken over, and its row is gone after the sync, which leaves the two that were won.
    addLevel(5, 600); // not done yet
    sync();
    AppData& data = app().data();
    EXPECT_EQ(news, 0) << "nothing is new here";
    EXPECT_EQ(data.scores[5], 0);
    EXPECT_EQ(backend.rows("LevelData").size(), 2);

    for (const auto& row : backend.rows("LevelData"))
        if (row["num"] == 0) backend.change("LevelData", row["objectId"], {{"score", 5000}, {"stars", 2}});
    // The map's indexes run from 0 to 4799. Index 1 doubles a row that is there already, 4800 lies
    // just past the end, and -1 and 10054 are no levels of this map at all.
    for (const int num : {-1, 1, 2, 4799, 4800, 10054}) addLevel(num, 600);
    changePlayer({{"maxDoneLevel", 123456}});
    sync();
    EXPECT_EQ(news, 2);
    EXPECT_EQ(data.maxDoneLevel, 4800);
    EXPECT_EQ(data.scores.size(), 4800);
    // Score and stars are merged separately, each to its better value: the first level takes 5000
    // from the server but keeps the 3 stars won here against the server's 2. The second level
    // rises from 100 to 600.
    EXPECT_EQ((std::vector{data.scores[0], data.scores[1], data.scores[2], data.scores[4799]}),
              (std::vector{5000, 600, 600, 600}));
    EXPECT_EQ(data.stars[0], 3);
    std::multiset<int> kept;
    for (const auto& row : backend.rows("LevelData")) kept.insert(row["num"].get<int>());
    // The doubled row for index 1 has become one and 4800 is gone, while -1 and 10054 stay
    // although the game makes no use of them.
    EXPECT_EQ(kept, (std::multiset{-1, 0, 1, 2, 4799, 10054})) << "one row for a level, and what belongs to others";
}

TEST_F(SyncTest, AFullMapGoesOutInBatchesOneAfterTheOther) {
    AppData& data = app().data();
    data.maxDoneLevel = 220;
    std::fill_n(data.scores.begin(), 220, 100);
    // Troubles are used up in the order they are set: two batches are answered late and the third
    // one fails. Were the batches sent side by side, more than three would have gone out by the
    // time the failure shows.
    backend.trouble("POST batch", "late 0.1", 2);
    backend.trouble("POST batch", "lose");
    sync();
    play("run 0.2");
    EXPECT_EQ(backend.requests("POST batch").size(), 3) << "after a failure the rest waits";
    sync();
    play("run 0.2");
    EXPECT_EQ(backend.requests("POST batch").size(), 5);
    // One row for each level, so going on after the failure has neither skipped a level nor
    // written one twice.
    EXPECT_EQ(backend.rows("LevelData").size(), 220);
}

TEST_F(SyncTest, AFailedLookUpMakesNoSecondPlayer) {
    // Each trouble spoils one look-up in its own way. None of these answers may be taken for an
    // unknown device, because that would make a second Player row.
    backend.trouble("functions/isDeviceIFAinDB", "fail");
    backend.trouble("functions/isDeviceIFAinDB", "refuse");
    backend.trouble("functions/isDeviceIFAinDB", "garble");
    install("second");
    start();
    for (int i = 0; i < 3; ++i) sync();
    EXPECT_TRUE(app().get<CloudManager>().isCloudCreated());
    EXPECT_EQ(backend.rows("Player").size(), 1);
}

TEST_F(SyncTest, AVanishedPlayerIsReplacedOnce) {
    win(2, 900, 3);
    play("run 0.1");
    const std::string old = player()["objectId"];
    backend.trouble("GET classes/Player", "fail", 2); // says nothing
    for (int i = 0; i < 2; ++i) sync();
    EXPECT_EQ(app().data().playerId, old);

    // Now the server can answer that there is no such player, unlike the failures above, which
    // left the id as it was. Only this answer may lead to a new player.
    backend.remove("Player", old);
    backend.trouble("functions/removeDevice", "fail");
    // Several rounds, as the failed removeDevice has to be made up for. The further ones show that
    // the replacement is not replaced again.
    for (int i = 0; i < 4; ++i) sync();
    EXPECT_NE(app().data().playerId, old);
    EXPECT_EQ(player()["objectId"], app().data().playerId);
    EXPECT_EQ(player()["maxDoneLevel"], 2);
    EXPECT_EQ(backend.rows("Player").size(), 1);
    // ASSERT leaves the test here if there is no row, so that the index below cannot reach into an
    // empty list. The device and the level must both point to the new player.
    ASSERT_EQ(backend.rows("Device").size(), 1);
    EXPECT_EQ(backend.rows("Device")[0]["playerId"]["objectId"], app().data().playerId);
    ASSERT_EQ(backend.rows("LevelData").size(), 1);
    EXPECT_EQ(backend.rows("LevelData")[0]["playerId"]["objectId"], app().data().playerId);
}

TEST_F(SyncTest, GiftsArriveOnceAndAreShownOutsideOfLevels) {
    play("level 1");
    changePlayer({{"extraB1", 2}, {"extraB2", -1}, {"extraB3", -9}, {"extraB4", 1}});
    // While these updates are refused, the extras still stand on the server and come back with the
    // next sync. Adding them each time would give more than was sent.
    backend.trouble("PUT classes/Player", "refuse", 2);
    for (int i = 0; i < 4; ++i) sync();
    // Each booster starts at 2: 2 + 2 = 4, 2 - 1 = 1, 2 - 9 is held at 0, and 2 + 1 = 3.
    EXPECT_EQ(boosters(), (std::vector{4, 1, 0, 3}));
    EXPECT_EQ(player()["extraB3"], 0);
    EXPECT_TRUE(play("state")["dialogs"].empty());
    Ways::toMenu();
    play("until dialog BatchDialog");
    EXPECT_EQ(play("state")["dialogs"], Json({"BatchDialog"}));
    play("tapon ok");
    play("run 1");
    EXPECT_EQ(play("state")["dialogs"], Json({"BatchDialog"})) << "one after the other";
    play("tapon ok");
    play("run 1");
    EXPECT_TRUE(play("state")["dialogs"].empty());
    changePlayer({{"extraB1", 3}});
    sync();
    EXPECT_EQ(boosters()[0], 7);
}

TEST_F(SyncTest, ClearedProgressStaysCleared) {
    win(1, 100, 1);
    win(9, 900, 3);
    play("run 0.1");
    play("connection off");
    AppData& data = app().data();
    data.maxDoneLevel = 0;
    data.scores = data.stars = std::vector<int>(4800);
    data.setDelayedOnlineClearData(true);
    sync();
    // Won after the clearing, and with fewer points than the 100 from before it. Merging by the
    // better score would bring the old value back, so the old rows have to go first.
    win(1, 50, 1);
    play("connection on");
    backend.trouble("batch", "fail");
    for (int i = 0; i < 3; ++i) sync();
    EXPECT_EQ(data.maxDoneLevel, 1);
    EXPECT_EQ(data.scores[0], 50);
    EXPECT_FALSE(data.isProgressClearedOffline());
    EXPECT_EQ(player()["maxDoneLevel"], 1);
    EXPECT_EQ(player()["resetProgress"], 1);
    ASSERT_EQ(backend.rows("LevelData").size(), 1);
    EXPECT_EQ(backend.rows("LevelData")[0]["score"], 50);
    ASSERT_EQ(backend.rows("ResetProgress").size(), 1);
    // The row records how far the player had come before the clearing, and there is one of it in
    // spite of the failed batch.
    EXPECT_EQ(backend.rows("ResetProgress")[0]["maxDoneLevel"], 9);
}

TEST_F(SyncTest, SpendingIsRefusedWithoutAnAnswerAndNothingElse) {
    std::string answers;
    const auto buy = [&] {
        app().bonusesBank().spend({.diamonds = 10}, game.get(), [&](BonusesBank::Answer answer) {
            // Every answer other than paid is written down as refused, whatever its reason.
            answers += answer == BonusesBank::Answer::paid ? "paid " : "refused ";
        });
        play("run 0.1");
    };
    // Spending asks the server for the player first. With that request failing, nothing is paid;
    // the second try gets its answer and takes 30 down to 20.
    backend.trouble("GET classes/Player", "fail");
    buy();
    EXPECT_EQ(play("state")["dialogs"], Json({"OKInfoDialog"}));
    buy();
    EXPECT_EQ(answers, "refused paid ");
    EXPECT_EQ(player()["newDiamonds"], 20);
    play("connection off");
    win(1, 100, 1);
    grant(7);
    play("run 30");
    play("connection on");
    sync();
    // The 7 granted without a connection are added to the server's 20, so the grant survives the
    // time offline.
    EXPECT_EQ(player()["newDiamonds"], 27);
    EXPECT_EQ(player()["maxDoneLevel"], 1);
}

TEST_F(SyncTest, WhoWaitsTooLongForTheServerBuysNothing) {
    std::string answers;
    play("hold GET classes/Player");
    for (int tries = 0; tries < 2; ++tries) {
        app().bonusesBank().spend({.diamonds = 10}, game.get(), [&](BonusesBank::Answer answer) {
            answers += answer == BonusesBank::Answer::noConnection ? "refused " : "paid ";
        });
        // Longer than spending waits for its answer, so each try has been refused before the next
        // one begins.
        play("run 16");
    }
    EXPECT_FALSE(play("state")["blocked"]);
    // Both replies arrive after the refusal. They must not turn it into a payment, so the balance
    // stays at 30.
    play("deliver GET classes/Player");
    play("run 0.1");
    EXPECT_EQ(answers, "refused refused ");
    EXPECT_EQ(player()["newDiamonds"], 30);
}

TEST_F(SyncTest, SpendingNeverWaitsForScores) {
    // Keeps the sync below from finishing its part about levels, while requests for the player
    // still get through.
    play("hold classes/LevelData");
    sync();
    bool isPaid = false;
    app().bonusesBank().spend({.diamonds = 1}, game.get(), [&](auto) { isPaid = true; });
    play("run 0.1");
    EXPECT_TRUE(isPaid);
}

TEST_F(SyncTest, NothingIsToldBeforeThePolicyIsAccepted) {
    stop();
    launch.data = folder / "stranger";
    start();
    play("until screen MainMenu");
    // Drops what was asked so far, so that the loop below judges only the requests made from here
    // on.
    backend.takeRequests();
    win(1, 100, 1);
    grant(5);
    app().bonusesBank().spend({.diamonds = 10}, game.get(), [](auto) {});
    play("background 400");
    play("run 5");
    for (const auto& request : backend.requests())
        EXPECT_TRUE(request["path"] == "config" || request["path"] == "functions/timestamp") << request;
    // 30 + 5 - 10: before consent, granting and spending work on the save alone.
    EXPECT_EQ(app().data().diamondCount, 25);
    play("answer 0");
    play("run 0.1");
    // Row 0 belongs to the player the fixture began with, so the stranger's is the second.
    EXPECT_EQ(backend.rows("Player").at(1)["newDiamonds"], 25);
    EXPECT_EQ(app().data().diamondCount, 25);
}

// Two installs take turns with one player: they win, are given diamonds and spend them, replies come late, and each game ends
// at any moment between two requests.
struct TurnsTest : SyncTest {
    void takeTurn(const std::string& name, Random& random) {
        install(name);
        if (random.below(3) == 0) {
            // Sets the field to 2 instead of adding to it, so the sum in gifts holds only if each
            // gift is collected before the next is put there.
            changePlayer({{"extraB1", 2}});
            gifts += 2;
        }
        start();
        play("until screen MainMenu");
        std::vector<std::string> late;
        for (int action = 0; action < 12; ++action) {
            // One of 1, 6, 11 or 16. It is drawn for every action, though only granting and
            // spending use it.
            const int price = 5 * random.below(4) + 1;
            switch (random.below(6)) {
            case 0: {
                const int level = random.below(20) + 1, score = random.below(10) * 100 + 100;
                win(level, score, random.below(3) + 1);
                // Keeps the best score, as the merge does; a level not won before starts at 0 in
                // the map.
                scores[level] = std::max(scores[level], score);
                break;
            }
            case 1:
                grant(price);
                diamonds += price;
                break;
            case 2:
            case 3:
                // The answer may come many steps later, after this pass of the loop is over, so
                // price is captured by value. The ledger moves only when the game reports a
                // payment.
                app().bonusesBank().spend({.diamonds = price}, game.get(), [this, price](BonusesBank::Answer answer) {
                    if (answer == BonusesBank::Answer::paid) diamonds -= price;
                });
                break;
            case 4:
                late.push_back(LATE[random.below(4)]);
                play("hold " + late.back());
                break;
            default: letGo(late); break;
            }
            for (int steps = random.below(5); steps > 0; --steps) game->step();
        }
        if (random.below(2)) letGo(late); // else they come in the last moment
        // Runs one to three steps, so the turn can end with requests still on their way.
        for (int steps = random.below(3); steps >= 0; --steps) game->step();
    }
    void letGo(std::vector<std::string>& late) {
        // The exchange empties the caller's list, so a later call does not deliver the same holds
        // again.
        for (const std::string& path : std::exchange(late, {})) play("deliver " + path);
    }
    void expectSameLevels() {
        // The first round lets each install send what it still has and fetch the rest; the second
        // checks them. The last install started is "second", and the callers go on to read its
        // save.
        const char* const names[] = {"player", "second", "player", "second"};
        for (int i = 0; i < 4; ++i) {
            install(names[i]);
            start();
            play("run 1");
            if (i < 2) continue; // by then each has told and heard everything
            for (const auto& [level, score] : scores) EXPECT_EQ(app().data().scores[level - 1], score) << names[i];
            // The map is sorted, so its last key is the highest level won. At least one level must
            // have been won by then.
            EXPECT_EQ(app().data().maxDoneLevel, scores.rbegin()->first) << names[i];
        }
        EXPECT_EQ(backend.rows("Player").size(), 1);
        EXPECT_EQ(backend.rows("LevelData").size(), scores.size()) << "a row for each level";
    }

    static constexpr const char* LATE[] = {"GET classes/Player", "PUT classes/Player", "classes/LevelData", "batch"};
    int diamonds = 30, gifts = 0;
    std::map<int, int> scores;
};

TEST_F(TurnsTest, NoDiamondIsLostOrMade) {
    for (int order = 0; order < 50; ++order) {
        // The turn's number is the seed, so a failing sequence can be played again exactly.
        Random random{std::uint64_t(order)};
        takeTurn(order % 2 ? "second" : "player", random);
    }
    expectSameLevels();
    EXPECT_EQ(app().data().diamondCount, diamonds);
    EXPECT_EQ(player()["newDiamonds"], diamonds);
    const int bombs = boosters()[0];
    install("player");
    start();
    // Boosters belong to the install, not the player: each begins with 2, and a gift goes to
    // whichever fetches it first.
    EXPECT_EQ(bombs + boosters()[0], 2 + 2 + gifts) << "each gift has reached one of them";
}

TEST_F(TurnsTest, NoDiamondIsLostWhereRequestsFail) {
    const char* const KINDS[] = {"fail", "refuse", "hang up", "lose", "garble", "empty"};
    for (int order = 0; order < 20; ++order) {
        Random random{std::uint64_t(order)};
        for (int i = 0; i < 4; ++i) backend.trouble(LATE[random.below(4)], KINDS[random.below(6)]);
        takeTurn(order % 2 ? "second" : "player", random);
    }
    backend.endTroubles();
    expectSameLevels();
    // With requests failing, the balance may end above the ledger but must not fall below it.
    EXPECT_GE(app().data().diamondCount, diamonds);
}
