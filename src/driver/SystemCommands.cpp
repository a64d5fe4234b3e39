// The phone around the game: its window, dialogs, services, sounds and network.

#include "driver/Driver.hpp"

#include "app/Application.hpp"
#include "platform/net/Http.hpp"
#include "platform/sound/Sound.hpp"
#include "platform/window/Window.hpp"
#include "screens/ScreenManager.hpp"
#include "sound/MusicManager.hpp"
#include "sound/SoundManager.hpp"
#include "ui/AlertDialog.hpp"

void Driver::addSystemCommands() {
    const auto tell = [](EventSender<Window>& event) { Errors::boundary("input", [&] { event.dispatch(); }); };
    add("resize", [this](auto& line) {
        int width = 0, height = 0;
        char x = 0;
        // Both numbers must be at least 1, with an x between them. What follows the second number
        // is ignored.
        if (!(line >> width >> x >> height) || x != 'x' || width < 1 || height < 1)
            throw std::runtime_error("a size is written as 768x1365");
        _main->window().resize(width, height);
        // The window comes first, because the stage takes its new height from it. The answer then
        // gives the size of the stage, which need not be the one asked for.
        Errors::boundary("resize", [this] { _main->stage().resize(_main->window().screenHeight()); });
        return Json{{"width", _main->stage().screenWidth()}, {"height", _main->stage().screenHeight()}};
    });
    add("background", [this, tell](auto& line) {
        const double seconds = number(line, "seconds");
        // A finger that is down would otherwise stay down in the game across the pause.
        _main->stage().cancelTouches();
        tell(_main->window().backgroundEvent);
        // Added between the two events, so listeners to the second one find the device clock moved
        // on, 2.5 seconds being 2500. No step is made, so the game itself doesn't run meanwhile.
        _passed += Date(seconds * 1000);
        tell(_main->window().foregroundEvent);
        return Json::object();
    });
    add("focus", [this, tell](auto& line) {
        // Any word other than "on" counts as losing the focus.
        if (word(line, "on or off") == "on") return Json::object(); // the game goes on as before
        _main->stage().cancelTouches();
        tell(_main->window().focusLostEvent);
        return Json::object();
    });
    add("key", [this, tell](auto& line) {
        Window& window = _main->window();
        const std::string first = word(line, "key");
        if (first == "back") {
            tell(window.backKeyEvent);
        } else if (first == "hold") {
            const std::string key = rest(line, "key");
            // insert() tells whether the key was held already: the first hold passes false for a
            // repeat, a second one true. Release takes the key out again, so the next hold is a
            // fresh press.
            window.press(key, true, !_heldKeys.insert(key).second); // again: what a keyboard sends meanwhile
        } else if (first == "release") {
            const std::string key = rest(line, "key");
            _heldKeys.erase(key);
            window.press(key, false);
        } else {
            std::string more; // "Left Ctrl"
            // Leading blanks are not skipped here, so joining the two parts gives back the name
            // with its blank.
            std::getline(line, more);
            window.press(first + more, true);
            run(0.05);
            // The three steps before may have ended the game, and then there may be no window left
            // to ask.
            if (!isOver()) _main->window().press(first + more, false);
        }
        return Json::object();
    });

    // The system's own dialogs, or the one that the game draws in their place.
    const auto drawn = [] {
        // Looked up anew at each call, since the screen and its dialogs change between commands.
        const Screen* screen = app().screens().currentScreen();
        return screen ? screen->getDialogByClass<AlertDialog>() : nullptr;
    };
    add("alerts", [this, drawn](auto&) {
        std::vector<Alert> open;
        // Alerts of the script come first, then the one drawn by the game; answer gives them the
        // same precedence.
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
        // The drawn dialog is answered only when no alert of the script is waiting. With neither
        // open, the script is left to deal with the button.
        if (!dialog || !_script->alerts().empty()) {
            _script->answer(button);
            return Json::object();
        }
        if (button < 0 || button >= int(dialog->alert().buttons.size())) throw std::runtime_error("no such button");
        // Buttons are counted from 0 in the command and from 1 in the dialog, so button 0 becomes
        // 1.
        dialog->press(button + 1);
        run(Dialog::TIME + 0.2); // until it has gone
        return Json::object();
    });
    add("service", [this](auto& line) {
        const std::string name = word(line, "service");
        // The whole remainder is parsed, so the JSON may contain blanks. Malformed JSON throws and
        // becomes the answer.
        _script->set(name, nlohmann::json::parse(rest(line, "answers")));
        return Json::object();
    });
    add("calls", [this](auto&) { return Json{{"calls", _script->takeCalls()}}; });

    add("sounds", [this](auto&) {
        Json effects = Json::array();
        for (auto& played : _main->sound().takePlayed()) effects.push_back(played.name);
        return Json{{"effects", effects},
                    {"music", _main->sound().music()},
                    {"start", _main->sound().musicStart()},
                    {"volume", _main->sound().musicVolume()},
                    {"muted", {{"effects", app().snd().muted()}, {"music", app().mus().muted()}}}};
    });
    add("requests", [this](auto&) {
        Json requests = Json::array();
        for (auto& request : _main->http().takeRequests()) {
            // Cuts the token and all that follows it: "b=1&access_token=z&c=2" becomes "b=1&".
            // Without a token find() gives npos and the url stays whole.
            const std::string url = request.url.substr(0, request.url.find("access_token=")); // it is nobody's business
            requests.push_back({{"method", request.method}, {"url", url}, {"body", request.body}});
        }
        return Json{{"requests", requests}};
    });
    add("hold", [this](auto& line) {
        // Undone by deliver, and at the latest when the driver ends.
        _main->http().hold(rest(line, "path"));
        return Json::object();
    });
    add("deliver", [this](auto& line) {
        std::string path; // none: all
        std::getline(line >> std::ws, path);
        _main->http().letGo(path);
        return Json::object();
    });
    add("connection", [this](auto& line) {
        // Only the exact word "off" cuts the connection; any other word restores it.
        _main->network().switchOff(word(line, "on or off") == "off");
        return Json::object();
    });
}
