#pragma once

// What the makers tune from afar, split by feature. Each feature reads its own part when it needs it; a part that a later
// reply lacks stays as it was.

#include "services/GeneralConfig.hpp"

#include <nlohmann/json_fwd.hpp>

namespace ExternalConfig {

// None until a reply has brought them.
inline std::optional<GeneralConfig> general;
inline std::optional<StarterPackConfig> starterPack;
inline std::optional<SpecialOffersConfig> specialOffers;
inline int failures = 0; // of requests in this run

// Of a timed event (build_event_config), as it came; null until one has come. Events save and check theirs themselves.
const nlohmann::json& event(const std::string& name);

void ParseConfig(const nlohmann::json& reply);
void readShippedEvents(); // those of a player without a server
void setRemoteConfig();   // hands on what is kept beyond this run
void clear();             // at start

} // namespace ExternalConfig
