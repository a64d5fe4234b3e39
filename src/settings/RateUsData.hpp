#pragma once

#include "player/LocalData.hpp"

// How far the question for a rating has come.
struct RateUsData {
    static constexpr const char* NAME = "RateUsData";
    int lastShowAtLevel = 0;
    std::string state = "initState";

    static const Fields<RateUsData>& fields();
};
