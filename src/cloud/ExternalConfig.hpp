#pragma once

// What the makers tune from afar, split by feature. Each feature reads its own part when it needs it; a part that a later
// reply lacks stays as it was.

#include <nlohmann/json.hpp>

namespace ExternalConfig {

// Null until a reply has brought them.
inline nlohmann::json general, chestEvent, storySale, buildEvent, levelUp, starterPack, specialOffers;
inline int failures = 0; // of requests in this run

void ParseConfig(const nlohmann::json& reply);
void setRemoteConfig(); // hands on what can't wait until it is read: the offers, to the save data
void clear();           // at start

} // namespace ExternalConfig
