#pragma once

// The chest event. Time runs in rounds: each opens with a window in which three levels can be tried, and then rests. A won
// level brings a golden key, and keys open three chests. Keys and chests outlive a round, its levels don't.

#include "base/EventSender.hpp"
#include "base/TimeUtils.hpp"
#include "events/IEventsManager.hpp"
#include "player/Goods.hpp"
#include "player/LevelRun.hpp"

struct ChestEventSavableData;
struct EventLevelData;
template <class R> class Fields;

// What the makers tune.
struct ChestEventConfig {
    static constexpr int LevelsPerEvent = 3;         // in each round
    static constexpr int IconDisableAfterHours = 18; // after the window

    std::string startTime;     // of the first round
    int duration, delay;       // hours: the window, and the rest behind it
    int availableFromLevel;    // finished ones
    std::vector<int> levelsId; // three for each round, and from the beginning again
    double levels_delay;       // hours until the next try
    int level_repeats;         // tries in a round
    double chests_delay;       // hours until a chest can be opened again

    bool canWork() const;
    static const Fields<ChestEventConfig>& fields();
};

struct OneChestData {
    int keys; // that it costs
    Rewards prizes;
    int economyPtype; // its code in the makers' statistics

    static const OneChestData& of(int chest); // 0 to 2: bronze, silver, gold
};

// Of a level's button. With the timer, its next try has to be waited for.
enum class IconStates { Disable = -1, DisableAndTimer, Active, Done };

class ChestEventManager : public IEventsManager {
public:
    bool IsEventReady() const override { return _isReady; } // the makers have set it up, and it can work
    void refreshEventDataFromConfig() override;

    // By the device's clock, milliseconds
    int CurrentIteration() const { return now().number; } // the round, from 1; 0 before the first
    bool IsEventValid() const { return now().isOpen; }    // its levels can be played
    Date TimeLeftMs() const { return now().left; }        // for that
    Date TimeForNewMs() const { return now().untilNext; } // until the next round
    bool isAvailable() const;                             // the player sees it on the map
    void CheckIteration();                                // another round has begun: its levels are fresh

    // The round's levels, 0 to 2
    int levelNum(int slot) const;
    IconStates GetLevelIconState(int slot) const;
    bool isHaveOneActiveLevel() const;
    Date GetTimeForStartLevel(int slot) const; // 0: at once
    LevelRun startLevel(int slot);             // the try is spent, however it ends
    static bool isFirstTry();                  // of the level started last
    static void SetLevelVictory(int score);    // of that one; its key comes once
    static void SetTimeForLevelFailure();

    // Chests, 0 to 2
    Date GetTimeForOpenChest(int chest) const; // 0: at once
    bool canOpenChest(int chest) const;        // and the player has the keys
    void openChest(int chest);                 // they are paid, and its prizes are the player's

    static int KeysCount();
    void setKeysCount(int count);

    EventSender<ChestEventManager> EventDecreasingKeys{this}; // before they do
    EventSender<ChestEventManager> EventKeysChanged{this};
    EventSender<ChestEventManager> EventDataChanged{this}; // all of it: what is shown starts anew

private:
    struct Round {
        int number;
        Date start;
        bool isOpen;
        Date left, untilNext;
        bool isShown;
    };
    Round now() const;

    ChestEventConfig _config{};
    Date _start = 0;
    bool _isReady = false;
};
