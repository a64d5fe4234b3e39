#include "base/Json.hpp"

#include <nlohmann/json.hpp>

using nlohmann::json;

namespace {
constexpr int DEEPEST = 100;

bool isTooDeep(std::string_view text) {
    int depth = 0;
    bool isQuoted = false;
    for (size_t i = 0; i < text.size() && depth <= DEEPEST; ++i) {
        const char c = text[i];
        if (c == '"') isQuoted = !isQuoted;
        if (isQuoted)
            i += c == '\\'; // the next one may be a quotation mark
        else
            depth += (c == '[' || c == '{') - (c == ']' || c == '}');
    }
    return depth > DEEPEST;
}
} // namespace

// The library could be asked at each value, but then a list takes the square of its length.
json readJson(std::string_view text) {
    return isTooDeep(text) ? json(json::value_t::discarded) : json::parse(text, nullptr, false);
}
