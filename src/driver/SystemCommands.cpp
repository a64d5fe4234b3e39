// The phone around the game: its dialogs, services, sounds and network.

#include "driver/Driver.hpp"

#include "app/Application.hpp"
#include "app/MusicManager.hpp"
#include "app/SoundManager.hpp"

void Driver::addSystemCommands() {
    add("alerts", [this](auto&) {
        Json alerts = Json::array();
        for (auto& open : _script->alerts())
            alerts.push_back(
                {{"title", open.alert.title}, {"message", open.alert.message}, {"buttons", open.alert.buttons}});
        return Json{{"alerts", alerts}};
    });
    add("answer", [this](auto& line) {
        _script->answer(int(number(line, "button")));
        return Json::object();
    });
    add("service", [this](auto& line) {
        const std::string name = word(line, "service");
        _script->set(name, nlohmann::json::parse(rest(line, "answers")));
        return Json::object();
    });
    add("calls", [this](auto&) { return Json{{"calls", _script->takeCalls()}}; });

    add("sounds", [this](auto&) {
        Json effects = Json::array();
        for (auto& played : main().sound().takePlayed()) effects.push_back(played.name);
        return Json{{"effects", effects},
                    {"music", main().sound().music()},
                    {"volume", main().sound().musicVolume()},
                    {"muted", {{"effects", app().snd().muted()}, {"music", app().mus().muted()}}}};
    });
    add("requests", [this](auto&) {
        Json requests = Json::array();
        for (auto& request : main().http().takeRequests())
            requests.push_back({{"method", request.method}, {"url", request.url}, {"body", request.body}});
        return Json{{"requests", requests}};
    });
    add("connection", [this](auto& line) {
        main().network().switchOff(word(line, "on or off") == "off");
        return Json::object();
    });
}
