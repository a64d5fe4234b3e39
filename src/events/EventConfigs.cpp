#include "events/EventConfigs.hpp"

#include "app/Config.hpp"
#include "base/Fields.hpp"

using nlohmann::json;

namespace {

struct Versions {
    std::optional<int> minAndroid, androidMinVersion; // the same, in two ways of writing it
    std::vector<int> notAllowedVersionsAndroid;

    static const Fields<Versions>& fields() {
        static const Fields<Versions> fields =
            Fields<Versions>::ofConfig()
                .add("minAndroid", &Versions::minAndroid)
                .add("androidMinVersion", &Versions::androidMinVersion)
                .add("notAllowedVersionsAndroid", &Versions::notAllowedVersionsAndroid);
        return fields;
    }
};

} // namespace

bool ConfigValidator::isConfigFitsByVersion(const json& config) {
    Versions versions;
    if (!Stored::read(config, versions)) return false;
    const int least = versions.androidMinVersion.value_or(versions.minAndroid.value_or(0));
    const std::vector<int>& refused = versions.notAllowedVersionsAndroid;
    const int version = Config::CONFIG.version;
    return least != 0 && version >= least && std::find(refused.begin(), refused.end(), version) == refused.end();
}

bool ConfigValidator::isTrue(const json& config, const char* key, bool absent) {
    const auto it = config.find(key);
    if (it == config.end()) return absent;
    if (it->is_number()) return it->get<double>() != 0;
    if (it->is_string()) return !it->get_ref<const std::string&>().empty();
    bool isOn = false;
    Stored::read(*it, isOn, key);
    return isOn;
}

Rewards GiftConfigParser::parseGiftFromConfig(const json& giftConf) {
    Rewards rewards;
    if (!giftConf.is_object()) {
        Stored::refuse(giftConf, "giftConfig");
        return rewards;
    }
    for (const Good& good : Goods::all()) {
        const auto it = giftConf.find(good.bonusName);
        int count = 0;
        if (it != giftConf.end() && Stored::read(*it, count, good.bonusName) && count > 0)
            rewards.push_back({good.id, count});
    }
    return rewards;
}
