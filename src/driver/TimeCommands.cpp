// Time, the window and the system around the game.

#include "driver/Driver.hpp"
#include "platform/window/Window.hpp"

void Driver::addTimeCommands() {
    const auto tell = [](EventSender<Window>& event) { Errors::boundary("input", [&] { event.dispatch(); }); };
    add("run", [this](auto& line) {
        run(number(line, "seconds"));
        return Json::object();
    });
    add("until", [this](auto& line) {
        const std::string what = word(line, "what to wait for");
        const auto condition = _conditions.find(what);
        if (condition == _conditions.end()) throw std::runtime_error("nobody can wait for " + what);
        std::string name;
        double seconds = 20;
        for (std::string part; line >> part;) {
            if (part.find_first_not_of("0123456789.") == std::string::npos)
                seconds = std::stod(part);
            else
                name += (name.empty() ? "" : " ") + part;
        }
        until(
            name.empty() ? what : what + " " + name, [&] { return condition->second(name); }, seconds);
        return Json::object();
    });
    add("resize", [this](auto& line) {
        int width = 0, height = 0;
        char x = 0;
        if (!(line >> width >> x >> height) || x != 'x' || width < 1 || height < 1)
            throw std::runtime_error("a size is written as 768x1365");
        _main->window().resize(width, height);
        Errors::boundary("resize", [this] { _main->stage().resize(_main->window().screenHeight()); });
        return Json{{"width", _main->stage().screenWidth()}, {"height", _main->stage().screenHeight()}};
    });
    add("background", [this, tell](auto& line) {
        const double seconds = number(line, "seconds");
        _main->stage().cancelTouches();
        tell(_main->window().backgroundEvent);
        _passed += Date(seconds * 1000);
        tell(_main->window().foregroundEvent);
        return Json::object();
    });
    add("focus", [this, tell](auto& line) {
        const std::string state = word(line, "on or off");
        Window& window = _main->window();
        tell(state == "on" ? window.focusGainedEvent : window.focusLostEvent);
        return Json::object();
    });
    add("key", [this, tell](auto& line) {
        if (word(line, "key") != "back") throw std::runtime_error("only the key back is known");
        tell(_main->window().backKeyEvent);
        return Json::object();
    });
    add("time", [this](auto& line) {
        const std::string when = word(line, "+seconds or a date");
        if (when[0] == '+')
            _passed += Date(std::stod(when) * 1000);
        else
            _passed += dateOf(when) - TimeUtils::now();
        return Json{{"now", TimeUtils::now()}};
    });
}

Date dateOf(const std::string& iso) {
    std::tm t{};
    if (!strptime(iso.c_str(), "%Y-%m-%dT%H:%M:%S", &t)) throw std::runtime_error("no date: " + iso);
    return Date(timegm(&t)) * 1000;
}
