// The chest event's rules, by its calendar and without its pictures.

#include "Game.hpp"

#include "cloud/ExternalConfig.hpp"
#include "events/ChestEventData.hpp"
#include "events/ChestEventManager.hpp"
#include "events/SpecialEventsManager.hpp"
#include "platform/files/Records.hpp"
#include "player/BonusesBank.hpp"

// Sets up an event with a known calendar and moves the clock about in it. configure() replaces the
// settings in the running game, at() sets the time in hours since the first round, and icons()
// puts the state of the three levels into one short text.
struct ChestEventTest : GameTest {
    void SetUp() override {
        startAndAccept();
        configure();
    }
    void configure(const Json& changes = {}) {
        // Noon at +02:00 is 10:00 UTC, the moment from which at() counts its hours.
        Json config{{"startTime", "2026-04-10T12:00:00+02:00"},
                    {"duration", 48},
                    {"delay", 24},
                    {"availableFromLevel", 20},
                    {"levelsId", {21, 22, 23, 31, 32, 33}},
                    {"levels_delay", 1.5},
                    {"level_repeats", 2},
                    {"chests_delay", 24}};
        // Without an argument changes is null and not an empty object, and update() throws on
        // null.
        if (!changes.is_null()) config.update(changes);
        ExternalConfig::ParseConfig({{"params", {{"chest_event_config", config}}}});
        // The manager has to be told to take over the new settings, or it would go on with the old
        // ones.
        app().get<SpecialEventsManager>().refreshData();
    }
    ChestEventManager& event() { return app().get<SpecialEventsManager>().ChestEvent(); }
    ChestEventSavableData& data() { return app().data().chestEventData; }
    void at(double hours) { // since the first round began
        // Hours are rounded to whole seconds before they become milliseconds, so that 1 / 3600.0
        // is exactly one second.
        const Date when = dateOf("2026-04-10T10:00:00") + std::lround(hours * 3600) * 1000;
        // The first 19 letters are the date and time down to the second, without fraction or zone.
        play("time " + TimeUtils::toIso(when).substr(0, 19));
    }
    std::string icons() {
        std::string states;
        // The states run from -1 to 2, so adding one gives the place in the text: -1 is "-", 0 is
        // "w", 1 is "+" and 2 is "v".
        for (int slot = 0; slot < 3; ++slot) states += "-w+v"[int(event().GetLevelIconState(slot)) + 1];
        return states;
    }
};

TEST_F(ChestEventTest, RoundsFollowOneAnother) {
    constexpr double SECOND = 1 / 3600.0;
    // A round is 48 hours open and 24 closed, 72 in all. Hour 156 is 12 hours into the third: 36
    // are left, 60 remain until the next, and the levels are those from 21 again, as the two sets
    // take turns. At hour 48 exactly it is still open.
    struct {
        double hours;
        int round;
        bool isOpen;
        double left, untilNext; // hours
        int firstLevel;
    } cases[] = {
        {-60 * SECOND, 0, false, 0, 60 * SECOND, 21}, {0, 1, true, 48, 72, 21},  {48, 1, true, 0, 24, 21},
        {48 + SECOND, 1, false, 0, 24 - SECOND, 21},  {72, 2, true, 48, 72, 31}, {144 + 12, 3, true, 36, 60, 21}};
    for (const auto& each : cases) {
        at(each.hours);
        EXPECT_EQ(event().CurrentIteration(), each.round) << each.hours;
        EXPECT_EQ(event().IsEventValid(), each.isOpen) << each.hours;
        EXPECT_EQ(event().TimeLeftMs(), std::lround(each.left * 3600) * 1000) << each.hours;
        EXPECT_EQ(event().TimeForNewMs(), std::lround(each.untilNext * 3600) * 1000) << each.hours;
        EXPECT_EQ(event().levelNum(0), each.firstLevel) << each.hours;
    }
}

TEST_F(ChestEventTest, ThePlayerSeesItFromHisLevelOnAndAWhileAfterTheWindow) {
    // With this delay the next round begins at hour 148, far from all the cases, so only the end
    // of the first is tested.
    configure({{"delay", 100}});
    struct {
        int doneLevel;
        double hours;
        bool isSeen;
    } cases[] = {{19, 1, false}, {20, -1, false}, {20, 1, true}, {20, 48 + 17, true}, {20, 48 + 19, false}};
    for (const auto& [doneLevel, hours, isSeen] : cases) {
        app().data().maxDoneLevel = doneLevel;
        at(hours);
        EXPECT_EQ(event().isAvailable(), isSeen) << doneLevel << " " << hours;
    }
}

TEST_F(ChestEventTest, WhatCannotWorkIsNoEvent) {
    // Every entry spoils one setting of an otherwise good event. The delay of -48 cancels the
    // duration of 48, which would leave rounds of no length.
    const Json broken[] = {{{"levelsId", {21, 22}}},
                           {{"levelsId", Json::array()}},
                           {{"levelsId", {1, 2, 5000}}},
                           {{"levelsId", {0, 1, 2}}},
                           {{"duration", 0}},
                           {{"delay", -48}},
                           {{"startTime", "next Easter"}}};
    app().data().maxDoneLevel = 60;
    at(1);
    // One try is recorded first, to see that it outlives the broken settings.
    event().startLevel(0);
    for (const Json& changes : broken) {
        configure(changes);
        // This is the call that clears a finished round. With settings that can't be used it must
        // leave the record alone, or the round couldn't go on afterwards.
        event().CheckIteration();
        EXPECT_FALSE(event().IsEventReady()) << changes;
        EXPECT_FALSE(event().isAvailable()) << changes;
        EXPECT_EQ(icons(), "---") << changes;
        configure();
        EXPECT_TRUE(event().isAvailable());
        EXPECT_EQ(data().levelsData[0].playCount, 1) << "its round goes on";
    }
}

// One round, from the first try to the next round: w waits, + can be played, v is won, - is closed.
TEST_F(ChestEventTest, TriesWaitsAndWins) {
    // The failure names no level: it belongs to the one started last, so startLevel() has to come
    // first.
    const auto lose = [&](int slot) {
        event().startLevel(slot);
        ChestEventManager::SetTimeForLevelFailure();
    };
    const auto win = [&](int slot) {
        event().startLevel(slot);
        ChestEventManager::SetLevelVictory(100);
        // A level can report its win twice with a growing score, and the steps below expect one
        // key for it all the same.
        ChestEventManager::SetLevelVictory(250); // after the finale
    };
    // A loss costs 1.5 hours: after the one at hour 1 the level waits until 2.5, so it is closed
    // at 1.5 and open at 2.6. The second loss uses up the two tries. A level begun at 47 and left
    // counts as a try, and its wait would end at 48.5, after the window.
    struct {
        const char* what;
        double hours;
        std::function<void()> act;
        const char* icons;
        int keys;
    } steps[] = {
        {"before it", -1, [] {}, "---", 0},
        {"it begins", 0, [] {}, "+++", 0},
        {"the first is lost", 1, [&] { lose(0); }, "w++", 0},
        {"another is won", 1.5, [&] { win(2); }, "w+v", 1},
        {"the wait is over", 2.6, [] {}, "++v", 1},
        {"lost again: no try is left", 2.6, [&] { lose(0); }, "-+v", 1},
        {"the last one is left in the middle", 47, [&] { event().startLevel(1); }, "--v",
         1}, // too late for another try
        {"the window has closed", 49, [] {}, "---", 1},
        {"the next round, not yet looked at", 72, [] {}, "-+v", 1},
        {"and looked at", 72, [&] { event().CheckIteration(); }, "+++", 1},
    };
    // The steps share one saved game, so each builds on those before it and their order matters.
    for (const auto& [what, hours, act, states, keys] : steps) {
        at(hours);
        act();
        EXPECT_EQ(icons(), states) << what;
        EXPECT_EQ(ChestEventManager::KeysCount(), keys) << what;
    }
    // The new round clears the scores of the levels, while the key won in the old one is kept.
    EXPECT_EQ(data().levelsData[2].currentScore, 0) << "of the last round";

    // The new start is hour 72, which is now. The win comes before CheckIteration(), which must
    // take it as part of the new event and not clear it.
    configure({{"startTime", "2026-04-13T10:00:00Z"}}); // another event: its first round
    win(0);
    event().CheckIteration();
    EXPECT_EQ(event().CurrentIteration(), 1);
    EXPECT_EQ(icons(), "v++");
    // This event starts an hour later and is in round 1 like the one before, so the number of the
    // round alone can't tell them apart.
    configure({{"startTime", "2026-04-13T11:00:00Z"}}); // and another, in its first round, too
    at(73.5);
    event().CheckIteration();
    EXPECT_EQ(icons(), "+++");
    at(73);
    configure({{"startTime", "2026-04-10T10:00:00Z"}});
    event().CheckIteration();
    EXPECT_EQ(icons(), "+++");
}

TEST_F(ChestEventTest, AClockSetBackHoldsNobodyUp) {
    at(10);
    event().startLevel(0);
    // Opening a chest takes keys, so one is given first.
    data().goldKeysCount = 1;
    event().openChest(0);
    // The clock now stands before the recorded times. Counted plainly, the waits would be longer
    // than ever, but they must be 0.
    at(9);
    EXPECT_EQ(event().GetTimeForStartLevel(0), 0);
    EXPECT_EQ(event().GetTimeForOpenChest(0), 0);
    // A time that can't be read must not hold the player up either.
    data().levelsData[0].lastPlayTime = "yesterday";
    EXPECT_EQ(event().GetTimeForStartLevel(0), 0);
}

TEST_F(ChestEventTest, ChestsCostKeysAndRest) {
    // The counts are in the order of Goods::all(), and the expected gains below follow the same
    // order.
    const auto owned = [&] {
        std::vector<int> counts;
        for (const Good& good : Goods::all()) counts.push_back(app().bonusesBank().count(good.id));
        return counts;
    };
    at(1);
    data().goldKeysCount = 5;
    // Taken before the first chest, so the differences later hold what both chests gave together.
    const std::vector<int> before = owned();
    std::vector<Economy::Entry> rows;
    app().bonusesBank().economyEvent.addListener(&app(),
                                                 [&](BonusesBank*, const Economy::Entry& row) { rows.push_back(row); });
    // This chest costs 2 of the 5 keys and the next costs the 3 that are left. With 3 in hand
    // chest 1 could be paid for again, so only its rest keeps it shut.
    event().openChest(1);
    EXPECT_EQ(ChestEventManager::KeysCount(), 3);
    EXPECT_FALSE(event().canOpenChest(1)) << "it rests";
    EXPECT_TRUE(event().canOpenChest(2));
    event().openChest(2);
    EXPECT_FALSE(event().canOpenChest(0)) << "no key is left";
    const std::vector<int> after = owned();
    const int gained[] = {2, 2, 1, 2, 8};
    for (size_t i = 0; i < after.size(); ++i) EXPECT_EQ(after[i] - before[i], gained[i]) << i;
    // Each chest holds several goods but makes a single entry, so two chests give two.
    ASSERT_EQ(rows.size(), 2) << "a chest is one thing";
    EXPECT_EQ(rows[1].item, 33);
    EXPECT_EQ(rows[1].count, 3);
    EXPECT_EQ(rows[1].boughtItem, 53);
    // The chest was opened at hour 1 and rests for 24, so it is due at 25: just before that some
    // time is left, just after it none.
    at(24.9);
    EXPECT_GT(event().GetTimeForOpenChest(1), 0);
    at(25.1);
    EXPECT_EQ(event().GetTimeForOpenChest(1), 0);
}

TEST_F(ChestEventTest, BrokenRecordsAreFresh) {
    // SetUp() has already started a game, which must be stopped so that the next start reads the
    // records written here.
    stop();
    // One level is recorded instead of three, and the last one played has an index of 7. The
    // levels must begin afresh, but the 4 keys are usable and are kept.
    make<Records>(launch.data)
        ->store({{"fv",
                  {{"wasPlay", true},
                   {"chestsEventData",
                    {{"levelsData", {{{"playCount", 5}}}}, {"lastPlayedEventLevelIndex", 7}, {"goldKeysCount", 4}}}}}});
    startAndAccept();
    configure();
    at(1);
    EXPECT_EQ(icons(), "+++");
    EXPECT_EQ(ChestEventManager::KeysCount(), 4);
    // No level has been started since the records were read, so there is none to win and no key to
    // gain.
    ChestEventManager::SetLevelVictory(5); // of none
    EXPECT_EQ(ChestEventManager::KeysCount(), 4);
}
