// Who greets the player on the map, and how much of it a visit can bear.

#include "Game.hpp"

#include "cloud/ExternalConfig.hpp"
#include "screens/Ways.hpp"

struct GreetingsTest : GameTest {
    // All dialogs of a visit, each closed by the back key.
    Json visit() {
        Json seen = Json::array();
        Ways::toMap();
        play("until screen LevelPack");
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
    startAndAccept();
    ExternalConfig::ParseConfig({{"params", Json::parse(std::ifstream(PROJECT_ROOT "/src/events/events.json"))}});
    play("time 2026-04-02T12:00:00");
    app().data().maxDoneLevel = 60;
    app().data().seenEmptySafe = false;
    for (const char* greeting : {"SmartDailyBonusDialog", "LevelUpWelcomeDialog", "WelcomeDialogChestEvent",
                                 "BuildWelcomeDialog", "SafeEventDialog"})
        EXPECT_EQ(visit(), Json{greeting});
    EXPECT_EQ(visit(), Json::array());
    play("time +86400");
    EXPECT_EQ(visit(), Json{"SmartDailyBonusDialog"});
    EXPECT_EQ(visit(), Json{"BuildWelcomeDialog"}) << "it reminds of itself";
    EXPECT_EQ(visit(), Json::array());
}
