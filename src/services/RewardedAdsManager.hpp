#pragma once

// Advertisements that the player watches for something: who may, how often a day, and what each brings. The reward is the
// player's at once, whatever has become of the dialog that offered it.

#include "base/EventSender.hpp"
#include "services/AdManager.hpp"

class RewardedAdsManager : public Controller {
public:
    enum Type { AD_FOR_DIAMONDS, AD_FOR_MOVES, AD_FOR_BUILD_LIVE };
    enum Location { // as the makers' statistics number them
        REWARD_AD_LOCATION_ICON = 31,
        REWARD_AD_LOCATION_SHOP,
        REWARD_AD_LOCATION_PREDEFEAT,
        REWARD_AD_LOCATION_PRELEVEL,
        REWARD_AD_LOCATION_BUILD
    };

    bool isAdForDiamondsAvailable() { return isAvailable(AD_FOR_DIAMONDS); }
    bool isAdForMovesAvailable() { return isAvailable(AD_FOR_MOVES); }
    void tryToShowRewardedAd(Type type, Location location); // tells the player when it doesn't work

    EventSender<RewardedAdsManager, Type> adsWatchedEvent{this};
    EventSender<RewardedAdsManager> adsWatchFailedEvent{this};

    bool additionalMoveNeeded = false; // by the next level
    bool canShowAdOnLevelPack = false; // none has been watched since the map opened

private:
    bool isAvailable(Type type);
    void onEnd(AdManager::End end, Type type, Location location);
    void reward(Type type, Location location);
    void fail(const char* textId, const char* icon);
};
