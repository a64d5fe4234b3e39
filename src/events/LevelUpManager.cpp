#include "events/LevelUpManager.hpp"

#include "app/Application.hpp"
#include "base/Fields.hpp"
#include "cloud/CloudManager.hpp"
#include "cloud/ExternalConfig.hpp"
#include "events/EventConfigs.hpp"
#include "events/SavedEvents.hpp"
#include "player/AppData.hpp"
#include "player/BonusesBank.hpp"

using nlohmann::json;
using D = LevelUpData;
using C = LevelUpConfig;

namespace {

constexpr const char* EVENT_NAME = "levelUp";
constexpr int FIRST_CHEST_DISTANCE = 2;
constexpr int ROOM_FOR_A_ROUND = 7; // levels
constexpr int PRIZE = 61;           // in the makers' statistics

int doneLevel() {
    return app().data().maxDoneLevel;
}

bool havePassed(double hours, Date since) {
    return TimeUtils::hasPassed(hours * TimeUtils::HOUR, since);
}

// A clock that was set back ends it, too.
Date timeForKey(const D& data, const C& config) {
    const Date now = TimeUtils::now();
    return now >= data.keyShowTime ? data.keyShowTime + Date(config.keyFoundDuration * TimeUtils::HOUR) - now : -1;
}

int chestLevel(const D& data) {
    const std::int64_t level = std::int64_t(data.levelStartNum) + FIRST_CHEST_DISTANCE;
    return level > AppData::LEVEL_COUNT ? 0 : int(level);
}

int keyLevel(const D& data, const C& config) {
    return int(std::min<std::int64_t>(std::int64_t(data.keyLevel) + config.levelsFoundKey, AppData::LEVEL_COUNT));
}

void placeKey(D& data, const C&) {
    data.keyLevel = doneLevel();
    data.keyShowTime = TimeUtils::now();
}

// Every way from one state to the next. What comes by itself is looked for from the top down, once for each update.
struct Way {
    int from, to;
    bool (*isDue)(const D&, const C&) = nullptr; // by itself; else somebody shows it, and says when it has been seen
    void (*enter)(D&, const C&) = nullptr;
};
constexpr int ANY = -2;
constexpr Way WAYS[] = {
    {ANY, D::STATE_ACTIVE, nullptr,
     [](D& data, const C&) {
         data.welcomeShowed = true;
         data.levelStartNum = doneLevel();
     }},
    {D::STATE_ACTIVE, D::STATE_CHEST_ON_STAGE},
    {D::STATE_CHEST_ON_STAGE, D::STATE_CHEST_READY_TO_HIDE,
     [](const D& data, const C&) { return chestLevel(data) > 0 && doneLevel() >= chestLevel(data); }, placeKey},
    {D::STATE_CHEST_READY_TO_HIDE, D::STATE_CHEST_START_HIDE},
    {D::STATE_CHEST_START_HIDE, D::STATE_CHEST_HIDED},
    {D::STATE_CHEST_HIDED, D::STATE_KEY_START_SHOW},

    {D::STATE_KEY_START_SHOW, D::STATE_KEY_ON_STAGE},
    {D::STATE_KEY_ON_STAGE, D::STATE_KEY_FOUND,
     [](const D& data, const C& config) {
         return doneLevel() >= keyLevel(data, config) && timeForKey(data, config) > 0;
     },
     [](D& data, const C&) { data.keyShowTime = TimeUtils::NEVER; }},
    {D::STATE_KEY_FOUND, D::STATE_KEY_START_HIDE},
    {D::STATE_KEY_START_HIDE, D::STATE_KEY_HIDED},

    {D::STATE_KEY_HIDED, D::STATE_CHEST_START_OPEN},
    {D::STATE_CHEST_START_OPEN, D::STATE_CHEST_READY_GAVE_BOOSTERS},
    {D::STATE_CHEST_READY_GAVE_BOOSTERS, D::STATE_GIFT_START_TAKE, nullptr,
     [](D&, const C& config) {
         app().bonusesBank().grantPack(config.gifts, {Economy::GOT, PRIZE, 1, Economy::LEVEL_MAP});
     }},
    {D::STATE_GIFT_START_TAKE, D::STATE_GIFT_TOOK},
    {D::STATE_WAITE_NEXT_CHEST, D::STATE_NORMAL,
     [](const D& data, const C& config) { return havePassed(config.chestDelay, data.chestOpenTime); },
     [](D& data, const C&) {
         data.chestOpenTime = TimeUtils::NEVER;
         data.welcomeShowed = false;
     }},
    {D::STATE_GIFT_TOOK, D::STATE_WAITE_NEXT_CHEST, [](const D&, const C&) { return true; },
     [](D& data, const C&) { data.chestOpenTime = TimeUtils::now(); }},

    // The key was not reached in time
    {D::STATE_KEY_LOST, D::STATE_CHEST_HIDED,
     [](const D& data, const C& config) { return havePassed(config.keyRestore, data.keyStartRestoreTime); }, placeKey},
    {D::STATE_KEY_ON_STAGE, D::STATE_KEY_START_LOST,
     [](const D& data, const C& config) { return timeForKey(data, config) <= 0; }},
    {D::STATE_CHEST_HIDED, D::STATE_KEY_LOST_INFO},
    {D::STATE_KEY_START_LOST, D::STATE_KEY_LOST_INFO},
    {D::STATE_KEY_LOST_INFO, D::STATE_KEY_LOST, nullptr,
     [](D& data, const C&) { data.keyStartRestoreTime = TimeUtils::now(); }},
};

} // namespace

LevelUpConfig LevelUpConfig::parseFromObject(const json& object) {
    static const Fields<C> fields = Fields<C>::ofConfig()
                                        .add("name", &C::name)
                                        .both("availableFromLevel", &C::availableFromLevel, C().availableFromLevel)
                                        .add("levelsFoundKey", &C::levelsFoundKey)
                                        .add("chestDelay", &C::chestDelay)
                                        .add("keyFoundDuration", &C::keyFoundDuration)
                                        .add("keyRestore", &C::keyRestore);
    LevelUpConfig config;
    if (!object.is_object()) return config;
    fields.read(config, object);
    config.enabled = ConfigValidator::isTrue(object, "enabled");
    config.gifts = GiftConfigParser::parseGiftFromConfig(object.value("giftConfig", json()));
    return config;
}

bool LevelUpConfig::canWork() const {
    return enabled && name == EVENT_NAME && keyFoundDuration > 0;
}

LevelUpData& LevelUpManager::data() {
    return app().data().levelUp.data;
}

// The gifts were credited before they flew: a game that ended meanwhile owes nothing. A chest that hadn't given them yet is
// opened again.
void LevelUpManager::onMake() {
    int& state = data().chestState;
    if (state == D::STATE_CHEST_READY_GAVE_BOOSTERS) state = D::STATE_CHEST_START_OPEN;
    if (state == D::STATE_GIFT_START_TAKE) state = D::STATE_GIFT_TOOK;
    auto& cloud = app().get<CloudManager>();
    cloud.maxDoneLevelUpdatedEvent.addListener<&LevelUpManager::updateEvent>(this);
    cloud.switchPlayerEvent.addListener(this, [this] {
        data() = {};
        app().data().write();
        stateChangedEvent.dispatch();
    });
}

// What has changed with time shows from the second refresh on: by then the game stands.
void LevelUpManager::refreshEventDataFromConfig() {
    LevelUpSavableData& saved = app().data().levelUp;
    if (const json& news = ExternalConfig::event("levelUp_config"); !news.is_null() && news != saved.config) {
        saved.config = news;
        app().data().write();
    }
    _config = LevelUpConfig::parseFromObject(saved.config);
    if (!std::exchange(_isEventReady, _config.canWork())) return;
    updateEvent();
}

bool LevelUpManager::isOn() const {
    return _isEventReady && doneLevel() >= _config.availableFromLevel;
}

int LevelUpManager::state() const {
    return isOn() ? data().chestState : int(D::STATE_NONE);
}

bool LevelUpManager::isHiding() const {
    return state() == D::STATE_CHEST_START_HIDE || state() == D::STATE_KEY_START_HIDE;
}
bool LevelUpManager::isMoving() const {
    constexpr int MOVING[] = {D::STATE_ACTIVE,         D::STATE_CHEST_READY_TO_HIDE, D::STATE_CHEST_START_HIDE,
                              D::STATE_KEY_START_SHOW, D::STATE_KEY_FOUND,           D::STATE_KEY_START_HIDE,
                              D::STATE_KEY_START_LOST};
    return std::find(std::begin(MOVING), std::end(MOVING), state()) != std::end(MOVING);
}

void LevelUpManager::changeState(int state) {
    const int old = data().chestState;
    const auto way = std::find_if(std::begin(WAYS), std::end(WAYS), [&](const Way& each) {
        return each.to == state && (each.from == old || each.from == ANY);
    });
    if (!isOn() || way == std::end(WAYS)) return;
    data().chestState = state;
    if (way->enter) way->enter(data(), _config);
    app().data().write(); // at the end of the step: what then stands
    stateChangedEvent.dispatch();
}

void LevelUpManager::updateEvent() {
    if (!isOn()) return;
    for (const Way& way : WAYS)
        if (way.isDue && way.from == data().chestState && way.isDue(data(), _config)) changeState(way.to);
}

bool LevelUpManager::canShowWelcomeDialog() const {
    return isOn() && !data().welcomeShowed && doneLevel() < AppData::LEVEL_COUNT - ROOM_FOR_A_ROUND;
}

bool LevelUpManager::isLevelMapIconAvailable() const {
    const int now = state();
    return now == D::STATE_KEY_START_SHOW || now == D::STATE_KEY_ON_STAGE || now == D::STATE_KEY_START_LOST ||
           now == D::STATE_KEY_LOST_INFO || now == D::STATE_KEY_LOST;
}

int LevelUpManager::getChestLevelNumber() const {
    return chestLevel(data());
}
int LevelUpManager::getKeyLevelNumber() const {
    return keyLevel(data(), _config);
}
Date LevelUpManager::getTimeForKeyEnd() const {
    return timeForKey(data(), _config);
}

bool LevelUpManager::isLevelInChestRange(int level) const {
    const int now = state();
    return (now == D::STATE_CHEST_ON_STAGE || now == D::STATE_CHEST_READY_TO_HIDE) && level >= data().levelStartNum &&
           level <= getChestLevelNumber();
}
bool LevelUpManager::isLevelInKeyRange(int level) const {
    const int now = state();
    return (now == D::STATE_KEY_ON_STAGE || now == D::STATE_KEY_FOUND) && level >= data().keyLevel &&
           level <= getKeyLevelNumber();
}
