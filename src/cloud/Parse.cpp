#include "cloud/Parse.hpp"

#include "app/Application.hpp"
#include "app/Config.hpp"
#include "app/Main.hpp"
#include "base/Json.hpp"
#include "cloud/ExternalConfig.hpp"
#include "platform/net/Http.hpp"
#include "services/RIZizuzuRever.hpp"

#include <nlohmann/json.hpp>

using nlohmann::json;

namespace {

constexpr int MOST_FAILURES = 5;
constexpr size_t LARGEST_REPLY = 256 * 1024;     // bytes; what tunes the game is kept with each save
constexpr size_t LARGEST_LIST = 4 * 1024 * 1024; // a player's rows of all levels take more than one million

std::string textOf(const json& value) { // player's texts may hold broken UTF-8
    return value.dump(-1, ' ', false, json::error_handler_t::replace);
}

bool tellsNothingOfThePlayer(const std::string& path) {
    return path == "config" || path == "functions/timestamp" || path == "classes/Errors";
}

} // namespace

bool Parse::hasServer() {
    return !Config::CONFIG.backend.empty();
}

std::string Parse::staticsAddress() {
    const std::string& address = Config::CONFIG.backend;
    return address.substr(0, address.find('/', address.find("://") + 3));
}

bool Parse::isOpen() {
    return hasServer() && app().get<RIZizuzuRever>().isPPAccepted();
}

void Parse::Call(Object* owner, const std::string& method, const std::string& path, const json& params, Answer answer) {
    if (!hasServer() || !(tellsNothingOfThePlayer(path) || isOpen())) {
        if (answer.then) Main::instance().inbox().post(owner, [then = std::move(answer.then)] { then({}); });
        return;
    }
    Request request{
        .method = method,
        .url = Config::CONFIG.backend + path,
        .headers = {{"X-Parse-Application-Id", Config::CONFIG.backendKey}, {"Content-Type", "application/json"}},
        .largestReply = method == "GET" && path.starts_with("classes/") ? LARGEST_LIST : LARGEST_REPLY};
    if (method != "GET" && !params.is_null()) request.body = textOf(params);
    if (method == "GET")
        for (auto& [name, value] : params.items())
            request.url += (request.url.find('?') == std::string::npos ? "?" : "&") + name + "=" +
                           escapeUrl(value.is_string() ? value.get<std::string>() : textOf(value));
    if (!answer.then) return Main::instance().http().send(owner, std::move(request), {});
    request.read = [read = std::move(answer.read)](const std::string& body) -> std::any {
        const json reply = readJson(body);
        const bool isGood = reply.is_array() || (reply.is_object() && !reply.contains("error"));
        return !isGood ? std::any() : read ? read(reply) : std::any(true);
    };
    Main::instance().http().send(owner, std::move(request), [then = std::move(answer.then)](const Reply& reply) {
        then(reply.ok() ? reply.content : std::any());
    });
}

void Parse::Get(Object* owner, const std::string& className, const json& where, json params, Answer answer) {
    params["where"] = where;
    Call(owner, "GET", "classes/" + className, params, std::move(answer));
}

void Parse::Post(Object* owner, const std::string& className, const json& fields, Answer answer) {
    Call(owner, "POST", "classes/" + className, fields, std::move(answer));
}

void Parse::Put(Object* owner, const std::string& className, const std::string& objectId, const json& fields,
                Answer answer) {
    Call(owner, "PUT", "classes/" + className + "/" + objectId, fields, std::move(answer));
}

void Parse::Batch(Object* owner, const json& requests, Answer answer) {
    Call(owner, "POST", "batch", {{"requests", requests}}, std::move(answer));
}

void Parse::Code(Object* owner, const std::string& function, const json& params, Answer answer) {
    Call(owner, "POST", "functions/" + function, params, std::move(answer));
}

void Parse::RequestConfig() {
    if (!hasServer()) return;
    const auto take = [](const std::any& reply) {
        if (reply.has_value())
            ExternalConfig::ParseConfig(std::any_cast<const json&>(reply));
        else if (++ExternalConfig::failures < MOST_FAILURES)
            RequestConfig();
    };
    Call(&app(), "GET", "config", {}, {[](const json& reply) { return std::any(reply); }, take});
}
