// A player who wants to begin anew, or to leave for good.

#include "cloud/CloudTest.hpp"

#include "screens/Ways.hpp"
#include "services/RIZizuzuRever.hpp"

namespace {

constexpr const char* REQUESTED = "2026-04-01T23:50:00";

} // namespace

// What the player does, told by the words on the buttons.
struct AccountTest : CloudTest {
    void startAt(const std::string& date) {
        stop();
        backend.setTime(dateOf(date));
        game = make<Driver>(launch, dateOf(date));
        play("until screen MainMenu");
        play("run 2");
    }
    void useNoServer() {
        launch.backend.clear();
        startAt(REQUESTED);
    }
    void openSettings() {
        Ways::toMap();
        play("until screen LevelPack");
        play("until rest");
        play("tapon settings");
        play("run 1");
    }
    void press(const std::string& button) {
        play("tapon " + button);
        if (!game->isOver()) play("run 1.5");
    }
    void askForDeletion() {
        startAt(REQUESTED);
        openSettings();
        press("contact_support_problem5_mail");
        press("play_on_for");
        press("account_deletion_btn_delete");
    }
    std::string dialog() { // the newest
        const Json open = play("state")["dialogs"];
        return open.empty() ? "" : open.back().get<std::string>();
    }
    std::string row() { // what the server knows: asked, cancelled, deleted
        const auto rows = backend.rows("AccountDeletion");
        if (rows.empty()) return "none";
        std::string flags;
        for (const char* flag : {"askedDeletion", "canceledDeletion", "deletedAccount"})
            flags += rows.back()[flag].get<bool>() ? "+" : "-";
        return flags;
    }
    bool isPlaying() { return screen() == "MainMenu" && dialog().empty(); }
};

TEST_F(AccountTest, ARequestIsKeptCancelledAndCarriedOut) {
    win(5, 900, 3);
    for (const bool hasServer : {true, false}) {
        if (!hasServer) useNoServer();
        const auto expectRow = [&](const char* flags) {
            if (hasServer) {
                EXPECT_EQ(row(), flags);
            }
        };
        askForDeletion();
        EXPECT_EQ(dialog(), "AccountDeletionConfirmDialog");
        expectRow("+--");
        press("ok");
        EXPECT_TRUE(game->isOver());

        startAt("2026-04-15T12:00:00");
        press("account_deletion_btn_delete"); // it stays so
        EXPECT_TRUE(game->isOver());
        startAt("2026-04-15T23:50:00");
        press("btn_cancel");
        EXPECT_TRUE(isPlaying());
        expectRow("++-");
        startAt("2026-05-01T12:00:00");
        EXPECT_TRUE(isPlaying());

        app().data().maxDoneLevel = 5;
        app().data().deviceToken = "token";
        askForDeletion();
        press("ok");
        startAt("2026-04-16T00:10:00"); // another calendar day
        EXPECT_EQ(dialog(), "AlertDialog");
        expectRow("+-+");
        for (const char* rows : {"Player", "Device", "LevelData"})
            EXPECT_TRUE(!hasServer || backend.rows(rows).empty()) << rows;
        EXPECT_EQ(saved()["maxDoneLevel"], 0);
        EXPECT_EQ(saved()["deviceToken"], "");
        EXPECT_EQ(saved()["installDateTime"], "");
        play("background 600");
        EXPECT_EQ(dialog(), "AlertDialog") << "nothing else is asked any more";
        press("OK");
        EXPECT_TRUE(game->isOver());

        startAt("2026-04-16T12:00:00"); // as a new player
        EXPECT_EQ(play("alerts")["alerts"].size(), 1);
        play("answer 0");
        EXPECT_TRUE(isPlaying());
    }
}

TEST_F(AccountTest, NobodyWhoWantsToLeaveIsReminded) {
    const auto remindersAfter = [this](const std::string& lastWord) {
        play("service notifications {}");
        press(lastWord);
        play("quit");
        const Json calls = play("calls")["calls"];
        return std::ranges::count_if(calls, [](auto& call) { return call["call"] == "schedule"; });
    };
    askForDeletion();
    EXPECT_EQ(remindersAfter("ok"), 0);
    startAt("2026-04-20T12:00:00");
    EXPECT_EQ(remindersAfter("OK"), 0) << "forgotten";
}

TEST_F(AccountTest, NothingCountsUntilTheServerHasHeardIt) {
    backend.trouble("POST classes/AccountDeletion", "fail");
    askForDeletion();
    EXPECT_EQ(dialog(), "OKInfoDialog");
    press("ok");
    EXPECT_FALSE(game->isOver());
    startAt("2026-04-20T12:00:00");
    EXPECT_TRUE(isPlaying());

    askForDeletion();
    press("ok");
    startAt("2026-04-02T12:00:00");
    backend.trouble("PUT classes/AccountDeletion", "fail");
    backend.trouble("POST classes/AccountDeletion", "fail");
    press("btn_cancel");
    press("ok");
    EXPECT_TRUE(game->isOver());

    const std::string device = "classes/Device/" + backend.rows("Device")[0]["objectId"].get<std::string>();
    for (const char* request : {"POST functions/removeClassEntries", "POST functions/removePlayer"}) {
        backend.trouble(request, "fail");
        startAt("2026-04-20T12:00:00");
        EXPECT_EQ(dialog(), "OKInfoDialog") << request;
        EXPECT_EQ(row(), "+--") << request;
        EXPECT_EQ(backend.rows("Player").size(), 1);
        press("ok");
        EXPECT_TRUE(game->isOver());
    }
    startAt("2026-04-20T12:00:00");
    wantedRefusals = {device + ": Object not found."}; // it was removed at the second try
    EXPECT_EQ(dialog(), "AlertDialog");
    EXPECT_EQ(row(), "+-+");
}

TEST_F(AccountTest, TheWholeAccountGoesThoughItsLoginHasExpired) {
    askForDeletion();
    app().data().isFacebookConnected = true;
    app().data().facebookUserId = "1";
    app().data().write();
    changePlayer({{"fbId", "1"}, {"fbActive", true}});
    backend.add("Device", {{"uniqueId", "older phone"}, {"playerId", backend.rows("Device")[0]["playerId"]}});
    press("ok");
    startAt("2026-04-20T12:00:00");
    EXPECT_EQ(dialog(), "AlertDialog");
    EXPECT_TRUE(backend.rows("Player").empty());
}

TEST_F(AccountTest, AnExpiredLoginIsNoticedByWhoeverStays) {
    askForDeletion();
    app().data().isFacebookConnected = true;
    app().data().facebookUserId = "1";
    app().data().write();
    press("ok");
    startAt("2026-04-02T12:00:00");
    press("btn_cancel");
    EXPECT_FALSE(app().data().isFacebookConnected);
}

TEST_F(AccountTest, ALateAnswerBringsNothingBack) {
    win(5, 900, 3);
    play("run 0.2");
    askForDeletion();
    press("ok");
    stop();
    backend.setTime(dateOf("2026-04-20T12:00:00"));
    game = make<Driver>(launch, dateOf("2026-04-20T12:00:00"));
    play("hold GET classes/Player"); // the sync of each start
    play("until screen MainMenu");
    play("run 2");
    EXPECT_EQ(dialog(), "AlertDialog");
    play("deliver");
    play("run 0.2");
    EXPECT_EQ(saved()["maxDoneLevel"], 0);
    EXPECT_TRUE(backend.rows("Player").empty());
}

TEST_F(AccountTest, ACancelledRequestWithoutARowGetsOne) {
    askForDeletion();
    press("ok");
    const std::string gone = backend.rows("AccountDeletion")[0]["objectId"];
    backend.remove("AccountDeletion", gone);
    wantedRefusals = {"classes/AccountDeletion/" + gone + ": Object not found."};
    startAt("2026-04-02T12:00:00");
    press("btn_cancel");
    EXPECT_TRUE(isPlaying());
    EXPECT_EQ(row(), "++-");
}

TEST_F(AccountTest, AClockSetForwardDeletesNothing) {
    askForDeletion();
    press("ok");
    stop();
    backend.setTime(dateOf("2026-04-03T12:00:00"));
    backend.trouble("POST functions/timestamp", "fail"); // it comes late
    game = make<Driver>(launch, dateOf("2026-06-01T12:00:00"));
    play("until screen MainMenu");
    play("run 8");
    EXPECT_EQ(dialog(), "AccountDeletionInfoDialog");
    EXPECT_EQ(row(), "+--");
}

// Nothing keeps him in the menu: a notice that is touched from outside may lead on, too.
TEST_F(AccountTest, NothingIsDecidedWhileThePlayerGoesOn) {
    askForDeletion();
    press("ok");
    stop();
    backend.setTime(dateOf("2026-04-20T12:00:00"));
    game = make<Driver>(launch, dateOf("2026-04-20T12:00:00"));
    play("hold POST functions/timestamp");
    play("until screen MainMenu");
    play("run 2");
    EXPECT_TRUE(play("state")["blocked"]);
    play("service attribution {}");
    play(R"(service store {"held": ["fv_pack1"]})");
    play("run 0.5");
    EXPECT_TRUE(play("state")["blocked"]) << "the purchase has ended only its own block";
    Ways::toMap();
    while (!screen().empty()) game->step();
    play("deliver");
    play("run 2");
    EXPECT_EQ(dialog(), "");
    EXPECT_EQ(row(), "+--");
}

TEST_F(AccountTest, ARequestMayArriveBetweenTwoScreens) {
    startAt(REQUESTED);
    openSettings();
    play("hold POST classes/AccountDeletion");
    for (const char* button : {"contact_support_problem5_mail", "play_on_for", "account_deletion_btn_delete"})
        press(button);
    Ways::toMenu();
    while (!screen().empty()) game->step();
    play("deliver");
    play("until screen MainMenu");
    EXPECT_EQ(row(), "+--");
    EXPECT_TRUE(saved()["accountDeletionLocalData"]["requestTimestamp"].is_number());
}

TEST_F(AccountTest, ProgressIsClearedHereAndOnTheServer) {
    for (const bool isOffline : {false, true}) {
        for (const int level : {1, 2, 5}) win(level, 900, 3);
        app().data().diamondCount = 12;
        app().data().mittenCount = 0;
        app().data().bomb1Count = 9;
        app().data().smartDailyBonusIndex = 4;
        sync();
        EXPECT_EQ(backend.rows("LevelData").size(), 3);
        const int before = player()["newDiamonds"];
        if (isOffline) backend.trouble("", "hang up", 1000);
        openSettings();
        press("clear_progress");
        press("no");
        EXPECT_EQ(app().data().maxDoneLevel, 5);
        press("clear_progress");
        press("yes");
        play("until screen MainMenu");
        EXPECT_EQ(app().data().maxDoneLevel, 0);
        EXPECT_EQ(app().data().getTotalStarCount(), 0);
        EXPECT_EQ(app().data().smartDailyBonusIndex, 0);
        EXPECT_EQ(app().data().diamondCount, std::max(before, 30));
        EXPECT_EQ(boosters(), (std::vector{9, 2, 2, 2}));
        if (isOffline) {
            EXPECT_EQ(player()["maxDoneLevel"], 5);
            backend.endTroubles();
            startAndAccept();
            play("run 0.1");
        }
        EXPECT_EQ(app().data().maxDoneLevel, 0);
        EXPECT_EQ(player()["maxDoneLevel"], 0);
        EXPECT_EQ(player()["newDiamonds"], 30);
        EXPECT_TRUE(backend.rows("LevelData").empty());
        EXPECT_FALSE(app().data().isProgressClearedOffline());
    }
    EXPECT_EQ(player()["resetProgress"], 2);
    EXPECT_TRUE(backend.rows("GameEconomy").empty()) << "what is topped up is no gift";
}

TEST_F(AccountTest, ProgressIsClearedAgainWhileTheFirstTimeIsUnderWay) {
    win(5, 900, 3);
    play("run 0.2");
    backend.trouble("GET classes/LevelData", "fail", 1000);
    for (const int done : {0, 2}) {
        if (done) win(done, 900, 3);
        openSettings();
        EXPECT_EQ(player()["maxDoneLevel"], done ? done : 5);
        press("clear_progress");
        press("yes");
        play("until screen MainMenu");
    }
    backend.endTroubles();
    for (int i = 0; i < 3; ++i) sync();
    EXPECT_EQ(app().data().maxDoneLevel, 0);
    EXPECT_EQ(player()["maxDoneLevel"], 0);
}
