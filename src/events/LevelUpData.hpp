#pragma once

// What the save data keep of the level-up event.

#include "base/TimeUtils.hpp"

#include <limits>

template <class R> class Fields;

struct LevelUpData {
    enum State { // stored
        STATE_NONE = -1,
        STATE_NORMAL, // the next welcome is due
        STATE_ACTIVE, // the chest appears on the map
        STATE_CHEST_ON_STAGE,
        STATE_CHEST_READY_TO_HIDE, // the player has reached it
        STATE_CHEST_START_HIDE,
        STATE_CHEST_HIDED,    // the player is to hear of the key
        STATE_KEY_START_SHOW, // it appears on the map
        STATE_KEY_ON_STAGE,
        STATE_KEY_FOUND, // the player has reached it in time
        STATE_KEY_START_HIDE,
        STATE_KEY_HIDED,        // the chest can be opened
        STATE_CHEST_START_OPEN, // the player has tapped it
        STATE_CHEST_READY_GAVE_BOOSTERS,
        STATE_GIFT_START_TAKE, // the gifts fly; they are the player's
        STATE_GIFT_TOOK,
        STATE_KEY_LOST, // the next key is waited for
        STATE_WAITE_NEXT_CHEST,
        STATE_KEY_START_LOST, // it vanishes from the map
        STATE_KEY_LOST_INFO   // the player is to hear of it
    };

    int levelStartNum = std::numeric_limits<int>::max(); // finished levels when this round began
    int chestState = STATE_NONE;
    int keyLevel = 0; // finished levels when the key was placed
    Date chestOpenTime = TimeUtils::NEVER;
    Date keyShowTime = TimeUtils::NEVER; // since then its time runs
    Date keyStartRestoreTime = TimeUtils::NEVER;
    bool welcomeShowed = false; // in this round

    // No rule needs them: they stay as they were saved
    int chestLevel = 0;
    int prizeSetID = std::numeric_limits<int>::min();

    static const Fields<LevelUpData>& fields();
};
