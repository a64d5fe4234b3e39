#include "services/GeneralConfig.hpp"

#include "base/Fields.hpp"

const Fields<AdPlaceConfig>& AdPlaceConfig::fields() {
    using R = AdPlaceConfig;
    static const Fields<R> fields = Fields<R>::ofConfig()
                                        .add("networks", &R::networks)
                                        .both("interval", &R::interval, -1)
                                        .both("strategy", &R::strategy, 1)
                                        .add("notonfirst", &R::notonfirst)
                                        .add("afterHours", &R::afterHours);
    return fields;
}

const Fields<FullscreenAdsConfig>& FullscreenAdsConfig::fields() {
    using R = FullscreenAdsConfig;
    static const Fields<R> fields = Fields<R>::ofConfig()
                                        .add("default", &R::byDefault)
                                        .add("interlevel", &R::interlevel)
                                        .add("gameover", &R::gameover);
    return fields;
}

const Fields<GameDataConfig>& GameDataConfig::fields() {
    static const Fields<GameDataConfig> fields =
        Fields<GameDataConfig>::ofConfig().add("specialofferstest", &GameDataConfig::specialofferstest);
    return fields;
}

const Fields<GeneralConfig>& GeneralConfig::fields() {
    using R = GeneralConfig;
    static const Fields<R> fields = Fields<R>::ofConfig()
                                        .add("gamedata", &R::gamedata)
                                        .add("fullscreenAds", &R::fullscreenAds)
                                        .add("bannerAds", &R::bannerAds)
                                        .add("fsAds", &R::fsAds)
                                        .add("promoGames", &R::promoGames)
                                        .add("promoIDs", &R::promoIDs)
                                        .add("maxRewInts", &R::maxRewInts)
                                        .add("noRewDays", &R::noRewDays)
                                        .add("noRewInterval", &R::noRewInterval)
                                        .add("iapsale", &R::iapsale)
                                        .add("iappush", &R::iappush)
                                        .add("reviewVersion", &R::reviewVersion)
                                        .add("version", &R::version)
                                        .add("forceupdate", &R::forceupdate)
                                        .add("levelsVersion", &R::levelsVersion)
                                        .add("ppDate", &R::ppDate)
                                        .both("rewardedAdForDiamondsMaxCount", &R::rewardedAdForDiamondsMaxCount, 2)
                                        .both("rewardedAdForMovesMaxCount", &R::rewardedAdForMovesMaxCount, 5)
                                        .both("dialogsLogging", &R::dialogsLogging, true)
                                        .add("dialogTypesToLog", &R::dialogTypesToLog);
    return fields;
}

void GeneralConfig::keepFrom(const GeneralConfig& earlier) {
    const auto keep = [&](auto GeneralConfig::*member) {
        if (!(this->*member)) this->*member = earlier.*member;
    };
    for (auto count : {&GeneralConfig::fullscreenAds, &GeneralConfig::bannerAds, &GeneralConfig::maxRewInts,
                       &GeneralConfig::noRewDays, &GeneralConfig::noRewInterval}) {
        if (this->*count < 0) (this->*count).reset();
        keep(count);
    }
    keep(&GeneralConfig::gamedata);
    keep(&GeneralConfig::fsAds);
    keep(&GeneralConfig::promoGames);
    keep(&GeneralConfig::promoIDs);
}
