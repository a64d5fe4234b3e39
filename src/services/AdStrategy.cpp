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
    if (!TimeUtils::hasPassed(rules.afterHours * TimeUtils::HOUR, saved.firstlaunchtime, moment.now)) return {};
    const auto isLonger = [&](double pause, Date since) { return TimeUtils::hasPassed(pause + 1, since, moment.now); };
    const double videoPause = double(config.noRewDays.value_or(365)) * TimeUtils::DAY;
    const bool isVideoLongAgo = isLonger(videoPause, saved.lastRewardedTime);
    const int interval = isVideoLongAgo ? config.noRewInterval.value_or(180) : rules.interval;
    if (rules.interval < 0 || !isLonger(interval * 1000.0, saved.lastFullscreenAdTime)) return {};
    if (rules.notonfirst && saved.firstlaunch) return {.restartsInterval = true};
    if (rules.networks.empty()) return {};
    const auto& drawn = rules.networks[size_t(moment.draw * double(rules.networks.size()))];
    return {.tries = int(std::ranges::count(drawn, PROVIDER))};
}
