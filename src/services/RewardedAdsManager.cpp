#include "services/RewardedAdsManager.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "cloud/ExternalConfig.hpp"
#include "framework/Language.hpp"
#include "platform/net/Network.hpp"
#include "player/AppData.hpp"
#include "player/BonusesBank.hpp"
#include "screens/ScreenManager.hpp"
#include "sound/SoundManager.hpp"
#include "ui/InfoDialogs.hpp"

namespace {

constexpr int FIRST_LEVEL = 10; // whoever has finished fewer is offered none

// Those that are counted, by their type.
constexpr struct {
    int AppData::*shown;
    Date AppData::*lastReset;
    int GeneralConfig::*most; // a day
} COUNTED[] = {
    {&AppData::adForDiamondsShownCount, &AppData::adForDiamondsLastResetData,
     &GeneralConfig::rewardedAdForDiamondsMaxCount},
    {&AppData::adForMovesShownCount, &AppData::adForMovesLastResetData, &GeneralConfig::rewardedAdForMovesMaxCount}};
constexpr int MOST_UNKNOWN = 1; // until the makers have said anything

void tell(const char* textId, const char* icon) {
    if (Screen* screen = app().screens().currentScreen())
        screen->addDialog(make<AdsInfoDialog>(Language::getText(textId), icon));
}

} // namespace

bool RewardedAdsManager::isAvailable(Type type) {
    AppData& data = app().data();
    const auto& counted = COUNTED[type];
    if (const Date now = TimeUtils::now(); !TimeUtils::isTheSameDays(data.*counted.lastReset, now)) {
        data.*counted.shown = 0;
        data.*counted.lastReset = now;
        data.write();
    }
    const int most = ExternalConfig::general ? (*ExternalConfig::general).*counted.most : MOST_UNKNOWN;
    return data.*counted.shown < most && data.maxDoneLevel >= FIRST_LEVEL &&
           app().get<AdManager>().isRewardedAdAvailable();
}

void RewardedAdsManager::tryToShowRewardedAd(Type type, Location location) {
    auto& ads = app().get<AdManager>();
    if (ads.isBusy()) return; // the one that was asked for first will come or fail
    if (!Main::instance().network().isReachable()) return fail("no_internet", "NoInternetPopupIconMc");
    if (!ads.isRewardedAdAvailable()) return fail("not_got_booster_desc", "NoInternetPopupIconMc");
    ads.showRewardedAd(this, [=, this](AdManager::End end) { onEnd(end, type, location); });
}

void RewardedAdsManager::onEnd(AdManager::End end, Type type, Location location) {
    switch (end) {
    case AdManager::End::watched: return reward(type, location);
    case AdManager::End::brokenOff: return fail("not_got_booster_desc", "facebPopupIcon4Mc");
    case AdManager::End::failed: return fail("cant_watch", "facebPopupIcon4Mc");
    }
}

void RewardedAdsManager::reward(Type type, Location location) {
    BonusesBank& bank = app().bonusesBank();
    if (type == AD_FOR_BUILD_LIVE) {
        bank.economyEvent.dispatch({Economy::GOT, Economy::LIVES, 1, Economy::BUILD_LIVES}); // the event gives the life
    } else {
        ++(app().data().*COUNTED[type].shown);
        app().data().write();
    }
    if (type == AD_FOR_DIAMONDS) {
        bank.grant({{DiamondId, 1}}, {Economy::GOT, location});
        tell("diamond_for_ads_desc", "facebPopupIcon3Mc");
        app().snd().playSound("AddBoosterS");
    }
    if (type == AD_FOR_MOVES) {
        additionalMoveNeeded = true;
        bank.economyEvent.dispatch({Economy::GOT, Economy::MOVES, 1, location});
    }
    canShowAdOnLevelPack = false;
    adsWatchedEvent.dispatch(type);
}

void RewardedAdsManager::fail(const char* textId, const char* icon) {
    tell(textId, icon);
    adsWatchFailedEvent.dispatch();
}
