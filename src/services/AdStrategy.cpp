#include "services/AdStrategy.hpp"

#include "services/MobileData.hpp"

#include <algorithm>

namespace {
constexpr int FIRST_LEVEL = 7;         // whoever has finished fewer sees none
constexpr const char* PROVIDER = "is"; // the only network that is served
} // namespace

AdStrategy AdStrategy::decide(const GeneralConfig& config, const AdPlaceConfig& rules, const MobileData& saved,
                              const AdMoment& moment) {
    if (moment.maxDoneLevel < FIRST_LEVEL || config.fullscreenAds == 0 || rules.strategy == 0) return {};
    if (double(moment.now - saved.firstlaunchtime) < rules.afterHours * TimeUtils::HOUR) return {};
    const Date videoPause = Date(config.noRewDays.value_or(365)) * TimeUtils::DAY;
    const bool isVideoLongAgo = moment.now - saved.lastRewardedTime > videoPause;
    const int interval = isVideoLongAgo ? config.noRewInterval.value_or(180) : rules.interval;
    if (rules.interval < 0 || moment.now - saved.lastFullscreenAdTime <= Date(interval) * 1000) return {};
    if (rules.notonfirst && saved.firstlaunch) return {.restartsInterval = true};
    if (rules.networks.empty()) return {};
    const auto& drawn = rules.networks[size_t(moment.draw * double(rules.networks.size()))];
    return {.tries = int(std::ranges::count(drawn, PROVIDER))};
}
