#include "events/BuildEventManager.hpp"

#include "app/Absence.hpp"
#include "app/Application.hpp"
#include "cloud/ExternalConfig.hpp"
#include "cloud/ParseLog.hpp"
#include "events/BuildEventLivesData.hpp"
#include "events/BuildEventNotificationManager.hpp"
#include "events/BuildLivesController.hpp"
#include "events/EventConfigs.hpp"
#include "events/SavedEvents.hpp"
#include "player/AppData.hpp"
#include "player/BonusesBank.hpp"
#include "screens/ScreenManager.hpp"
#include "sound/SoundManager.hpp"

using TimeUtils::now;

namespace {

constexpr int ALMOST_NOW = 500; // ms: so close to its end a building is finished
constexpr const char* HAMMER = "XmasFairBuildS";
enum CurrencyType { DIAMONDS = 1, SUNS = 20 };
enum BuildingState { BOUGHT = 1, FINISHED };

// What is read anew would change under the eyes of whoever plays.
bool isBeingPlayed() {
    const ScreenManager& screens = app().screens();
    const Screen* screen = screens.currentScreen();
    if (!screen) return screens.isChangingProcess();
    return screen->name() != ScreenNames::MAIN_MENU && screen->name() != ScreenNames::LEVEL_PACK;
}

} // namespace

void BuildEventManager::onMake() {
    _livesData = make<BuildEventLivesData>(*this);
    _livesController = make<BuildLivesController>(*this);
    _notifications = make<BuildEventNotificationManager>(*this);
    app().get<Absence>().onActivatedEvent.addListener(this, [this] { _livesData->onActivateCheckLives(); });
}

void BuildEventManager::onDestroy() {
    _notifications.reset();
    _livesController.reset();
    _livesData.reset();
}

BuildEventData& BuildEventManager::eventData() const {
    return app().data().buildEvent.data;
}

void BuildEventManager::saveData() {
    BuildEventData& event = eventData();
    event.objectsInProgress.clear();
    for (const auto& object : event.upgradeObjects)
        if (object.inBuildingState) event.objectsInProgress.push_back({object.id, object.buildEndTime()});
    app().data().write();
}

void BuildEventManager::refreshEventDataFromConfig() {
    if (!isBeingPlayed()) readConfig(ExternalConfig::event("build_event_config"));
    checkToCompleteEvent();
}

void BuildEventManager::readConfig(const nlohmann::json& received) {
    BuildEventSavedData& saved = app().data().buildEvent;
    const auto nameOf = [](const nlohmann::json& config) { return BuildEventConfig::parseFromObject(config).name; };
    if (received.is_object()) {
        if (saved.config.is_object() && nameOf(received) != nameOf(saved.config)) saved = {}; // another garden
        if (!saved.config.is_object() || ConfigValidator::isTrue(received, "rewrite", true)) saved.config = received;
    }
    _config = BuildEventConfig::parseFromObject(saved.config);
    saved.data.mend(now());
    const bool isOfEarlierTime = saved.data.completeEventTime < _config.startTime;
    const bool isToEmpty = received.is_object() && ConfigValidator::isTrue(received, "resetSave");
    const bool isThereMore = !saved.data.isAllUpgradesDone(); // an update has added something
    if (isOfEarlierTime && (isToEmpty || isThereMore)) saved.data.clearProgress();
    _isEventReady = saved.config.is_object() && (_isEventReady || isEnabled());
    if (canShowBuildEventIcon()) saved.data.isFarewellShowed = false; // it has come back
    saveData();
}

bool BuildEventManager::isEnabled() const {
    return _config.enabled && _config.name == BuildEventConfig::EVENT_NAME;
}

bool BuildEventManager::isOpen() const {
    return isEnabled() && _isEventReady && _config.startTime <= now() && now() < getEndTimeWithMinDuration();
}

bool BuildEventManager::isAvailableByLevel() const {
    return app().data().maxDoneLevel >= _config.availableFromLevel;
}

// Who starts late still gets the shortest time that the makers grant.
double BuildEventManager::getEndTimeWithMinDuration() const {
    const BuildEventData& event = eventData();
    const double shortest = _config.minDuration * TimeUtils::HOUR, end = _config.endTime;
    double start = double(event.firstStartDate);
    if (!event.isEventStarted) {
        start = double(now());
        if (!(_config.startTime <= start && start < end)) return end;
    }
    return end - start < shortest ? start + shortest : end;
}

Date BuildEventManager::timeLeftMs() const {
    return isOpen() && isAvailableByLevel() ? Date(getEndTimeWithMinDuration()) - now() : 0;
}

bool BuildEventManager::isEventEnded() const {
    return eventData().isEventStarted && now() > getEndTimeWithMinDuration();
}

bool BuildEventManager::isEventClosed() const {
    return now() > eventData().completeEventTime + TimeUtils::HOUR;
}

bool BuildEventManager::canShowBuildEventIcon() const {
    return isOpen() && !isEventClosed();
}

bool BuildEventManager::canShowWelcomeDialog() const {
    if (timeLeftMs() <= 0) return false;
    const BuildEventData& event = eventData();
    return !event.isEventStarted ||
           (TimeUtils::hasPassed(BuildEventConfig::WELCOME_SHOW_DELAY, event.welcomeLastTime) &&
            !canShowUpgradeFinishedDialog());
}

bool BuildEventManager::canShowUpgradeFinishedDialog() const {
    const BuildEventData& event = eventData();
    if (timeLeftMs() <= 0 || !TimeUtils::hasPassed(TimeUtils::DAY, event.upgradeFinishedShowTime)) return false;
    return std::ranges::any_of(event.upgradeObjects,
                               [](auto& object) { return object.inBuildingState && object.buildEndTime() <= now(); });
}

bool BuildEventManager::canShowFarewellDialog() const {
    const BuildEventData& event = eventData();
    return isEnabled() && _isEventReady && event.isEventStarted && !event.isFarewellShowed &&
           (isEventEnded() || isEventClosed());
}

void BuildEventManager::setEventStart() {
    if (!isEnabled() || !_isEventReady || eventData().isEventStarted) return;
    eventData().startEvent();
    saveData();
    stateChangedEvent.dispatch();
}

void BuildEventManager::setLastShowWelcomeDialog() {
    eventData().welcomeLastTime = now();
    saveData();
}

void BuildEventManager::setLastShowUpgradeFinishedDialog() {
    eventData().upgradeFinishedShowTime = now();
    saveData();
}

void BuildEventManager::setFarewellShowed() {
    eventData().isFarewellShowed = true;
    saveData();
}

void BuildEventManager::checkForSaveCompatibility() {
    BuildEventData& event = eventData();
    if (event.upgradeObjects.empty()) event.startEvent();
    for (const auto& object : BuildEventUpgradeObjectsConfig::objectsConfig())
        if (!event.getObjectUpgradeData(object.id))
            event.upgradeObjects.push_back({object.id, object.states.front().id});
    saveData();
}

void BuildEventManager::checkToCompleteEvent() {
    BuildEventData& event = eventData();
    if (event.isEventCompleted || !event.isAllUpgradesDone()) return;
    event.isEventCompleted = true;
    event.completeEventTime = double(now());
    saveData();
}

bool BuildEventManager::buyItem(int objectId) {
    BuildEventData& event = eventData();
    BuildEventUpgradeObjData* object = event.getObjectUpgradeData(objectId);
    if (!object || !event.canCreateButton(*object) || !event.canBuyItem(*object)) return false;
    const BuildEventUpgradeState& next = *object->nextState();
    object->inBuildingState = true;
    object->buyDate = now();
    event.currencyCount -= next.cost;
    event.clearViewCurrency();
    saveData();
    currencyViewChanged.dispatch(event.viewCurrency());
    ParseLog::logDecorationEvent({next.logName, SUNS, next.cost, BOUGHT, event.maxDoneLevel + 1});
    return true;
}

bool BuildEventManager::isFinishedBuilding(int objectId) const {
    const BuildEventUpgradeObjData* object = eventData().getObjectUpgradeData(objectId);
    return object && object->inBuildingState && object->buildEndTime() < now() + ALMOST_NOW;
}

int BuildEventManager::getSpeedUpPrice(int objectId) const {
    const BuildEventUpgradeObjData* object = eventData().getObjectUpgradeData(objectId);
    if (!object || !object->inBuildingState) return 0;
    if (std::string(object->state().logName) == BuildEventUpgradeObjectsConfig::TriggerFreeSpeedUp) return 0;
    constexpr int STEP = BuildEventConfig::TIME_FRAME_FOR_DIAMOND;
    return int(std::max<Date>(0, object->buildEndTime() - now() + STEP - 1) / STEP);
}

void BuildEventManager::endBuilding(int objectId, int diamonds) {
    BuildEventData& event = eventData();
    BuildEventUpgradeObjData* object = event.getObjectUpgradeData(objectId);
    if (!object || !object->inBuildingState) return;
    object->inBuildingState = false;
    ++object->openStateId;
    stopLoopedBuildingSound(false);
    saveData();
    ParseLog::logDecorationEvent({object->state().logName, DIAMONDS, diamonds, FINISHED, event.maxDoneLevel + 1});
    checkToCompleteEvent();
}

void BuildEventManager::playLoopedBuildingSound() {
    constexpr double FIRST = 3, EVERY = 2; // seconds
    if (_hammering) return;
    _hammering = addDelayedCall(FIRST, [this] {
        const auto strike = [] { app().snd().playSound(HAMMER); };
        strike();
        _hammering = addDelayedCall(EVERY, strike, 0);
    });
}

void BuildEventManager::stopLoopedBuildingSound(bool stopAnyway) {
    const bool isBuilding = std::ranges::any_of(eventData().upgradeObjects, &BuildEventUpgradeObjData::inBuildingState);
    if (!_hammering || (!stopAnyway && isBuilding)) return;
    _hammering->destroy();
    app().snd().stopSound(HAMMER);
}

void BuildEventManager::addViewCurrency(int suns) {
    eventData().viewedCurrency += suns;
    currencyViewChanged.dispatch(eventData().viewCurrency());
}

void BuildEventManager::openChest() {
    BuildEventData& event = eventData();
    if (!event.isNeedAnimateChest()) return;
    BuildEventChestData& chests = event.chestsData;
    chests.lastOpenId = chests.currentId;
    chests.currentId = std::min(chests.currentId + 1, BuildEventChestConfig::MAX_CHEST_ID);
    Rewards goods;
    for (const auto& [bonusName, count] : chests.getPreviousReward()) {
        if (const Good* good = Goods::find(&Good::bonusName, bonusName))
            goods.push_back({good->id, count});
        else
            _livesData->setUnlimitedTime(false);
    }
    saveData();
    app().bonusesBank().grantPack(goods,
                                  {Economy::GOT, Economy::BUILD_CHEST + chests.lastOpenId, 1, Economy::BUILD_MAP});
}

void BuildEventManager::bookWin(int levelNum, int suns, bool isAgain) {
    BuildEventData& event = eventData();
    if (!isAgain) event.clearViewCurrency();
    const int added = suns - event.currencyDifferent;
    event.currencyDifferent = suns;
    event.currencyCount += added;
    event.totalCurrency += added;
    event.maxDoneLevel = std::max(event.maxDoneLevel, levelNum);
    event.animatePumpkins = true;
    _livesData->releaseAndCloseLives();
    saveData();
}

void BuildEventManager::bookLoss() {
    _livesData->closeLives();
    saveData();
}
