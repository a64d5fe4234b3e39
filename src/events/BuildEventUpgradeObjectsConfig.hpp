#pragma once

// What can be built in the garden: five objects, each with its states, one bought after the other.

#include "base/Geometry.hpp"
#include "base/TimeUtils.hpp"

#include <string>
#include <vector>

// Another object that must have come so far.
struct UpgradeObjectDependency {
    int objectId = 1, upgradeId = 1; // the first object always has: no condition
};

struct BuildEventUpgradeState {
    int id;               // from 1 on
    int cost;             // suns, to buy it
    int level;            // garden levels that must be won before
    const char* resource; // its movie in the garden's library
    const char* logName;  // in the makers' statistics
    int buildTime;        // seconds from here to the next one
    UpgradeObjectDependency dependency = {};
};

struct BuildEventUpgradeObjectsConfig {
    static constexpr const char* FinalShareImageName = "card7"; // of the whole garden, when all is built
    static constexpr int TutorialMainObjectId = 1;
    static constexpr int TutorialThreeObjectId = 2;
    static constexpr const char* TriggerFreeSpeedUp = "florim_egg_0"; // to leave this state takes no diamonds
    static constexpr const char* UPGRADE_SOUND = "XmasFairUpgradeS";  // of every new state

    int id;
    const char* name;
    Point position;             // from the middle of the garden, design units
    Point buyButtonPosition;    // from there: of the button and the countdown
    Point positionPopUp;        // from there: of what it has to say
    const char* shareImageName; // the card that comes with its last state
    std::vector<BuildEventUpgradeState> states;

    static const std::vector<BuildEventUpgradeObjectsConfig>& objectsConfig(); // in the order in which they are drawn
    static const BuildEventUpgradeObjectsConfig* find(int id);                 // null when there is none
    static int priceOfAll(); // suns: so many the garden's levels bring, and the last chest opens with them

    const BuildEventUpgradeState* getStateById(int stateId) const; // null when there is none
};
