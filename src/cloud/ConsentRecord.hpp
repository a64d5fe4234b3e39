#pragma once

#include <string>

template <class R> class Fields;

// The player's answer to personalised advertisements.
struct ConsentRecord {
    std::string type = "personalisedAds";
    bool accepted = false;
    std::string acceptionDateUTC;

    static const Fields<ConsentRecord>& fields();
};
