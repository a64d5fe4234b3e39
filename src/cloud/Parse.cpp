#include "cloud/Parse.hpp"

#include "app/Application.hpp"
#include "app/Config.hpp"
#include "app/Main.hpp"
#include "base/Json.hpp"
#include "cloud/ExternalConfig.hpp"
#include "platform/net/Http.hpp"
#include "services/RIZizuzuRever.hpp"

#include <cctype>

using nlohmann::json;

namespace {

constexpr int MOST_FAILURES = 5;
constexpr size_t LARGEST_REPLY = 256 * 1024;     // bytes; what tunes the game is kept with each save
constexpr size_t LARGEST_LIST = 4 * 1024 * 1024; // a player's rows of all levels take more than one million

std::string escaped(const std::string& text) {
    std::string all;
    for (const unsigned char c : text) {
        char code[4];
        std::snprintf(code, sizeof code, "%%%02X", c);
        all += std::isalnum(c) || c == '-' || c == '_' || c == '.' || c == '~' ? std::string(1, char(c)) : code;
    }
    return all;
}

} // namespace

bool Parse::isReachable() {
    return !Config::CONFIG.backend.empty() && Main::instance().network().isReachable();
}

void Parse::Call(Object* owner, const std::string& path, const std::string& method, const json& params, Success success,
                 Failure failure) {
    Request request{
        .method = method,
        .url = Config::CONFIG.backend + path,
        .headers = {{"X-Parse-Application-Id", Config::CONFIG.backendKey}, {"Content-Type", "application/json"}},
        .largestReply = method == "GET" && path.starts_with("classes/") ? LARGEST_LIST : LARGEST_REPLY};
    if (method != "GET" && !params.is_null())
        request.body = params.dump(-1, ' ', false, json::error_handler_t::replace);
    if (method == "GET")
        for (auto& [name, value] : params.items())
            request.url += (request.url.find('?') == std::string::npos ? "?" : "&") + name + "=" +
                           escaped(value.is_string() ? value.get<std::string>() : value.dump());
    Main::instance().http().send(owner, std::move(request), [=](const Reply& reply) {
        const json answer = reply.arrived() ? readJson(reply.body) : json();
        if (answer.is_null() || answer.is_discarded()) {
            if (failure) failure();
        } else if (success) {
            success(answer);
        }
    });
}

void Parse::RequestConfig() {
    if (Config::CONFIG.backend.empty()) return;
    Call(&app(), "config", "GET", {}, &ExternalConfig::ParseConfig, [] {
        if (++ExternalConfig::failures < MOST_FAILURES) RequestConfig();
    });
}
