#pragma once

// What the phone's services remember, apart from the player's game.

#include "base/TimeUtils.hpp"
#include "services/GeneralConfig.hpp"

struct MobileData {
    bool firstlaunch = true; // until the player comes back for the first time
    Date firstlaunchtime = 0;

    // Consent
    bool pptosAccepted = false;                 // terms and privacy policy
    int ppDate = 0, ppAcceptedDate = 0;         // of the newest policy, and of the consent: 20260401
    std::optional<bool> personalizedAdsConsent; // none: never answered

    // Purchases and sales
    bool payinguser = false;
    std::vector<std::string> pendingPurchases; // products that wait to be handed over
    std::optional<DealConfig> iapsaledata;
    std::vector<PushSaleConfig> iappushdata;

    // Advertisements
    std::optional<FullscreenAdsConfig> fsadstrategy;
    Date lastFullscreenAdTime = 0, lastRewardedTime = 0;
    int rewardedCount = 0;

    std::string deviceToken;              // for push messages; empty: none
    std::vector<std::string> pushedGifts; // messages whose gifts wait until the terms are accepted
    int levelsversion = 0;                // of the game's own levels, or of those fetched last

    static const Fields<MobileData>& fields();
};
