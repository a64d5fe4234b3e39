#pragma once

// When the garden is open, for whom, and how fast its lives come back: as the makers say, and what never changes.

#include "base/TimeUtils.hpp"

#include <nlohmann/json_fwd.hpp>
#include <string>

struct BuildEventConfig {
    static constexpr const char* EVENT_NAME = "ValentinesDay"; // of the only garden that there is
    static constexpr int WELCOME_SHOW_DELAY = 3 * TimeUtils::HOUR;
    static constexpr int LIVES_MAX_COUNT = 5;
    static constexpr int LIVES_REFILL_PRICE = 9;         // diamonds, for all that are missing
    static constexpr int WACH_ADS_FOR_LIVES_ALLOWED = 1; // a day, each for a life
    static constexpr int NOTIFICATION_REMINDER_DELAY = 23 * TimeUtils::HOUR;
    static constexpr int UNLIMITED_TIME = 30 * TimeUtils::MINUTE;         // of lives, from a chest
    static constexpr int TIME_FRAME_FOR_DIAMOND = 30 * TimeUtils::MINUTE; // of building that one ends

    // The player counts the garden's levels from 1 to 55; in the levels file they come after the map's.
    static constexpr int StartLevelsPrefix = 10000;
    static constexpr int LastLevelNumber = 10055;
    static constexpr int LEVEL_COUNT = LastLevelNumber - StartLevelsPrefix;
    static int convertLevelNumToLevelData(int levelToPlay) { return StartLevelsPrefix + levelToPlay; }
    static int convertLevelNumToNormal(int playedLevel) { return playedLevel - StartLevelsPrefix; }

    std::string name;
    bool enabled = false;
    int availableFromLevel = 0; // of the map, the highest one finished
    double attemptsRestore = 0; // hours until a life comes back
    double minDuration = 0;     // hours that each player gets
    // Milliseconds since 1970. A text that is no date gives no number: whatever is compared with it is false, and the garden
    // never opens.
    double startTime = TimeUtils::NEVER;
    double endTime = TimeUtils::NEVER;
    double repeatEvery = 0; // hours from one start to the next: the times above are those of the round that began last

    Date restorePeriod() const; // milliseconds; 0: no life comes back by time

    // What is missing or of another kind keeps its default.
    static BuildEventConfig parseFromObject(const nlohmann::json& object);
};
