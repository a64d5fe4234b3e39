#pragma once

// What the save data keep of the chest event. Its moments are dates as servers write them; empty: never.

#include <string>
#include <vector>

template <class R> class Fields;

struct EventLevelData {
    std::string lastPlayTime;
    int playCount = 0;
    int levelIndx = 0;
    bool isCompleted = false;
    int currentScore = 0; // of the last win

    static const Fields<EventLevelData>& fields();
};

struct EventChestData {
    std::string lastOpenTime;
    int chestIndx = 0;

    static const Fields<EventChestData>& fields();
};

struct ChestEventSavableData {
    bool isTipsShowed = false; // the player has been welcomed
    int lastIterationPlay = 0; // the round that was looked at last, and its levels
    std::vector<EventLevelData> levelsData{{.levelIndx = 0}, {.levelIndx = 1}, {.levelIndx = 2}};
    std::vector<EventChestData> chestsData{{.chestIndx = 0}, {.chestIndx = 1}, {.chestIndx = 2}};
    int lastPlayedEventLevelIndex = -1; // none yet
    int goldKeysCount = 0;
    bool isEventLevelLaunched = false; // and the player hasn't come back to the map

    // No rule needs them: they stay as they were saved
    bool wasEventAutoOpened = false;
    std::string board1RecordId, cloudEventId, eventPlayerName = "player_1_def";
    int totalUserScore = 0;

    void repair(); // after reading: what no game has written

    static const Fields<ChestEventSavableData>& fields();
};
