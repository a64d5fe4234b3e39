#include "base/Fields.hpp"

#include "base/Json.hpp"

#include <cstdio>
#include <set>

double Stored::numberIn(const Json& text) {
    const Json number = text.is_string() ? readJson(text.get_ref<const std::string&>()) : Json();
    return number.is_number() ? number.get<double>() : NAN;
}

std::string Stored::textOf(double number) {
    char text[32];
    std::snprintf(text, sizeof text, "%.15g", number);
    return text;
}

bool Stored::refuse(const Json& value, const char* configKey) {
    if (!configKey || value.is_null()) return false;
    static std::set<std::string> said; // configurations are read again and again
    const std::string text = value.dump(-1, ' ', false, Json::error_handler_t::replace);
    if (said.insert(configKey + text).second)
        std::fprintf(stderr, "configuration: \"%s\" can't be read: %.60s\n", configKey, text.c_str());
    return false;
}
