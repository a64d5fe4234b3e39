// Who greets the player on the map, and how much of it a visit can bear.

#include "Game.hpp"

#include "cloud/ExternalConfig.hpp"
#include "events/SafeEventManager.hpp"
#include "events/SavedEvents.hpp"
#include "screens/Ways.hpp"

struct GreetingsTest : GameTest {
    void meetEvents() {
        startAndAccept();
        ExternalConfig::ParseConfig({{"params", Json::parse(std::ifstream(PROJECT_ROOT "/src/events/events.json"))}});
        play("time 2026-04-02T12:00:00");
        app().data().maxDoneLevel = 60;
        app().data().seenEmptySafe = false;
    }
    // All dialogs of a visit, each closed by the back key.
    Json visit(const LevelPackInitVO& arrival = {}) {
        Ways::toMap(arrival);
        play("until screen LevelPack");
        return greetings();
    }
    Json greetings() {
        Json seen = Json::array();
        for (int i = 0; i < 10; ++i) {
            play("run 2");
            const Json open = play("state")["dialogs"];
            if (open.empty()) break;
            seen.insert(seen.end(), open.begin(), open.end());
            play("key back");
        }
        return seen;
    }
};

TEST_F(GreetingsTest, WhoMeetsAllEventsAtOnceHearsOfThemOneByOne) {
    meetEvents();
    for (const char* greeting : {"SmartDailyBonusDialog", "LevelUpWelcomeDialog", "WelcomeDialogChestEvent",
                                 "BuildWelcomeDialog", "SafeEventDialog"})
        EXPECT_EQ(visit(), Json{greeting});
    EXPECT_EQ(visit(), Json::array());
    play("time +86400");
    EXPECT_EQ(visit(), Json{"SmartDailyBonusDialog"});
    EXPECT_EQ(visit(), Json{"BuildWelcomeDialog"}) << "it reminds of itself";
    EXPECT_EQ(visit(), Json::array());
}

TEST_F(GreetingsTest, WhoPlaysOnHearsOneInAQuarterOfAnHour) {
    meetEvents();
    const LevelPackInitVO fromLevel{.isAfterComplete = true};
    EXPECT_EQ(visit(fromLevel), Json{"SmartDailyBonusDialog"});
    EXPECT_EQ(visit(fromLevel), Json{"LevelUpWelcomeDialog"}) << "the bonus holds nobody up";
    for (const LevelPackInitVO& arrival :
         {fromLevel, LevelPackInitVO{.isAfterChestLevel = true}, LevelPackInitVO{.isAfterGarden = true}})
        EXPECT_EQ(visit(arrival), Json::array());
    EXPECT_EQ(visit(), Json{"WelcomeDialogChestEvent"}) << "who comes from the menu has time";
    play("time +800");
    EXPECT_EQ(visit(fromLevel), Json::array());
    play("time +100");
    EXPECT_EQ(visit(fromLevel), Json{"BuildWelcomeDialog"});
    play("time 2026-04-02T11:00:00");
    EXPECT_EQ(visit(fromLevel), Json{"SafeEventDialog"}) << "the device's clock was set back";
}

TEST_F(GreetingsTest, AfterAnAbsenceTheMapKnowsWhatIsNew) {
    startAndAccept();
    app().data().maxDoneLevel = 60;
    EXPECT_EQ(visit(), Json::array());
    ExternalConfig::ParseConfig({{"params", Json::parse(std::ifstream(PROJECT_ROOT "/src/events/events.json"))}});
    play("background 400");
    EXPECT_EQ(greetings(), Json{"BuildWelcomeDialog"});

    // Another key has come, and the garden's invitation is due: one of them is enough
    app().data().levelUp.data = {.chestState = LevelUpData::STATE_KEY_LOST, .welcomeShowed = true};
    play("background 50000");
    EXPECT_EQ(greetings(), Json{"LevelUpFindKeyDialog"});
}

TEST_F(GreetingsTest, AClockThatWasAheadSilencesNobody) {
    meetEvents();
    play(R"(service notifications {"permission": "denied", "ask": "denied"})");
    app().data().seenEmptySafe = app().data().seenHalfSafe = true;
    app().data().setDiamondsInSafe(SafeEventManager::MAX_DIAMONDS_IN_SAFE);
    for (const char* now : {"2027-05-20T12:00:00", "2026-04-02T12:00:00"}) {
        play(std::string("time ") + now);
        std::set<std::string> heard;
        for (int i = 0; i < 8; ++i)
            for (const std::string greeting : visit()) heard.insert(greeting);
        for (const char* greeting : {"SmartDailyBonusDialog", "SafeEventDialog", "PushNotificationsDialog"})
            EXPECT_TRUE(heard.contains(greeting)) << greeting << " " << now;
    }
}
