#pragma once

#include <nlohmann/json.hpp>
#include <stdexcept>
#include <string>

// The value of a mandatory key of a parsed record; an explicit null counts as present.
inline const nlohmann::json& require(const nlohmann::json& object, const std::string& key) {
    if (auto it = object.find(key); it != object.end()) return *it;
    throw std::runtime_error("Required field '" + key + "' not present in " + object.dump());
}
