#include "cloud/ExternalConfig.hpp"

#include "app/Application.hpp"
#include "app/Launch.hpp"
#include "app/Main.hpp"
#include "base/Fields.hpp"
#include "events/StorySaleEventManager.hpp"
#include "platform/files/Files.hpp"
#include "play/GameLevels.hpp"
#include "player/AppData.hpp"
#include "services/CrossPromotion.hpp"
#include "services/RIZizuzuRever.hpp"
#include "store/SpecialOfferSaveData.hpp"

using nlohmann::json;

namespace {

template <class C> bool take(const json& params, const char* name, std::optional<C>& part) {
    const auto it = params.find(name);
    if (it == params.end()) return false;
    part.reset();
    return Stored::read(*it, part, name);
}

std::map<std::string, json> events;

void takeEvents(const json& params) { // null: there is none any more
    for (const auto& [name, value] : params.items()) {
        if (value.is_object() || value.is_null())
            events[name] = value;
        else if (name.ends_with("_config")) // others are nobody's here
            Stored::refuse(value, name.c_str());
    }
}

} // namespace

const json& ExternalConfig::event(const std::string& name) {
    return events[name];
}

void ExternalConfig::readShippedEvents() {
    Files::read(Main::instance().launch().install / "events.json",
                [](const std::string& text) { takeEvents(json::parse(text)); });
}

void ExternalConfig::ParseConfig(const json& reply) {
    const auto params = reply.find("params");
    if (params == reply.end() || !params->is_object()) return;
    const GeneralConfig earlier = general.value_or(GeneralConfig());
    if (take(*params, "config_android", general)) general->keepFrom(earlier);
    take(*params, "starter_pack_config", starterPack);
    if (take(*params, "special_offers_config", specialOffers) && !specialOffers->isComplete()) specialOffers.reset();
    takeEvents(*params);
    setRemoteConfig();
}

void ExternalConfig::setRemoteConfig() {
    app().get<RIZizuzuRever>().setRemoteConfig(general);
    if (general) app().get<GameLevels>().update(general->levelsVersion);
    AppData& data = app().data();
    data.iapPushData = starterPack.value_or(StarterPackConfig()).iappush;
    data.specialOffers.config = specialOffers;
    data.write();
    app().get<CrossPromotion>().load();
    app().get<StorySaleEventManager>().setDataFromConfig(event("story_sale_config"));
}

void ExternalConfig::clear() {
    general.reset();
    starterPack.reset();
    specialOffers.reset();
    events.clear();
    failures = 0;
}
