/*
 * Runs the chest event by the device's clock. Once refreshEventDataFromConfig() has accepted a
 * configuration, now() works out the round afresh at each call, and the questions about levels and
 * icons build on it. Progress lives in the save data: CheckIteration() clears the levels of
 * another round, startLevel() notes the slot to which the victory and failure calls later refer,
 * and openChest() turns keys into prizes.
 */
#include "events/ChestEventManager.hpp"

#include "app/Application.hpp"
#include "base/Fields.hpp"
#include "cloud/ExternalConfig.hpp"
#include "events/ChestEventData.hpp"
#include "player/AppData.hpp"
#include "player/BonusesBank.hpp"
#include "rules/levels/LevelsFile.hpp"

using TimeUtils::HOUR;

namespace {

ChestEventSavableData& saved() {
    return app().data().chestEventData;
}

void save() {
    app().data().write();
}

EventLevelData* lastPlayed() { // null before the first one
    const int slot = saved().lastPlayedEventLevelIndex;
    return slot < 0 ? nullptr : &saved().levelsData[size_t(slot)];
}

// What is left of so many hours since then. A moment that can't be read, or lies ahead, holds nobody up.
Date rest(const std::string& since, double hours) {
    const std::optional<Date> then = TimeUtils::fromIso(since);
    // Half an hour into a wait of two hours, 90 minutes are left. After three hours the difference
    // would be minus one hour, which max() makes 0.
    const Date passed = then ? TimeUtils::now() - *then : -1;
    return passed < 0 ? 0 : std::max(Date(hours * HOUR) - passed, Date(0));
}

bool isLevel(int num) {
    return (num >= 1 && num <= LevelsFile::LAST_MAP_LEVEL) ||
           (num >= LevelsFile::FIRST_EVENT_LEVEL && num <= LevelsFile::LAST_EVENT_LEVEL);
}

} // namespace

const Fields<ChestEventConfig>& ChestEventConfig::fields() {
    using C = ChestEventConfig;
    static const Fields<C> fields = Fields<C>::ofConfig()
                                        .date("startTime", &C::startTime)
                                        .add("duration", &C::duration)
                                        .add("delay", &C::delay)
                                        .add("availableFromLevel", &C::availableFromLevel)
                                        .add("levelsId", &C::levelsId)
                                        .add("levels_delay", &C::levels_delay)
                                        .add("level_repeats", &C::level_repeats)
                                        .add("chests_delay", &C::chests_delay);
    return fields;
}

bool ChestEventConfig::canWork() const {
    // What the other methods rely on: a start that can be read, as it is dereferenced later; a
    // delay above -duration, so that the period stays positive and can divide; and whole groups of
    // three levels, so that no round mixes two groups.
    return TimeUtils::fromIso(startTime) && duration > 0 && delay > -duration && !levelsId.empty() &&
           levelsId.size() % LevelsPerEvent == 0 && std::all_of(levelsId.begin(), levelsId.end(), isLevel);
}

const OneChestData& OneChestData::of(int chest) {
    static const OneChestData CHESTS[] = {
        {1, {{Bomb1Id, 1}, {MittenId, 1}}, 51},
        {2, {{Bomb1Id, 1}, {Bomb2Id, 1}, {MittenId, 1}, {DiamondId, 3}}, 52},
        {3, {{Bomb1Id, 1}, {Bomb2Id, 1}, {Bomb3Id, 1}, {MittenId, 1}, {DiamondId, 5}}, 53},
    };
    // The index isn't checked: callers must keep to 0 to 2.
    return CHESTS[chest];
}

void ChestEventManager::refreshEventDataFromConfig() {
    ChestEventConfig config{};
    // Read into a local first: a configuration that fails leaves the old _config and _start in
    // place, while _isReady tells now() that there is no round.
    _isReady = Stored::read(ExternalConfig::event("chest_event_config"), config) && config.canWork();
    if (!_isReady) return;
    _config = std::move(config);
    _start = *TimeUtils::fromIso(_config.startTime);
    // Comes last, so that listeners who ask at once get answers from the new configuration.
    EventDataChanged.dispatch();
}

// The window's last moment still belongs to it.
ChestEventManager::Round ChestEventManager::now() const {
    constexpr int SECOND = 1000;
    const auto inSeconds = [](Date time) { return time / SECOND * SECOND; };
    const Date passed = TimeUtils::now() - _start;
    // Before the first round, -passed is the time until it starts.
    if (!_isReady || passed < 0) return {0, 0, false, 0, -passed, false};
    const Date window = Date(_config.duration) * HOUR, period = window + Date(_config.delay) * HOUR;
    // With a window of 48 hours and a delay of 24, the period is 72. After 100 hours the place is
    // 28: round 2, open, 20 hours left, 44 until the next. The icon would stay until place 66.
    const Date place = passed % period;
    return {.number = int(passed / period) + 1,
            .start = _start + passed - place,
            .isOpen = place <= window,
            .left = inSeconds(std::max(window - place, Date(0))),
            .untilNext = inSeconds(period - place),
            .isShown = place < window + ChestEventConfig::IconDisableAfterHours * HOUR};
}

bool ChestEventManager::isAvailable() const {
    return now().isShown && app().data().maxDoneLevel >= _config.availableFromLevel;
}

// Another event counts its rounds from 1 again, and may stand in the same one.
void ChestEventManager::CheckIteration() {
    if (!_isReady) return; // called off while its icon is on the map
    const Round round = now();
    // Levels without a readable date don't count. The reset clears the dates, so it isn't repeated
    // at the next call.
    const bool isOfAnother = std::ranges::any_of(saved().levelsData, [&](const EventLevelData& level) {
        const std::optional<Date> played = TimeUtils::fromIso(level.lastPlayTime);
        return played && *played < round.start;
    });
    if (round.number == saved().lastIterationPlay && !isOfAnother) return;
    saved().lastIterationPlay = round.number;
    saved().levelsData = ChestEventSavableData().levelsData;
    save();
}

int ChestEventManager::levelNum(int slot) const {
    // Round 2 begins at index 3; with six levels in the list, round 3 is back at 0. Before the
    // first round max() keeps the index from going negative. The list must not be empty here, or
    // the remainder would divide by zero.
    const size_t first = size_t(std::max(CurrentIteration() - 1, 0)) * ChestEventConfig::LevelsPerEvent;
    return _config.levelsId[(first + size_t(slot)) % _config.levelsId.size()];
}

IconStates ChestEventManager::GetLevelIconState(int slot) const {
    const EventLevelData& level = saved().levelsData[size_t(slot)];
    const Round round = now();
    // The order matters: a closed window disables even a won level, and a win is asked for before
    // the tries, as it may have used up the last one.
    if (!round.isOpen) return IconStates::Disable;
    if (level.isCompleted) return IconStates::Done;
    if (level.playCount >= _config.level_repeats) return IconStates::Disable;
    const Date wait = GetTimeForStartLevel(slot);
    if (wait == 0) return IconStates::Active;
    // A countdown is shown only if it ends within the window: three hours to wait with two left
    // gives Disable.
    return wait <= round.left ? IconStates::DisableAndTimer : IconStates::Disable;
}

bool ChestEventManager::isHaveOneActiveLevel() const {
    for (int slot = 0; slot < ChestEventConfig::LevelsPerEvent; ++slot)
        if (GetLevelIconState(slot) == IconStates::Active) return true;
    return false;
}

Date ChestEventManager::GetTimeForStartLevel(int slot) const {
    return rest(saved().levelsData[size_t(slot)].lastPlayTime, _config.levels_delay);
}

// Doesn't check whether the level may be played; that is for the caller to ask with
// GetLevelIconState(). The try is saved before the level begins, so quitting the game doesn't
// bring it back.
LevelRun ChestEventManager::startLevel(int slot) {
    ChestEventSavableData& data = saved();
    EventLevelData& level = data.levelsData[size_t(slot)];
    level.lastPlayTime = TimeUtils::toIso(TimeUtils::now());
    ++level.playCount;
    data.isEventLevelLaunched = true;
    data.lastIterationPlay = CurrentIteration();
    data.lastPlayedEventLevelIndex = slot;
    save();
    return {levelNum(slot), GameMode::CHEST_EVENT};
}

bool ChestEventManager::isFirstTry() {
    const EventLevelData* level = lastPlayed();
    // startLevel() has already counted the current try, so the first one reads 1, not 0.
    return !level || level->playCount <= 1;
}

void ChestEventManager::SetLevelVictory(int score) {
    EventLevelData* level = lastPlayed();
    if (!level) return;
    // exchange() hands back the old value, so another win of the same level brings no key, though
    // its time and score are still renewed.
    if (!std::exchange(level->isCompleted, true)) ++saved().goldKeysCount;
    level->lastPlayTime = TimeUtils::toIso(TimeUtils::now());
    level->currentScore = score;
    save();
}

void ChestEventManager::SetTimeForLevelFailure() {
    EventLevelData* level = lastPlayed();
    if (!level) return;
    // The wait for the next try now counts from the end of this one, not from its start.
    level->lastPlayTime = TimeUtils::toIso(TimeUtils::now());
    save();
}

Date ChestEventManager::GetTimeForOpenChest(int chest) const {
    return rest(saved().chestsData[size_t(chest)].lastOpenTime, _config.chests_delay);
}

bool ChestEventManager::canOpenChest(int chest) const {
    return _isReady && KeysCount() >= OneChestData::of(chest).keys && GetTimeForOpenChest(chest) == 0;
}

// Callers must have asked canOpenChest(), since neither keys nor time are checked here. The
// opening time is set first, so the save in setKeysCount() covers it together with the keys, and
// listeners to the key events find the chest already waiting.
void ChestEventManager::openChest(int chest) {
    const OneChestData& data = OneChestData::of(chest);
    saved().chestsData[size_t(chest)].lastOpenTime = TimeUtils::toIso(TimeUtils::now());
    setKeysCount(KeysCount() - data.keys);
    app().bonusesBank().grantPack(
        data.prizes, {Economy::SPENT, Economy::KEY, data.keys, Economy::CHEST_DIALOG, data.economyPtype, 1});
}

int ChestEventManager::KeysCount() {
    return saved().goldKeysCount;
}

void ChestEventManager::setKeysCount(int count) {
    // Dispatched while the old count still stands, so listeners can read it with KeysCount().
    // EventKeysChanged follows once the new one is saved, also when the count has grown or stayed
    // the same.
    if (count < KeysCount()) EventDecreasingKeys.dispatch();
    saved().goldKeysCount = count;
    save();
    EventKeysChanged.dispatch();
}
