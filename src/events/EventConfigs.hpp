#pragma once

// What the configurations of several events have in common.

#include "player/Goods.hpp"

#include <nlohmann/json_fwd.hpp>

namespace ConfigValidator {

// It names the first version that it holds for (0: none) and may refuse others.
bool isConfigFitsByVersion(const nlohmann::json& config);

} // namespace ConfigValidator

namespace GiftConfigParser {

// From {"diamond": 5, "mitten": 2}: bombs first, diamonds last.
Rewards parseGiftFromConfig(const nlohmann::json& giftConf);

} // namespace GiftConfigParser
