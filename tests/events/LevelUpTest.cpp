// The level-up event's states, from one welcome to the next, with restarts in between and without its pictures.

#include "Game.hpp"

#include "cloud/ExternalConfig.hpp"
#include "events/LevelUpManager.hpp"
#include "events/SavedEvents.hpp"
#include "events/SpecialEventsManager.hpp"
#include "player/BonusesBank.hpp"

using D = LevelUpData;

struct LevelUpTest : GameTest {
    void SetUp() override {
        startAndAccept();
        app().data().maxDoneLevel = 20;
        configure();
    }
    void configure(const Json& changes = {}) {
        Json config{{"name", "levelUp"},        {"enabled", true},
                    {"availableFromLevel", 10}, {"levelsFoundKey", 3},
                    {"keyFoundDuration", 24},   {"keyRestore", 12},
                    {"chestDelay", 48},         {"giftConfig", {{"bomb1", 1}, {"diamond", 5}}}};
        if (!changes.is_null()) config.update(changes);
        ExternalConfig::ParseConfig({{"params", {{"levelUp_config", config}}}});
        refresh();
        refresh(); // the first one only makes it ready
    }
    void refresh() { app().get<SpecialEventsManager>().refreshData(); }
    LevelUpManager& event() { return app().get<SpecialEventsManager>().levelUp(); }
    void restart() {
        play("run 0.1");
        const Date now = TimeUtils::now();
        stop();
        game = make<Driver>(launch, now);
        play("until screen MainMenu");
    }
    void pass(double hours) {
        play("time +" + std::to_string(int(hours * 3600)));
        refresh();
    }
    void win(int level) {
        app().data().maxDoneLevel = level;
        event().updateEvent();
    }
};

TEST_F(LevelUpTest, FromOneWelcomeToTheNext) {
    const int diamonds = app().bonusesBank().diamondCount();
    int rows = 0;
    struct {
        const char* what;
        std::function<void()> act;
        int state;
    } steps[] = {
        {"the welcome closes", [&] { event().changeState(D::STATE_ACTIVE); }, D::STATE_ACTIVE},
        {"the chest stands on the map", [&] { event().changeState(D::STATE_CHEST_ON_STAGE); }, D::STATE_CHEST_ON_STAGE},
        {"one level isn't enough", [&] { win(21); }, D::STATE_CHEST_ON_STAGE},
        {"it is reached", [&] { win(22); }, D::STATE_CHEST_READY_TO_HIDE},
        {"nobody jumps ahead", [&] { event().changeState(D::STATE_KEY_HIDED); }, D::STATE_CHEST_READY_TO_HIDE},
        {"it goes", [&] { event().changeState(D::STATE_CHEST_START_HIDE); }, D::STATE_CHEST_START_HIDE},
        {"it has gone", [&] { event().changeState(D::STATE_CHEST_HIDED); }, D::STATE_CHEST_HIDED},
        {"the key comes", [&] { event().changeState(D::STATE_KEY_START_SHOW); }, D::STATE_KEY_START_SHOW},
        {"and stands there", [&] { event().changeState(D::STATE_KEY_ON_STAGE); }, D::STATE_KEY_ON_STAGE},
        {"too late", [&] { pass(24.1); }, D::STATE_KEY_START_LOST},
        {"it has vanished", [&] { event().changeState(D::STATE_KEY_LOST_INFO); }, D::STATE_KEY_LOST_INFO},
        {"the player knows", [&] { event().changeState(D::STATE_KEY_LOST); }, D::STATE_KEY_LOST},
        {"not yet", [&] { pass(11.9); }, D::STATE_KEY_LOST},
        {"another key", [&] { pass(0.2); }, D::STATE_CHEST_HIDED},
        {"it comes", [&] { event().changeState(D::STATE_KEY_START_SHOW); }, D::STATE_KEY_START_SHOW},
        {"and stands there", [&] { event().changeState(D::STATE_KEY_ON_STAGE); }, D::STATE_KEY_ON_STAGE},
        {"two levels of three", [&] { win(24); }, D::STATE_KEY_ON_STAGE},
        {"found", [&] { win(25); }, D::STATE_KEY_FOUND},
        {"time doesn't matter any more", [&] { pass(30); }, D::STATE_KEY_FOUND},
        {"it goes", [&] { event().changeState(D::STATE_KEY_START_HIDE); }, D::STATE_KEY_START_HIDE},
        {"it has gone", [&] { event().changeState(D::STATE_KEY_HIDED); }, D::STATE_KEY_HIDED},
        {"the player taps", [&] { event().changeState(D::STATE_CHEST_START_OPEN); }, D::STATE_CHEST_START_OPEN},
        {"the chest is open",
         [&] {
             app().bonusesBank().economyEvent.addListener(&app(), [&] { ++rows; });
             event().changeState(D::STATE_CHEST_READY_GAVE_BOOSTERS);
             event().changeState(D::STATE_GIFT_START_TAKE);
         },
         D::STATE_GIFT_START_TAKE},
        {"the game ends while they fly", [&] { EXPECT_EQ(rows, 1); }, D::STATE_GIFT_TOOK},
        {"rest", [&] { pass(0); }, D::STATE_WAITE_NEXT_CHEST},
        {"not yet", [&] { pass(47.9); }, D::STATE_WAITE_NEXT_CHEST},
        {"the next welcome", [&] { pass(0.2); }, D::STATE_NORMAL},
    };
    EXPECT_TRUE(event().canShowWelcomeDialog());
    for (const auto& [what, act, state] : steps) {
        act();
        if (state != D::STATE_GIFT_START_TAKE) restart();
        if (state == D::STATE_GIFT_TOOK) continue; // the refresh of the menu has led on
        EXPECT_EQ(event().state(), state) << what;
        EXPECT_EQ(event().canShowWelcomeDialog(), state == D::STATE_NORMAL) << what;
    }
    EXPECT_EQ(app().bonusesBank().diamondCount(), diamonds + 5);
    EXPECT_EQ(saved()["levelUp"]["data"]["keyLevel"], 22);
}

TEST_F(LevelUpTest, AnOpeningCutShortIsOfferedAgain) {
    event().changeState(D::STATE_ACTIVE);
    app().data().levelUp.data.chestState = D::STATE_CHEST_READY_GAVE_BOOSTERS;
    app().data().write();
    restart();
    EXPECT_EQ(event().state(), D::STATE_CHEST_START_OPEN);
}

TEST_F(LevelUpTest, AClockThatWasAYearAheadShutsNothing) {
    D& data = app().data().levelUp.data;
    for (const auto& [waiting, next] :
         {std::pair(D::STATE_WAITE_NEXT_CHEST, D::STATE_NORMAL), {D::STATE_KEY_LOST, D::STATE_CHEST_HIDED}}) {
        data.chestState = waiting;
        data.chestOpenTime = data.keyStartRestoreTime = TimeUtils::now() + 365LL * TimeUtils::DAY;
        refresh();
        EXPECT_EQ(event().state(), next);
    }
}

TEST_F(LevelUpTest, WhoeverIsNotMeantSeesNothing) {
    const Json others[] = {{{"name", "levelDown"}},  {{"enabled", false}},   {{"enabled", 0}},
                           {{"enabled", ""}},        {{"enabled", nullptr}}, {{"availableFromLevel", 21}},
                           {{"keyFoundDuration", 0}}};
    event().changeState(D::STATE_ACTIVE);
    for (const Json& changes : others) {
        configure(changes);
        EXPECT_EQ(event().state(), D::STATE_NONE) << changes;
        EXPECT_FALSE(event().canShowWelcomeDialog()) << changes;
        configure({{"enabled", "false"}}); // a text that isn't empty
        EXPECT_EQ(event().state(), D::STATE_ACTIVE) << "it goes on where it was";
    }
}

TEST_F(LevelUpTest, TheEndOfTheMap) {
    EXPECT_EQ(D().levelStartNum, 2147483647);
    EXPECT_EQ(event().getChestLevelNumber(), 0) << "there is none yet";
    app().data().maxDoneLevel = 4792;
    EXPECT_TRUE(event().canShowWelcomeDialog());
    event().changeState(D::STATE_ACTIVE);
    event().changeState(D::STATE_CHEST_ON_STAGE);
    EXPECT_EQ(event().getChestLevelNumber(), 4794);
    win(4799);
    EXPECT_EQ(event().getKeyLevelNumber(), 4800);
    EXPECT_FALSE(event().canShowWelcomeDialog());
    app().data().levelUp.data = {};
    EXPECT_FALSE(event().canShowWelcomeDialog()) << "no room for another round";
}

TEST_F(LevelUpTest, ClearedProgressBeginsAnew) {
    event().changeState(D::STATE_ACTIVE);
    event().changeState(D::STATE_CHEST_ON_STAGE);
    app().data().clearProgress();
    EXPECT_EQ(event().state(), D::STATE_NONE);
    app().data().maxDoneLevel = 10;
    EXPECT_TRUE(event().canShowWelcomeDialog());
}
