/*
 * Gives garden lives back for a watched advertisement or for diamonds. watchAdForLive() keeps one
 * asker with its callback until RewardedAdsManager reports how it went, and answer() passes that
 * on; a purchase gets its result straight from BonusesBank.
 */
#include "events/BuildLivesController.hpp"

#include "app/Application.hpp"
#include "events/BuildEventLivesData.hpp"
#include "events/BuildEventManager.hpp"
#include "services/RewardedAdsManager.hpp"

using TimeUtils::now;

void BuildLivesController::onMake() {
    auto& ads = app().get<RewardedAdsManager>();
    ads.adsWatchedEvent.addListener(this, [this](RewardedAdsManager*, RewardedAdsManager::Type type) {
        if (type == RewardedAdsManager::AD_FOR_BUILD_LIVE) onWatched();
    });
    // Without a request waiting, answer() does nothing.
    ads.adsWatchFailedEvent.addListener(this, [this] { answer(false); });
}

bool BuildLivesController::isAdsAvailable() {
    BuildEventData& event = _manager.eventData();
    // The count belongs to the day of adsWatchDate, so it starts from 0 before it is compared with
    // the limit.
    if (!TimeUtils::isTheSameDays(event.adsWatchDate, now())) event.adsWatchCount = 0;
    return event.adsWatchCount < BuildEventConfig::WACH_ADS_FOR_LIVES_ALLOWED &&
           app().get<AdManager>().isRewardedAdAvailable();
}

void BuildLivesController::watchAdForLive(Object* owner, std::function<void(bool)> then) {
    _asker = owner;
    _answer = std::move(then);
    app().get<RewardedAdsManager>().tryToShowRewardedAd(RewardedAdsManager::AD_FOR_BUILD_LIVE,
                                                        RewardedAdsManager::REWARD_AD_LOCATION_BUILD);
}

void BuildLivesController::onWatched() {
    BuildEventData& event = _manager.eventData();
    // Repeated here because midnight may pass between the offer and the end of the advertisement.
    if (!TimeUtils::isTheSameDays(event.adsWatchDate, now())) event.adsWatchCount = 0;
    ++event.adsWatchCount;
    event.adsWatchDate = now();
    _manager.livesData().renewLives(false);
    answer(true);
}

void BuildLivesController::answer(bool isWatched) {
    // Emptied before the call, so that the callback may ask for another advertisement without
    // losing its new callback, and a second report finds nothing to answer.
    const auto tell = std::exchange(_answer, nullptr);
    if (tell && _asker) tell(isWatched);
}

void BuildLivesController::buyLivesForDiamonds(Object* owner, std::function<void(BonusesBank::Answer)> then) {
    // The price is the same however many lives are missing; itemCount holds just the missing ones.
    const BonusesBank::Purchase refill{.diamonds = BuildEventConfig::LIVES_REFILL_PRICE,
                                       .item = Economy::LIVES,
                                       .itemCount =
                                           BuildEventConfig::LIVES_MAX_COUNT - _manager.livesData().livesCount(),
                                       .place = Economy::BUILD_LIVES};
    app().bonusesBank().spend(refill, owner, [this, then = std::move(then)](BonusesBank::Answer answer) {
        // Lives come before the callback, which can then already show them.
        if (answer == BonusesBank::Answer::paid) _manager.livesData().renewLives(true);
        then(answer);
    });
}
