// Time, of the game and of the device.

#include "driver/Driver.hpp"

void Driver::addTimeCommands() {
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
            // A word of digits and dots is the time limit, wherever it stands, and the last one
            // wins; it can't be part of the name. "shown Play now 5" waits 5 seconds for "Play
            // now". Other words are joined by single blanks.
            if (part.find_first_not_of("0123456789.") == std::string::npos)
                seconds = std::stod(part);
            else
                name += (name.empty() ? "" : " ") + part;
        }
        until(
            name.empty() ? what : what + " " + name, [&] { return condition->second(name); }, seconds);
        return Json::object();
    });
    add("time", [this](auto& line) {
        // Either form only changes _passed, so the device clock jumps without a step of the game.
        // "+1.5" adds 1500, as stod accepts the plus sign. A date adds its distance from now,
        // which is negative for an earlier one, so the clock then shows exactly that date.
        const std::string when = word(line, "+seconds or a date");
        if (when[0] == '+')
            _passed += Date(std::stod(when) * 1000);
        else
            _passed += dateOf(when) - TimeUtils::now();
        return Json{{"now", TimeUtils::now()}};
    });
}
