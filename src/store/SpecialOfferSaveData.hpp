#pragma once

#include "store/SaleConfigs.hpp"

#include <nlohmann/json.hpp>

// What the save data keep of the special offers.
struct SpecialOfferSaveData {
    std::optional<SpecialOffersConfig> config; // the last accepted one
    nlohmann::json IAPStory;                   // what was shown and bought

    static const Fields<SpecialOfferSaveData>& fields();
};
