#pragma once

// What the save data keep of the chest event. Its moments are dates as servers write them; empty: never.

#include <string>
#include <vector>

template <class R> class Fields;

struct EventLevelData {
    std::string lastPlayTime;
    int playCount = 0;
    bool isCompleted = false;

    static const Fields<EventLevelData>& fields();
};

struct EventChestData {
    std::string lastOpenTime;

    static const Fields<EventChestData>& fields();
};

struct ChestEventSavableData {
    bool isTipsShowed = false;                                               // the player has been welcomed
    std::vector<EventLevelData> levelsData = std::vector<EventLevelData>(3); // of the round that was looked at last …
    int lastIterationPlay = 0;                                               // … which is this one
    std::vector<EventChestData> chestsData = std::vector<EventChestData>(3);
    int lastPlayedEventLevelIndex = -1; // none yet
    int goldKeysCount = 0;

    void repair(); // after reading: what no game has written

    static const Fields<ChestEventSavableData>& fields();
};
