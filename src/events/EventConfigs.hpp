#pragma once

// What the configurations of several events have in common.

#include "player/Goods.hpp"

#include <nlohmann/json_fwd.hpp>

namespace ConfigValidator {

// It names the first version that it holds for (0: none) and may refuse others.
bool isConfigFitsByVersion(const nlohmann::json& config);

// A switch. Numbers but 0 and any text turn it on, too.
bool isTrue(const nlohmann::json& config, const char* key, bool absent = false);

} // namespace ConfigValidator

namespace GiftConfigParser {

// From {"diamond": 5, "mitten": 2}: bombs first, diamonds last.
Rewards parseGiftFromConfig(const nlohmann::json& giftConf);

} // namespace GiftConfigParser
