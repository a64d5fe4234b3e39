#include "services/SupportMail.hpp"

#include "app/Application.hpp"
#include "app/Config.hpp"
#include "app/Main.hpp"
#include "platform/net/Http.hpp"
#include "platform/services/Services.hpp"
#include "services/RIZizuzuRever.hpp"

namespace {

constexpr const char* ERRORS = "Errors";

std::string orNull(const std::string& text) {
    return text.empty() ? "null" : text;
}

std::string bodyOf(const SupportRequest& request) {
    auto& layer = app().get<RIZizuzuRever>();
    const Device& device = Main::instance().services().device;
    std::string body = request.description.empty() ? "Please describe your issue" : request.description;
    body += std::string(6, '\n') + std::string(34, '-') + "\n" + request.deleteText + "\n";
    const auto add = [&body](const std::string& name, const std::string& value) { body += "\n" + name + ": " + value; };
    add("Game", Config::CONFIG.gameid);
    add("Game version", std::to_string(Config::CONFIG.version));
    add("Device", orNull(layer.getDeviceModel()));
    add("OS", orNull(device.system));
    add("Language", device.languages.empty() ? "null" : device.languages[0]);
    add("IAP", layer.saved().payinguser ? "true" : "false");
    for (const auto& [name, value] : request.data)
        if (name != ERRORS) add(name, value);
    for (const auto& [name, value] : request.data)
        if (name == ERRORS) add("\n" + name, value);
    return body;
}

} // namespace

void SupportMail::send(const SupportRequest& request, Object* owner, std::function<void(Outcome)> then) {
    const Letter letter{Config::CONFIG.support, request.title + " " + Config::CONFIG.gameid + " - " + request.reason,
                        bodyOf(request)};
    Mail& mail = *Main::instance().services().mail;
    if (mail.isSupported()) return mail.compose(owner, letter, std::move(then));
    const std::string link =
        "mailto:" + letter.to + "?subject=" + escapeUrl(letter.subject) + "&body=" + escapeUrl(letter.body);
    app().get<RIZizuzuRever>().openPage(letter.to.empty() ? "" : link);
}
