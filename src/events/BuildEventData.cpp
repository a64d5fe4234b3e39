#include "events/BuildEventData.hpp"

#include "base/Fields.hpp"
#include "events/BuildEventConfig.hpp"

#include <algorithm>

using TimeUtils::NEVER;

const BuildEventUpgradeState& BuildEventUpgradeObjData::state() const {
    return *BuildEventUpgradeObjectsConfig::find(id)->getStateById(openStateId);
}

const BuildEventUpgradeState* BuildEventUpgradeObjData::nextState() const {
    return BuildEventUpgradeObjectsConfig::find(id)->getStateById(openStateId + 1);
}

Date BuildEventUpgradeObjData::buildEndTime() const {
    return buyDate + Date(state().buildTime) * 1000;
}

int BuildEventChestData::getPreviousOpenTotalCost() const {
    return lastOpenId < 1 ? 0 : BuildEventChestConfig::getChestConfigById(lastOpenId).totalCost;
}

const std::vector<BuildEventChestConfig::Item>& BuildEventChestData::getPreviousReward() const {
    return BuildEventChestConfig::getChestConfigById(lastOpenId).reward;
}

void BuildEventData::startEvent() {
    clearProgress();
    isEventStarted = true;
    firstStartDate = welcomeLastTime = TimeUtils::now();
    for (const auto& object : BuildEventUpgradeObjectsConfig::objectsConfig())
        upgradeObjects.push_back({object.id, object.states.front().id});
}

void BuildEventData::clearProgress() {
    maxDoneLevel = currencyCount = totalCurrency = currencyDifferent = 0;
    chestsData = {};
    adsWatchCount = 0;
    adsWatchDate = upgradeFinishedShowTime = NEVER;
    completeEventTime = NOT_COMPLETE;
    isTutorOneShowed = isTutorTwoShowed = isTutorThreeShowed = isFarewellShowed = isEventCompleted = false;
    upgradeObjects.clear();
}

void BuildEventData::mend(Date now) {
    constexpr int MOST_LIVES = BuildEventConfig::LIVES_MAX_COUNT, MOST_SUNS = 1'000'000;
    for (Date* moment : {&welcomeLastTime, &upgradeFinishedShowTime, &firstStartDate, &livesTimeLeft,
                         &livesUnlimitedTime, &adsWatchDate})
        *moment = std::clamp<Date>(*moment, 0, now);
    if (completeEventTime < NOT_COMPLETE) completeEventTime = std::clamp<double>(completeEventTime, 0, double(now));
    reservedLives = std::clamp(reservedLives, -MOST_LIVES, 0);
    lives = std::clamp(lives, 0, MOST_LIVES - reservedLives);
    currencyCount = std::clamp(currencyCount, 0, MOST_SUNS);
    totalCurrency = std::clamp(totalCurrency, 0, MOST_SUNS);
    maxDoneLevel = std::clamp(maxDoneLevel, 0, BuildEventConfig::LEVEL_COUNT);
    chestsData.lastOpenId = std::clamp(chestsData.lastOpenId, -1, BuildEventChestConfig::MAX_CHEST_ID);
    chestsData.currentId = std::clamp(chestsData.lastOpenId + 1, 1, BuildEventChestConfig::MAX_CHEST_ID);
    std::erase_if(upgradeObjects, [](auto& object) { return !BuildEventUpgradeObjectsConfig::find(object.id); });
    for (BuildEventUpgradeObjData& object : upgradeObjects) {
        object.openStateId =
            std::clamp(object.openStateId, 1, BuildEventUpgradeObjectsConfig::find(object.id)->states.back().id);
        object.inBuildingState &= object.nextState() != nullptr;
        object.buyDate = std::clamp<Date>(object.buyDate, 0, now);
    }
}

void BuildEventData::clearViewCurrency() {
    currencyDifferent = viewedCurrency = 0;
    animatePumpkins = false;
}

int BuildEventData::getFromTotalChestCost() const {
    return totalCurrency - chestsData.getPreviousOpenTotalCost();
}

bool BuildEventData::isNeedAnimateChest() const {
    return totalCurrency >= chestsData.getCurrentOpenTotalCost() && !isOpenLastChest();
}

BuildEventUpgradeObjData* BuildEventData::getObjectUpgradeData(int objectId) {
    const auto it = std::ranges::find(upgradeObjects, objectId, &BuildEventUpgradeObjData::id);
    return it == upgradeObjects.end() ? nullptr : &*it;
}

bool BuildEventData::isUpgradeObjectOpen(const UpgradeObjectDependency& needed) const {
    return std::ranges::any_of(upgradeObjects, [&](auto& object) {
        return object.id == needed.objectId && object.openStateId >= needed.upgradeId;
    });
}

bool BuildEventData::canCreateButton(const BuildEventUpgradeObjData& object) const {
    const BuildEventUpgradeState* next = object.nextState();
    return next && !object.inBuildingState && maxDoneLevel >= next->level && isUpgradeObjectOpen(next->dependency);
}

bool BuildEventData::canBuyItem(const BuildEventUpgradeObjData& object) const {
    const BuildEventUpgradeState* next = object.nextState();
    return next && next->cost <= currencyCount;
}

bool BuildEventData::isAllUpgradesDone() const {
    return std::ranges::all_of(BuildEventUpgradeObjectsConfig::objectsConfig(), [this](auto& object) {
        return isUpgradeObjectOpen({object.id, object.states.back().id});
    });
}

int BuildEventData::totalBuildActions() const {
    int count = 0;
    for (const auto& object : upgradeObjects)
        count += object.openStateId > 1 ? object.openStateId - 1 : int(object.inBuildingState);
    return count;
}

const Fields<BuildEventUpgradeObjData>& BuildEventUpgradeObjData::fields() {
    using D = BuildEventUpgradeObjData;
    static const Fields<D> fields = Fields<D>()
                                        .both("id", &D::id, -1)
                                        .both("openStateId", &D::openStateId, -1)
                                        .add("inBuildingState", &D::inBuildingState)
                                        .both("buyDate", &D::buyDate, NEVER);
    return fields;
}

const Fields<BuildEventChestData>& BuildEventChestData::fields() {
    using D = BuildEventChestData;
    static const Fields<D> fields =
        Fields<D>().both("currentId", &D::currentId, 1).both("lastOpenId", &D::lastOpenId, -1);
    return fields;
}

const Fields<BuildEventData::Building>& BuildEventData::Building::fields() {
    static const Fields<Building> fields =
        Fields<Building>().add("id", &Building::id).add("buildEndTime", &Building::buildEndTime);
    return fields;
}

const Fields<BuildEventData>& BuildEventData::fields() {
    using D = BuildEventData;
    static const Fields<D> fields = Fields<D>()
                                        .add("isTutorOneShowed", &D::isTutorOneShowed)
                                        .add("isTutorTwoShowed", &D::isTutorTwoShowed)
                                        .add("isTutorThreeShowed", &D::isTutorThreeShowed)
                                        .add("welcomeLastTime", &D::welcomeLastTime)
                                        .both("completeEventTime", &D::completeEventTime, NOT_COMPLETE)
                                        .add("isEventCompleted", &D::isEventCompleted)
                                        .both("upgradeFinishedShowTime", &D::upgradeFinishedShowTime, NEVER)
                                        .add("isFarewellShowed", &D::isFarewellShowed)
                                        .both("firstStartDate", &D::firstStartDate, NEVER)
                                        .add("isEventStarted", &D::isEventStarted)
                                        .both("lives", &D::lives, BuildEventConfig::LIVES_MAX_COUNT)
                                        .add("reservedLives", &D::reservedLives)
                                        .add("livesTimeLeft", &D::livesTimeLeft)
                                        .add("livesUnlimitedTime", &D::livesUnlimitedTime)
                                        .add("adsWatchCount", &D::adsWatchCount)
                                        .both("adsWatchDate", &D::adsWatchDate, NEVER)
                                        .add("currencyCount", &D::currencyCount)
                                        .add("totalCurrency", &D::totalCurrency)
                                        .add("maxDoneLevel", &D::maxDoneLevel)
                                        .add("upgradeObjects", &D::upgradeObjects)
                                        .add("objectsInProgress", &D::objectsInProgress)
                                        .add("chestsData", &D::chestsData);
    return fields;
}
