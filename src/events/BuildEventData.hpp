#pragma once

// The player's garden as it is saved. The game has this one only: it changes here, and the next write() stores it.

#include "events/BuildEventChestConfig.hpp"
#include "events/BuildEventUpgradeObjectsConfig.hpp"

#include <limits>

template <class R> class Fields;

// An object of the garden.
struct BuildEventUpgradeObjData {
    int id = -1;
    int openStateId = -1;            // how far it has come
    bool inBuildingState = false;    // the next one is bought and being built …
    Date buyDate = TimeUtils::NEVER; // … since then

    const BuildEventUpgradeState& state() const;
    const BuildEventUpgradeState* nextState() const; // null after the last one
    Date buildEndTime() const;

    static const Fields<BuildEventUpgradeObjData>& fields();
};

struct BuildEventChestData {
    int currentId = 1;   // the player collects for this one
    int lastOpenId = -1; // none yet

    int getCurrentOpenCost() const { return BuildEventChestConfig::getChestConfigById(currentId).cost; }
    int getCurrentOpenTotalCost() const { return BuildEventChestConfig::getChestConfigById(currentId).totalCost; }
    int getPreviousOpenTotalCost() const;
    const std::vector<BuildEventChestConfig::Item>& getPreviousReward() const; // of the one opened last

    static const Fields<BuildEventChestData>& fields();
};

struct BuildEventData {
    static constexpr double NOT_COMPLETE = std::numeric_limits<double>::max();

    struct Building {
        int id;
        Date buildEndTime;

        static const Fields<Building>& fields();
    };

    bool isTutorOneShowed = false, isTutorTwoShowed = false, isTutorThreeShowed = false;
    Date welcomeLastTime = 0;                // the player was invited, or there
    double completeEventTime = NOT_COMPLETE; // no Date can hold that
    bool isEventCompleted = false;
    Date upgradeFinishedShowTime = TimeUtils::NEVER;
    bool isFarewellShowed = false;
    Date firstStartDate = TimeUtils::NEVER;
    bool isEventStarted = false;

    int lives = 5;               // those taken by running levels among them
    int reservedLives = 0;       // these, as a negative number
    Date livesTimeLeft = 0;      // since when the next one is on its way; 0: none is
    Date livesUnlimitedTime = 0; // since when levels cost none; 0: they do
    int adsWatchCount = 0;       // for a life, that day
    Date adsWatchDate = TimeUtils::NEVER;

    int currencyCount = 0;                                // suns to spend
    int totalCurrency = 0;                                // won since the beginning: they open the chests
    int maxDoneLevel = 0;                                 // garden levels won
    std::vector<BuildEventUpgradeObjData> upgradeObjects; // one for each of the table; none before the start
    std::vector<Building> objectsInProgress;              // those of them that are being built, as they were saved
    BuildEventChestData chestsData;

    // Of this run only
    bool animatePumpkins = false; // a win has brought suns that the garden hasn't shown …
    int currencyDifferent = 0;    // … so many, until the counter has shown them …
    int viewedCurrency = 0;       // … and so many of them it shows by now

    void startEvent();
    void clearProgress(); // lives and dates stay
    // What can't be, in a damaged file or after the device's clock was set back: a beginning that lies ahead counts as now.
    void mend(Date now);

    int viewCurrency() const { return currencyCount - currencyDifferent + viewedCurrency; } // what the counter shows
    void clearViewCurrency();                                                               // all of it from now on

    int getFromTotalChestCost() const; // suns collected for the current chest
    bool isNeedAnimateChest() const;   // it can be opened
    bool isOpenLastChest() const { return chestsData.lastOpenId == BuildEventChestConfig::MAX_CHEST_ID; }

    BuildEventUpgradeObjData* getObjectUpgradeData(int objectId); // null when there is none
    bool isUpgradeObjectOpen(const UpgradeObjectDependency& needed) const;
    bool canCreateButton(const BuildEventUpgradeObjData& object) const; // its next state is for sale …
    bool canBuyItem(const BuildEventUpgradeObjData& object) const;      // … and the suns suffice for it
    bool isAllUpgradesDone() const;
    int totalBuildActions() const; // states bought so far

    static const Fields<BuildEventData>& fields();
};
