#include "events/BuildEventLivesData.hpp"

#include "events/BuildEventManager.hpp"

using TimeUtils::now;

namespace {
constexpr int MOST = BuildEventConfig::LIVES_MAX_COUNT;
}

BuildEventData& BuildEventLivesData::event() const {
    return _manager.eventData();
}

int BuildEventLivesData::livesCount() const {
    return event().lives + event().reservedLives;
}

bool BuildEventLivesData::areLivesFull() const {
    return livesCount() >= MOST;
}

bool BuildEventLivesData::isRefilledByTime() const {
    return _manager.config().restorePeriod() > 0;
}

Date BuildEventLivesData::getTimeForRenewLives() const {
    if (!event().livesTimeLeft || !isRefilledByTime()) return 0;
    return std::max<Date>(0, event().livesTimeLeft + _manager.config().restorePeriod() - now());
}

Date BuildEventLivesData::getTimeForRestoreAllLives() const {
    const int others = std::max(0, MOST - livesCount() - 1);
    return getTimeForRenewLives() + others * _manager.config().restorePeriod();
}

bool BuildEventLivesData::isUnlimitedAvailable() const {
    const Date start = event().livesUnlimitedTime;
    return start && start <= now() && now() <= start + BuildEventConfig::UNLIMITED_TIME;
}

Date BuildEventLivesData::getUnlimitedLeftTime() const {
    return isUnlimitedAvailable() ? event().livesUnlimitedTime + BuildEventConfig::UNLIMITED_TIME - now() : 0;
}

void BuildEventLivesData::reserveOneLive() {
    if (isUnlimitedAvailable()) return;
    if (areLivesFull()) event().livesTimeLeft = now();
    event().reservedLives = std::max(event().reservedLives - 1, -MOST);
    catchUp();
    save();
}

void BuildEventLivesData::releaseAndCloseLives() {
    event().reservedLives = std::min(event().reservedLives + 1, 0);
    closeLives();
}

void BuildEventLivesData::closeLives() {
    event().lives = std::clamp(livesCount(), 0, MOST);
    event().reservedLives = 0;
}

void BuildEventLivesData::checkForLifeTimeTracking() {
    closeLives();
    onActivateCheckLives();
}

void BuildEventLivesData::onActivateCheckLives() {
    event().mend(now());
    if (event().livesUnlimitedTime && !isUnlimitedAvailable()) event().livesUnlimitedTime = 0;
    catchUp();
    save();
}

void BuildEventLivesData::catchUp() {
    if (_nextLife) _nextLife->destroy();
    if (areLivesFull() || !isRefilledByTime()) return;
    const Date period = _manager.config().restorePeriod();
    if (const Date periods = (now() - event().livesTimeLeft) / period; periods > 0) {
        event().livesTimeLeft += periods * period;
        addLives(int(std::min<Date>(periods, MOST)));
    }
    if (areLivesFull()) return;
    // The calendar decides, not the clock of the pictures: it looks again when it comes too early.
    const Date wait = std::min<Date>(getTimeForRenewLives(), TimeUtils::DAY);
    _nextLife = addDelayedCall(double(wait) / 1000, [this] {
        catchUp();
        save();
    });
}

void BuildEventLivesData::addLives(int count) {
    event().lives = std::min(event().lives + count, MOST - event().reservedLives);
}

void BuildEventLivesData::fill() {
    event().lives = MOST;
    event().reservedLives = 0;
    event().livesTimeLeft = 0;
}

void BuildEventLivesData::renewLives(bool all) {
    all ? fill() : addLives(1);
    save();
}

void BuildEventLivesData::setUnlimitedTime(bool updatesCounters) {
    fill();
    event().livesUnlimitedTime = now();
    if (updatesCounters) save();
}

void BuildEventLivesData::save() {
    _manager.saveData();
    livesUpdated.dispatch();
}
