#pragma once

// One reward of a show: what pops open, how many of it, and where.

#include "base/Geometry.hpp"
#include "player/Goods.hpp"

#include <nlohmann/json_fwd.hpp>

struct GiftBoosterData {
    std::string bonusName; // of a good, or an event's own
    int count = 0;
    Point startPos = {};       // from the show's middle, design units
    Point openBoosterPos = {}; // of its opening, stage units; set just before the show

    static std::vector<GiftBoosterData> of(const Rewards& rewards, const std::vector<Point>& startPlaces);

    // From {"bonusName": …, "count": …}; what is missing or of another kind stays "" and -1.
    static GiftBoosterData parseFromObject(const nlohmann::json& object);

    static const char* getPicture(const std::string& bonusName); // an unknown reward looks like a bomb

    // Where the rewards of the chest event's chests show, by their number.
    static const std::vector<Point>& boosterIconPos(int rewards);
};
