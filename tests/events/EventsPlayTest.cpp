// The chest event and the level-up event as a player meets them: by touch, from the first dialog to the next round.

#include "Game.hpp"

#include "base/Fields.hpp"
#include "cloud/ExternalConfig.hpp"
#include "cloud/LogHelper.hpp"
#include "events/ChestEventData.hpp"
#include "events/ChestEventManager.hpp"
#include "events/LevelUpManager.hpp"
#include "events/SavedEvents.hpp"
#include "events/SpecialEventsManager.hpp"
#include "play/GameLocation.hpp"
#include "player/BonusesBank.hpp"
#include "screens/ScreenManager.hpp"
#include "screens/Ways.hpp"
#include "ui/Dialog.hpp"

struct EventsPlayTest : GameTest {
    void begin(const Json& events, int doneLevel) {
        _events = events;
        startAndAccept();
        app().data().maxDoneLevel = doneLevel;
        app().data().needShowStory = false;
        openMap();
    }
    void openMap() {
        app().data().lastSmartDailyBonusDate = TimeUtils::now(); // today's doesn't come between
        ExternalConfig::ParseConfig({{"params", _events}});
        Ways::toMap();
        play("until screen LevelPack");
    }
    // The game is ended and started again, and the player goes to the map.
    void restart() {
        const Date now = TimeUtils::now();
        play("run 0.1");
        stop();
        game = make<Driver>(launch, now);
        play("until screen MainMenu");
        openMap();
    }
    void pass(double hours) {
        play("time +" + std::to_string(int(hours * 3600)));
        openMap();
    }
    void win() {
        play("run 1");
        loc()->board().cheat(Board::Cheat::win);
    }
    Json dialogs() { return play("state")["dialogs"]; }
    void expectSleep(const std::string& dialog) { // what else greets the player comes later
        play("until dialog " + dialog);
        play("run 1");
    }

    Json _events;
};

const Json LEVEL_UP{{"levelUp_config",
                     {{"name", "levelUp"},
                      {"enabled", true},
                      {"availableFromLevel", 20},
                      {"levelsFoundKey", 3},
                      {"keyFoundDuration", 24},
                      {"keyRestore", 12},
                      {"chestDelay", 48},
                      {"giftConfig", {{"bomb1", 1}, {"diamond", 5}}}}}};

const Json CHESTS{{"chest_event_config",
                   {{"startTime", "2026-04-01T00:00:00Z"},
                    {"duration", 48},
                    {"delay", 24},
                    {"availableFromLevel", 15},
                    {"levelsId", {62, 63, 64, 65, 66, 67}},
                    {"levels_delay", 1},
                    {"level_repeats", 3},
                    {"chests_delay", 20}}}};

TEST_F(EventsPlayTest, TheNextRoundOfChestsIsCountedDownThoughTheComputerSleptThroughTheLast) {
    begin(CHESTS, 60);
    play("until dialog WelcomeDialogChestEvent");
    play("run 1");
    play("tapon close");
    play("time +259200");
    play("run 3");
    EXPECT_TRUE(play("tree 00:00:00")["objects"].empty());
}

TEST_F(EventsPlayTest, TheChestsCloseWhenTheirEventEndedDuringAnAbsence) {
    begin(CHESTS, 60);
    for (const char* dialog : {"WelcomeDialogChestEvent", "MainDialogChestEvent"}) {
        play("run 3");
        if (dialogs().empty()) play("tapon chestEvent");
        play(std::string("until dialog ") + dialog);
        play("run 1");
        play("background 200000");
        play("run 1");
        EXPECT_EQ(dialogs(), Json::array());
        EXPECT_FALSE(game->answer("tapon chestEvent")["ok"]);
        play("time 2026-04-01T12:00:00");
        openMap();
    }
}

TEST_F(EventsPlayTest, WhoTapsTheChestsSignFirstIsGreetedOnce) {
    begin({}, 60);
    _events = CHESTS;
    pass(37); // between two rounds, when nobody is greeted
    play("run 1");
    play("tapon chestEvent");
    play("until dialog WelcomeDialogChestEvent");
    play("run 1");
    play("tapon close");
    play("until gone txt_play");
    play("tapon chestEvent");
    play("until dialog MainDialogChestEvent");
    pass(24);
    play("run 2");
    EXPECT_TRUE(dialogs().empty()) << dialogs();
}

TEST_F(EventsPlayTest, KeysOpenChests) {
    begin(CHESTS, 60);
    ChestEventSavableData* data = &app().data().chestEventData;
    play("until dialog WelcomeDialogChestEvent");
    play("until shown txt_play");
    play("run 1");
    play("tapon txt_play");
    play("until gone txt_play");
    play("run 1");
    play("tapon chest1");
    play("until dialog NotEnoughKeysDialog");
    play("run 1");
    play("tapon ok");
    play("run 1");

    // Left: the player is asked, and the try is lost
    play("tapon eventLevel1");
    play("until screen ChestEventLevelScreen");
    play("until rest");
    play("until shown eventTip");
    const auto tipBottom = [this] {
        const Json bounds = play("tree eventTip")["objects"][0]["bounds"];
        return double(bounds[1]) + double(bounds[3]);
    };
    play("run 2");
    EXPECT_GT(tipBottom(), 0);
    play("tapcell 0 0");
    play("run 0.6");
    EXPECT_LE(tipBottom(), 0) << "the goals can be read";
    play("tapon pause");
    play("until dialog PauseDialog");
    play("run 1");
    play("tapon quit");
    play("until dialog ChestEventPauseExitDialog");
    play("run 1");
    play("tapon yes");
    play("until screen LevelPack");
    expectSleep("MainDialogChestEvent");
    play("tapon eventLevel1");
    play("until dialog ChestEventLevelNotAvailableDialog");
    play("run 1");
    play("tapon ok");
    play("run 1");

    // Won: the key is there, whenever the game ends
    play("tapon eventLevel2");
    play("until screen ChestEventLevelScreen");
    win();
    play("until dialog EventCompleteDialog");
    play("run 1");
    EXPECT_EQ(play("tree keys")["objects"].size(), 1);
    EXPECT_EQ(saved()["chestsEventData"]["goldKeysCount"], 1);
    play("tap 400 700");
    play("until screen LevelPack");
    expectSleep("MainDialogChestEvent");
    restart();
    data = &app().data().chestEventData;
    play("run 3");
    EXPECT_TRUE(dialogs().empty()) << dialogs();
    EXPECT_EQ(data->goldKeysCount, 1);
    EXPECT_EQ(app().data().maxDoneLevel, 60) << "the map goes its own way";

    // Opened: all of it is there at once
    const int bombs = app().bonusesBank().count(Bomb1Id);
    play("tapon chestEvent");
    play("until dialog MainDialogChestEvent");
    play("run 1");
    play("tapon chest1");
    EXPECT_EQ(app().bonusesBank().count(Bomb1Id), bombs + 1);
    play("tapon close");
    play("run 6");
    EXPECT_EQ(dialogs(), Json{"MainDialogChestEvent"}) << "it waits for the prizes";
    play("tapon close");
    play("until gone chest1");

    // A level of the map is no level of the event
    play("level 61");
    play("until screen LevelScreen");
    win();
    play("until dialog CompleteDialog");
    EXPECT_EQ(app().data().maxDoneLevel, 61);
    EXPECT_EQ(data->goldKeysCount, 0);

    // The next round
    pass(72);
    play("run 2");
    play("tapon chestEvent");
    play("until dialog MainDialogChestEvent");
    play("run 1");
    play("tapon eventLevel2");
    play("until screen ChestEventLevelScreen");
    EXPECT_EQ(app().data().levelNum, 66);
}

TEST_F(EventsPlayTest, TheWingedChestAndItsKey) {
    begin(LEVEL_UP, 60);
    const auto state = [] { return app().get<SpecialEventsManager>().levelUp().state(); };
    const auto winLevel = [&](int level) {
        play("level " + std::to_string(level));
        play("until screen LevelScreen");
        win();
        play("until dialog CompleteDialog");
        play("run 3");
        play("tapon next_word");
        play("until screen LevelPack");
        play("until rest");
    };
    play("until dialog LevelUpWelcomeDialog");
    play("run 1");
    restart();
    play("until dialog LevelUpWelcomeDialog");
    play("run 1");
    play("tapon level_up_welcome_btn");
    play("run 0.5"); // it begins to appear
    restart();
    play("until rest");
    EXPECT_EQ(state(), LevelUpData::STATE_CHEST_ON_STAGE);
    play("tapon magicChest");

    winLevel(61);
    play("until dialog PreLevelDialog");
    EXPECT_EQ(app().get<LogHelper>().getLastLevelMode(), 41);
    EXPECT_EQ(state(), LevelUpData::STATE_CHEST_ON_STAGE);
    play("level 62");
    play("until screen LevelScreen");
    win();
    play("run 0.5");
    EXPECT_EQ(state(), LevelUpData::STATE_CHEST_READY_TO_HIDE) << "written with the win";
    restart();
    play("until dialog LevelUpFindKeyDialog");
    EXPECT_EQ(state(), LevelUpData::STATE_CHEST_HIDED);
    play("run 1");
    play("tapon level_up_info_search_key_btn");
    play("until rest");
    EXPECT_EQ(state(), LevelUpData::STATE_KEY_ON_STAGE);
    play("tapon levelUp");

    // Too late: the next key waits further on
    pass(25);
    play("until dialog LevelUpKeyGoneDialog");
    play("run 1");
    restart();
    play("run 2");
    EXPECT_TRUE(dialogs().empty()) << dialogs();
    pass(12.1);
    play("until dialog LevelUpFindKeyDialog");
    play("run 1");
    play("tapon level_up_info_search_key_btn");
    play("until rest");

    for (const int level : {63, 64, 65}) {
        winLevel(level);
        EXPECT_EQ(app().get<LogHelper>().getLastLevelMode(), level == 63 ? 46 : 45);
    }
    play("until dialog LevelUpChestOpenDialog");
    play("run 1");
    const int diamonds = app().bonusesBank().diamondCount();
    play("tap 400 700");
    play("run 2.5");
    restart(); // while they fly
    EXPECT_EQ(app().bonusesBank().diamondCount(), diamonds + 5);
    play("run 2");
    EXPECT_TRUE(dialogs().empty()) << dialogs();
    pass(49);
    play("until dialog LevelUpWelcomeDialog");
}

TEST_F(EventsPlayTest, AKeyThatWentWhileThePlayerWasAwayIsToldOnce) {
    begin(LEVEL_UP, 60);
    play("until dialog LevelUpWelcomeDialog");
    for (const bool isBehindADialog : {false, true}) {
        LevelUpData& data = app().data().levelUp.data;
        data.chestState = LevelUpData::STATE_CHEST_HIDED;
        data.welcomeShowed = true;
        data.keyShowTime = TimeUtils::now();
        if (isBehindADialog) {
            openMap();
            play("until dialog LevelUpFindKeyDialog");
            play("run 1");
            play("background 90000");
        } else {
            pass(25);
        }
        play("until dialog LevelUpKeyGoneDialog");
        play("run 1");
        play("key back");
        play("run 2");
        EXPECT_TRUE(dialogs().empty()) << dialogs() << isBehindADialog;
    }
}

TEST_F(EventsPlayTest, AKeyMayGoWhileTheWindowChanges) {
    begin(LEVEL_UP, 60);
    LevelUpData& data = app().data().levelUp.data;
    data.chestState = LevelUpData::STATE_KEY_ON_STAGE;
    data.welcomeShowed = true;
    data.keyLevel = 62;
    data.keyShowTime = TimeUtils::now();
    openMap();
    play("until rest");
    play("time +90000");
    app().get<SpecialEventsManager>().levelUp().updateEvent();
    ASSERT_EQ(data.chestState, LevelUpData::STATE_KEY_START_LOST) << "it vanishes before the player's eyes";
    play("resize 768x1660");
    play("until dialog LevelUpKeyGoneDialog");
}

TEST_F(EventsPlayTest, WhoHasWonAllLevelsStandsAtTheKey) {
    begin(LEVEL_UP, 4800);
    LevelUpData& data = app().data().levelUp.data;
    data.chestState = LevelUpData::STATE_KEY_LOST;
    pass(1);
    play("until dialog LevelUpFindKeyDialog");
    play("run 1");
    play("key back"); // does what its button does
    play("until dialog LevelUpChestOpenDialog");
    play("run 1");
    play("key back");
    play("run 8");
    EXPECT_EQ(data.chestState, LevelUpData::STATE_WAITE_NEXT_CHEST);
    pass(49);
    play("run 2");
    EXPECT_TRUE(dialogs().empty()) << dialogs();
}
