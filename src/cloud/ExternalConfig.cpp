#include "cloud/ExternalConfig.hpp"

#include "app/Application.hpp"
#include "player/AppData.hpp"
#include "store/SpecialOfferSaveData.hpp"

using nlohmann::json;

namespace {
const std::pair<const char*, json*> PARTS[] = {{"config_android", &ExternalConfig::general},
                                               {"chest_event_config", &ExternalConfig::chestEvent},
                                               {"story_sale_config", &ExternalConfig::storySale},
                                               {"build_event_config", &ExternalConfig::buildEvent},
                                               {"levelUp_config", &ExternalConfig::levelUp},
                                               {"starter_pack_config", &ExternalConfig::starterPack},
                                               {"special_offers_config", &ExternalConfig::specialOffers}};
}

void ExternalConfig::ParseConfig(const json& reply) {
    const auto params = reply.find("params");
    if (params == reply.end() || !params->is_object()) return;
    for (const auto& [name, part] : PARTS)
        if (const auto it = params->find(name); it != params->end()) *part = *it;
    setRemoteConfig();
}

void ExternalConfig::setRemoteConfig() {
    AppData& data = app().data();
    data.iapPushData = starterPack.is_object() ? starterPack.value("iappush", json()) : json();
    data.specialOffers.config = specialOffers;
    data.write();
}

void ExternalConfig::clear() {
    for (const auto& [name, part] : PARTS) *part = nullptr;
    failures = 0;
}
