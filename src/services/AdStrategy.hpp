#pragma once

// Whether a full-screen advertisement may come: by what the makers have set, by the clock and by how far the player is.

#include "base/TimeUtils.hpp"

struct AdPlaceConfig;
struct GeneralConfig;
struct MobileData;

struct AdMoment {
    Date now = 0;
    int maxDoneLevel = 0;
    double draw = 0; // at random, from 0 to below 1
};

struct AdStrategy {
    int tries = 0;                 // to load one; 0: no advertisement now
    bool restartsInterval = false; // though none is shown

    static AdStrategy decide(const GeneralConfig& config, const AdPlaceConfig& rules, const MobileData& saved,
                             const AdMoment& moment);
};
