#pragma once

// What the save data keep of the events that go on without a server: beside the player's part, what the makers last wanted.

#include "events/BuildEventData.hpp"
#include "events/LevelUpData.hpp"

#include <nlohmann/json.hpp>

struct BuildEventSavedData {
    nlohmann::json config; // the last accepted one, as it came
    BuildEventData data;

    static const Fields<BuildEventSavedData>& fields();
};

struct LevelUpSavableData {
    nlohmann::json config; // the last one that the makers have sent
    LevelUpData data;

    static const Fields<LevelUpSavableData>& fields();
};
