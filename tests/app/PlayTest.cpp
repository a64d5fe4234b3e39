// From the first start to the first level and back, as a player goes.

#include "Game.hpp"

#include "app/Application.hpp"
#include "framework/Language.hpp"
#include "menu/MainMenu.hpp"
#include "player/AppData.hpp"
#include "screens/ScreenManager.hpp"
#include "services/LocalNotificationManager.hpp"

// Adds nothing to GameTest but a suite name of its own.
struct PlayTest : GameTest {};

// Plays two sessions on one player folder: the first goes from the question to level one, the
// second checks that everything was kept and that the story is now open from the menu.
TEST_F(PlayTest, NewPlayerIsAskedFirstAndThenLedThroughTheStoryToLevelOne) {
    start();
    play("service dialogs null"); // the game has to draw its question
    play("until screen MainMenu");
    EXPECT_EQ(play("alerts")["alerts"].size(), 1);
    // Asked through answer() itself, since play() would count the refusal as a failure.
    EXPECT_FALSE(game->answer("tapon play")["ok"]) << "nothing else answers before the policy is accepted";
    play("answer 1"); // reads the terms: the question stays
    play("key back"); // offers to leave the game
    play("until dialog AndroidExitDialog");
    play("key back");
    play("background 400");
    play("run 2");
    // One dialog exactly: the offer to leave is gone, and the long absence has not put a second
    // question over the first.
    EXPECT_EQ(play("state")["dialogs"], Json{"AlertDialog"});
    play("tapon Confirm");
    play("run 1");
    EXPECT_FALSE(game->answer("tapon story")["ok"]) << "that is for those who know the game";
    play("tapon play");
    play("until screen Story");
    EXPECT_EQ(play("sounds")["music"], "MenuMelodyS");
    play("until gone btn_skip 1");
    for (int i = 0; i < 13; ++i) play("tap 384 600");
    play("until screen LevelScreen");
    play("run 2"); // one melody after the other
    EXPECT_EQ(play("sounds")["music"], "GamePlayS");
    EXPECT_EQ(app().data().levelNum, 1);
    app().screens().changeScreen(make<MainMenu>());
    play("until screen MainMenu");
    play("tapon play");
    play("until screen LevelPack"); // the story was told
    const Json before = saved();
    stop();

    start();
    play("until screen MainMenu");
    EXPECT_TRUE(play("alerts")["alerts"].empty());
    Json after = saved();
    // These two may differ from one session to the next; they are evened out so that the rest of
    // the record can be compared whole.
    for (const char* counted : {"sessionsCount", "savedSessionsCount"}) after[counted] = before[counted];
    EXPECT_EQ(after, before);
    play("tapon story");
    play("until screen Story");
    play("tapon btn_skip");
    play("until screen MainMenu");
    play("tapon play");
    play("until screen LevelPack");
}

// Here the question is an alert, outside the game's own dialogs, unlike in the test above. Until
// it is answered with 0, a tap on play leaves the player in the menu.
TEST_F(PlayTest, SystemAsksForThePolicyWhereItCan) {
    start();
    play("until screen MainMenu");
    play("background 400"); // no second question
    play("tapon play");
    play("run 1");
    EXPECT_EQ(screen(), "MainMenu");
    play("answer 1"); // reads the terms: the question comes back
    EXPECT_EQ(play("alerts")["alerts"].size(), 1);
    play("answer 0");
    play("tapon play");
    play("until screen Story");
}

// Nobody taps while the story runs, so its parts must follow each other by themselves; only the
// step from the last one to the level needs a tap.
TEST_F(PlayTest, StoryEndsByItself) {
    startAndAccept();
    play("tapon play");
    play("until screen Story");
    play("until gone btn_skip 120"); // hidden on the first launch anyway
    play("run 120");
    EXPECT_EQ(screen(), "Story") << "the last part stays";
    const Json heard = play("sounds")["effects"];
    EXPECT_NE(std::find(heard.begin(), heard.end(), "BombS"), heard.end());
    play("tap 384 600");
    play("until screen LevelScreen");
}

TEST_F(PlayTest, SpeaksTheLanguageOfTheDeviceUntilThePlayerChoosesAnother) {
    // Pairs of a device's tag and the number saved for it. The region doesn't matter, as de-AT
    // gives 1, and a language that isn't known falls back to 0.
    const std::pair<const char*, int> cases[] = {{"en-GB", 0},  {"de-AT", 1}, {"fr", 2},    {"es-MX", 3}, {"pt-BR", 4},
                                                 {"it-IT", 5},  {"nl", 6},    {"uk-UA", 7}, {"sv", 8},    {"da-DK", 9},
                                                 {"nb-NO", 10}, {"no", 0},    {"ru-RU", 0}, {"ja", 0}};
    for (const auto& [tag, number] : cases) {
        // The old game has to be over before its folder is removed; without the folder, each start
        // is a first one.
        stop();
        std::filesystem::remove_all(launch.data);
        launch.language = tag;
        start();
        play("until screen MainMenu");
        EXPECT_EQ(saved()["currLangNum"], number) << tag;
    }
    // The folder stays this time, with the 0 saved for "ja", so a German device must not turn it
    // into 1.
    launch.language = "de-DE";
    start();
    play("until screen MainMenu");
    EXPECT_EQ(saved()["currLangNum"], 0) << "only the first start asks the device";
}

// Three ways to answer the offer to leave: the key again, a tap beside the panel, and yes. Only
// the last ends the game.
TEST_F(PlayTest, BackKeyAsksBeforeItLeaves) {
    startAndAccept();
    play("run 0.5");
    play("key back");
    play("until dialog AndroidExitDialog");
    play("key back"); // no
    play("run 1");
    EXPECT_TRUE(play("state")["dialogs"].empty());
    play("key back");
    play("key back"); // too soon after the first one
    play("until dialog AndroidExitDialog");
    play("tap 384 1300"); // beside the panel: no
    play("run 1");
    EXPECT_EQ(screen(), "MainMenu");
    play("key back");
    play("until dialog AndroidExitDialog");
    play("tapon " + Language::getText("yes"));
    play("run 0.1");
    EXPECT_TRUE(game->isOver());
}

// Tries both sides of the limit: an absence of 299 leaves the count of sessions alone, one of 300
// adds one.
TEST_F(PlayTest, AbsenceSilencesTheGameAndALongOneCounts) {
    startAndAccept();
    play("run 2");
    const int sessions = saved()["savedSessionsCount"];
    EXPECT_EQ(play("sounds")["music"], "MenuMelodyS");
    play("background 299");
    EXPECT_EQ(play("sounds")["music"], "") << "it comes back a moment later";
    play("run 1");
    EXPECT_EQ(play("sounds")["music"], "MenuMelodyS");
    EXPECT_EQ(app().data().savedSessionsCount, sessions);
    play("background 300");
    EXPECT_EQ(app().data().savedSessionsCount, sessions + 1);
}

// Leaving for the background and quitting must plan the same reminders. In the second round the
// policy is accepted already, which startAndAccept() allows for.
TEST_F(PlayTest, AbsentPlayersAreRemindedInTheirLanguage) {
    launch.language = "de-DE";
    for (const char* leaves : {"background 1", "quit"}) {
        SCOPED_TRACE(leaves);
        startAndAccept();
        play("service notifications {}");
        play(leaves);
        Json planned = Json::array();
        const Json calls = play("calls")["calls"];
        // Other calls to the system may be among them; only the planned messages are of interest.
        for (const Json& call : calls)
            if (call["call"] == "schedule") planned.push_back(call);
        ASSERT_EQ(planned.size(), 10);
        EXPECT_EQ(planned[9]["id"], 909);
        // Dates are in milliseconds, so the first reminder may be two seconds off a full day.
        EXPECT_NEAR(double(planned[0]["date"]), double(TimeUtils::now() + TimeUtils::DAY), 2000);
        // The second message, in language 1, which is what a German device gets.
        EXPECT_EQ(planned[1]["text"], Language::getTextByLanguage("local_notif_2", 1));
    }
}

TEST_F(PlayTest, AMessageThatThePlayerOpensMayBringAGift) {
    startAndAccept();
    // Reads the saved record, not the memory, so a gift counts only once it is stored.
    const auto owned = [&] {
        const Json now = saved();
        return std::array{now["diamondCount"].get<int>(), now["mittenCount"].get<int>()};
    };
    const auto [diamonds, mittens] = owned();
    // Each is broken in one way: no object, no amount, an amount as text, zero, a fraction, too
    // large, an unknown item. 4294967299 is 2^32 + 3 and would pass for 3 if it were cut to 32
    // bits.
    for (const char* nothing :
         {R"(null)", R"("mitten")", R"({"rewardItem": "mitten"})", R"({"rewardItem": "mitten", "rewardAmount": "3"})",
          R"({"rewardItem": "mitten", "rewardAmount": 0})", R"({"rewardItem": "mitten", "rewardAmount": 1.5})",
          R"({"rewardItem": "mitten", "rewardAmount": 4294967299})", R"({"rewardItem": "hat", "rewardAmount": 3})"}) {
        play(std::string(R"(service push {"select": )") + nothing + "}");
        play("run 0.1");
        EXPECT_EQ(owned(), (std::array{diamonds, mittens})) << nothing;
        EXPECT_TRUE(play("state")["dialogs"].empty()) << nothing;
    }
    // Two messages at once, so that neither gift may push the other out.
    play(R"(service push {"select": {"rewardItem": "diamond", "rewardAmount": 5}})");
    play(R"(service push {"select": {"rewardItem": "mitten", "rewardAmount": 3}})");
    play("until dialog BatchDialog");
    EXPECT_EQ(owned(), (std::array{diamonds + 5, mittens + 3}));
}

// Two gifts arrive before the terms are accepted, each followed by a restart. Neither may be paid
// out early or lost: at the end there are 2 * 3 = 6 more mittens.
TEST_F(PlayTest, AGiftWaitsUntilTheTermsAreAccepted) {
    start();
    play("until screen MainMenu");
    const int mittens = app().data().mittenCount;
    for (int i = 0; i < 2; ++i) {
        play(R"(service push {"select": {"rewardItem": "mitten", "rewardAmount": 3}})");
        play("run 1");
        EXPECT_EQ(app().data().mittenCount, mittens);
        start(); // the game may be closed at the question
        play("until screen MainMenu");
    }
    play("answer 0");
    play("until dialog BatchDialog");
    EXPECT_EQ(app().data().mittenCount, mittens + 6);
}

// The system hasn't been asked yet and will say yes; the token it then hands out must reach the
// saved record.
TEST_F(PlayTest, RegistersForMessagesOnceThePlayerAllowsThem) {
    startAndAccept();
    play(R"(service push {"permission": "undecided", "ask": "granted", "token": "T1"})");
    app().get<LocalNotificationManager>().tryToAskNotificationsAuthorisation();
    play("run 0.1");
    EXPECT_EQ(saved("ovdata_florimvostrel")["deviceToken"], "T1");
}

// Whatever comes from outside at whatever moment, the game goes on.
TEST_F(PlayTest, KeysSizesAndAbsencesAtEveryMomentOfAScreenChange) {
    startAndAccept();
    const char* disturbances[] = {"key back",  "background 400", "resize 768x1100", "resize 768x1660",
                                  "focus off", "tap 384 900",    "focus on"};
    // Seven disturbances against a tap every 20 rounds: the six taps, at 0, 20, 40, 60, 80 and
    // 100, each follow a different one.
    for (int i = 0; i < 120; ++i) {
        play(disturbances[i % std::size(disturbances)]);
        play("run 0.11");
        // Whether this succeeds is left open, since the button may not be there at that moment.
        if (i % 20 == 0) game->answer("tapon play");
    }
    // Time to settle: afterwards no change may be under way and some screen must stand.
    play("run 20");
    EXPECT_FALSE(play("state")["changing"]);
    EXPECT_NE(play("state")["screen"], nullptr);
}
