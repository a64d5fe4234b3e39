#pragma once

#include "player/Fields.hpp"

// What the save data keep of the special offers.
struct SpecialOfferSaveData {
    nlohmann::json config;   // the last accepted configuration
    nlohmann::json IAPStory; // what was shown and bought

    static const Fields<SpecialOfferSaveData>& fields();
};
