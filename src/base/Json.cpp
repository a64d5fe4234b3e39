#include "base/Json.hpp"

#include <nlohmann/json.hpp>

using nlohmann::json;

namespace {
constexpr int DEEPEST = 100;
}

json readJson(std::string_view text) {
    const auto check = [](int depth, json::parse_event_t, json&) {
        if (depth > DEEPEST) throw std::runtime_error("nested too deeply");
        return true;
    };
    try {
        return json::parse(text, check);
    } catch (const std::exception&) {
        return json::value_t::discarded;
    }
}
