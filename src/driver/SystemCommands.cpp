// The phone around the game: its dialogs, services, sounds and network.

#include "driver/Driver.hpp"

#include "app/Application.hpp"
#include "platform/net/Http.hpp"
#include "platform/sound/Sound.hpp"
#include "screens/ScreenManager.hpp"
#include "sound/MusicManager.hpp"
#include "sound/SoundManager.hpp"
#include "ui/AlertDialog.hpp"

void Driver::addSystemCommands() {
    // The system's own dialogs, or the one that the game draws in their place.
    const auto drawn = [] {
        const Screen* screen = app().screens().currentScreen();
        return screen ? screen->getDialogByClass<AlertDialog>() : nullptr;
    };
    add("alerts", [this, drawn](auto&) {
        std::vector<Alert> open;
        for (auto& waiting : _script->alerts()) open.push_back(waiting.alert);
        if (drawn()) open.push_back(drawn()->alert());
        Json alerts = Json::array();
        for (const Alert& alert : open)
            alerts.push_back({{"title", alert.title}, {"message", alert.message}, {"buttons", alert.buttons}});
        return Json{{"alerts", alerts}};
    });
    add("answer", [this, drawn](auto& line) {
        const int button = int(number(line, "button"));
        AlertDialog* dialog = drawn();
        if (!dialog || !_script->alerts().empty()) {
            _script->answer(button);
            return Json::object();
        }
        if (button < 0 || button >= int(dialog->alert().buttons.size())) throw std::runtime_error("no such button");
        dialog->press(button + 1);
        run(Dialog::TIME + 0.2); // until it has gone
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
