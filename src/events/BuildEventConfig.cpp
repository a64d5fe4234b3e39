#include "events/BuildEventConfig.hpp"

#include "base/Fields.hpp"
#include "events/EventConfigs.hpp"

#include <limits>

namespace {

void readMoment(const nlohmann::json& object, const char* key, double& moment) {
    const auto it = object.find(key);
    if (it == object.end() || it->is_null()) return;
    const std::optional<Date> date = it->is_string() ? TimeUtils::fromIso(*it) : std::nullopt;
    if (!date) Stored::refuse(*it, key);
    moment = date ? double(*date) : std::numeric_limits<double>::quiet_NaN();
}

} // namespace

BuildEventConfig BuildEventConfig::parseFromObject(const nlohmann::json& object) {
    using C = BuildEventConfig;
    static const Fields<C> fields = Fields<C>::ofConfig()
                                        .add("name", &C::name)
                                        .add("availableFromLevel", &C::availableFromLevel)
                                        .add("attemptsRestore", &C::attemptsRestore)
                                        .add("minDuration", &C::minDuration)
                                        .add("repeatEvery", &C::repeatEvery);
    BuildEventConfig config;
    if (!object.is_object()) return config;
    fields.read(config, object);
    config.enabled = ConfigValidator::isTrue(object, "enabled");
    readMoment(object, "startTime", config.startTime);
    readMoment(object, "endTime", config.endTime);
    const double now = double(TimeUtils::now()), every = config.repeatEvery * TimeUtils::HOUR;
    if (every > 0 && now > config.startTime) {
        const double passed = std::floor((now - config.startTime) / every) * every;
        config.startTime += passed;
        config.endTime += passed;
    }
    return config;
}

Date BuildEventConfig::restorePeriod() const {
    constexpr double LONGEST = 1e9; // beyond it lies the end of a Date
    return attemptsRestore > 0 && attemptsRestore < LONGEST ? Date(attemptsRestore * TimeUtils::HOUR) : 0;
}
