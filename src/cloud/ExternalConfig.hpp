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

void ParseConfig(const nlohmann::json& reply);
void setRemoteConfig(); // hands on what is kept beyond this run
void clear();           // at start

} // namespace ExternalConfig
