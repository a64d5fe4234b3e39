// What the game ships for players without a server, lived through for ten years.

#include "Game.hpp"

#include "base/Random.hpp"
#include "cloud/ExternalConfig.hpp"
#include "events/BuildEventManager.hpp"
#include "events/ChestEventManager.hpp"
#include "events/LevelUpManager.hpp"
#include "events/SpecialEventsManager.hpp"

using D = LevelUpData;

struct TenYearsTest : GameTest {
    // Something to look forward to, and the days that it takes.
    struct Joy {
        Date last = 0;
        double longestWait = 0;

        void comes() {
            isAwaited();
            last = TimeUtils::now();
        }
        void isAwaited() {
            if (last) longestWait = std::max(longestWait, double(TimeUtils::now() - last) / TimeUtils::DAY);
        }
    };
    static SpecialEventsManager& events() { return app().get<SpecialEventsManager>(); }

    void playChests() {
        ChestEventManager& event = events().ChestEvent();
        event.CheckIteration();
        for (int slot = 0; slot < 3; ++slot) {
            if (event.GetLevelIconState(slot) != IconStates::Active) continue;
            event.startLevel(slot);
            ChestEventManager::SetLevelVictory(0);
        }
        for (int chest = 2; chest >= 0; --chest) {
            if (!event.canOpenChest(chest)) continue;
            event.openChest(chest);
            chests.comes();
        }
    }

    // As the map shows it, one state after the other.
    void followKey() {
        static const std::map<int, int> SHOWN{{D::STATE_ACTIVE, D::STATE_CHEST_ON_STAGE},
                                              {D::STATE_CHEST_READY_TO_HIDE, D::STATE_CHEST_START_HIDE},
                                              {D::STATE_CHEST_START_HIDE, D::STATE_CHEST_HIDED},
                                              {D::STATE_CHEST_HIDED, D::STATE_KEY_START_SHOW},
                                              {D::STATE_KEY_START_SHOW, D::STATE_KEY_ON_STAGE},
                                              {D::STATE_KEY_START_LOST, D::STATE_KEY_LOST_INFO},
                                              {D::STATE_KEY_LOST_INFO, D::STATE_KEY_LOST},
                                              {D::STATE_KEY_FOUND, D::STATE_KEY_START_HIDE},
                                              {D::STATE_KEY_START_HIDE, D::STATE_KEY_HIDED},
                                              {D::STATE_KEY_HIDED, D::STATE_CHEST_START_OPEN},
                                              {D::STATE_CHEST_START_OPEN, D::STATE_CHEST_READY_GAVE_BOOSTERS},
                                              {D::STATE_CHEST_READY_GAVE_BOOSTERS, D::STATE_GIFT_START_TAKE},
                                              {D::STATE_GIFT_START_TAKE, D::STATE_GIFT_TOOK}};
        LevelUpManager& event = events().levelUp();
        play("time +180"); // a level takes its time
        if (event.canShowWelcomeDialog()) event.changeState(D::STATE_ACTIVE);
        for (auto next = SHOWN.find(event.state()); next != SHOWN.end(); next = SHOWN.find(event.state())) {
            if (next->second == D::STATE_GIFT_TOOK) winged.comes();
            event.changeState(next->second);
            event.updateEvent();
        }
    }
    void playMap(int levels) {
        for (int i = 0; i < levels && app().data().maxDoneLevel < AppData::LEVEL_COUNT; ++i) {
            followKey();
            ++app().data().maxDoneLevel;
            events().levelUp().updateEvent();
        }
        followKey();
    }

    void playGarden(int levels) {
        const int suns = BuildEventUpgradeObjectsConfig::priceOfAll() / BuildEventConfig::LEVEL_COUNT + 1;
        BuildEventManager& event = events().buildEvent();
        if (event.timeLeftMs() <= 0 || !event.canShowBuildEventIcon()) return;
        event.setEventStart();
        event.checkForSaveCompatibility();
        BuildEventData& data = event.eventData();
        const bool wasComplete = data.isEventCompleted;
        for (int i = 0; i < levels && data.maxDoneLevel < BuildEventConfig::LEVEL_COUNT; ++i)
            event.bookWin(data.maxDoneLevel + 1, suns, false);
        while (data.isNeedAnimateChest()) event.openChest();
        for (const auto& object : BuildEventUpgradeObjectsConfig::objectsConfig()) {
            if (event.isFinishedBuilding(object.id)) event.endBuilding(object.id);
            event.buyItem(object.id);
        }
        if (data.isEventCompleted && !wasComplete) gardens.comes();
    }

    Joy chests, winged, gardens;
};

TEST_F(TenYearsTest, ChestsKeyAndGardenComeBackAgainAndAgain) {
    start();
    ExternalConfig::ParseConfig({{"params", Json::parse(std::ifstream(PROJECT_ROOT "/src/events/events.json"))}});
    app().data().maxDoneLevel = 20;
    Random random(3);
    const Date begin = dateOf("2026-12-31T19:00:00"), end = dateOf("2037-01-01T00:00:00");
    for (Date evening = begin; evening < end; evening += TimeUtils::DAY) { // now earlier, now later
        play("time " + TimeUtils::toIso(evening + random.below(3 * TimeUtils::HOUR)));
        for (int screen = 0; screen < 2; ++screen) events().refreshData(); // the menu, and the map
        playChests();
        playMap(2);
        playGarden(6);
        chests.isAwaited();
        gardens.isAwaited();
        if (app().data().maxDoneLevel < AppData::LEVEL_COUNT - 20) winged.isAwaited(); // it ends with the map
    }
    EXPECT_GT(std::min({chests.last, winged.last, gardens.last}), 0);
    EXPECT_LT(chests.longestWait, 3.5);
    EXPECT_LT(winged.longestWait, 8);
    EXPECT_LT(gardens.longestWait, 28.5);
}
