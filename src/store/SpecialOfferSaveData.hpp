#pragma once

#include <nlohmann/json.hpp>

template <class R> class Fields;

// What the save data keep of the special offers.
struct SpecialOfferSaveData {
    nlohmann::json config;   // the last accepted configuration
    nlohmann::json IAPStory; // what was shown and bought

    static const Fields<SpecialOfferSaveData>& fields();
};
