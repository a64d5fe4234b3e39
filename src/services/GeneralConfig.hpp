#pragma once

// What the makers tune from afar, but for sales and events. A value of another kind, or one that makes no sense, counts as
// missing.

#include "store/SaleConfigs.hpp"

// When full-screen advertisements come at one place of the game.
struct AdPlaceConfig {
    std::vector<std::vector<std::string>> networks; // one list of codes is picked for each
    int interval = -1;                              // seconds between two; below 0: nobody has said it, and none comes
    int strategy = 1;                               // 0: none here
    bool notonfirst = false;                        // none in the first run
    double afterHours = 0;                          // none so soon after the first launch

    static const Fields<AdPlaceConfig>& fields();
};

struct FullscreenAdsConfig {
    AdPlaceConfig byDefault, interlevel, gameover;

    static const Fields<FullscreenAdsConfig>& fields();
};

struct GameDataConfig {
    bool specialofferstest = false; // the shop always shows the special packs

    static const Fields<GameDataConfig>& fields();
};

struct GeneralConfig {
    // What a later reply lacks stays as it was.
    std::optional<GameDataConfig> gamedata;
    std::optional<int> fullscreenAds, bannerAds; // 0: off
    std::optional<FullscreenAdsConfig> fsAds;
    std::optional<std::vector<std::string>> promoGames, promoIDs;
    std::optional<int> maxRewInts, noRewDays, noRewInterval;

    // What it lacks is over.
    std::optional<DealConfig> iapsale;
    std::vector<PushSaleConfig> iappush;
    int reviewVersion = 0;
    int version = 0; // the newest one
    bool forceupdate = false;
    int levelsVersion = 0;
    int ppDate = 0; // of the privacy policy: 20260401
    int rewardedAdForDiamondsMaxCount = 2, rewardedAdForMovesMaxCount = 5;
    bool dialogsLogging = true;
    std::optional<std::vector<std::string>> dialogTypesToLog; // none: all

    void keepFrom(const GeneralConfig& earlier);
    static const Fields<GeneralConfig>& fields();
};
