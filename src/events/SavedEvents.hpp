#pragma once

// What the save data keep of the timed events.

#include <string>
#include <vector>

template <class R> class Fields;

// The chest event. Its moments are dates as servers write them; empty: never.
struct EventLevelData {
    std::string lastPlayTime;
    int playCount = 0;
    int levelIndx = 0;
    bool isCompleted = false;
    int currentScore = 0;

    static const Fields<EventLevelData>& fields();
};

struct EventChestData {
    std::string lastOpenTime;
    int chestIndx = 0;

    static const Fields<EventChestData>& fields();
};

struct ChestEventSavableData {
    bool wasEventAutoOpened = false;
    bool isTipsShowed = false;
    std::string board1RecordId;
    std::vector<EventLevelData> levelsData{{.levelIndx = 0}, {.levelIndx = 1}, {.levelIndx = 2}};
    std::vector<EventChestData> chestsData{{.chestIndx = 0}, {.chestIndx = 1}, {.chestIndx = 2}};
    int lastPlayedEventLevelIndex = -1;
    int goldKeysCount = 0;
    int totalUserScore = 0;
    int lastIterationPlay = 0;
    std::string cloudEventId;
    std::string eventPlayerName = "player_1_def";
    bool isEventLevelLaunched = false; // never read back: it ends with the run

    void repair(); // after reading: what no game has written

    static const Fields<ChestEventSavableData>& fields();
};
