/*
 * Runs the game from lines of text: answer() looks up the first word among the registered commands
 * and lets the handler read its arguments from the same stream. What a handler throws, also
 * through word(), rest() and number(), becomes the answer. onMake() sets the hooks for errors and
 * for the clock, stores the saved records, then makes the script and Main and registers the
 * commands; onDestroy() undoes this in reverse. Time moves in step(), by a sixtieth of a second,
 * which run() and until() repeat.
 */
#include "driver/Driver.hpp"

#include "platform/assets/AssetManager.hpp"
#include "platform/files/Files.hpp"
#include "platform/files/Records.hpp"
#include "platform/net/Http.hpp"
#include "platform/window/Window.hpp"

std::string word(std::istringstream& line, const char* what) {
    std::string text;
    if (line >> text) return text;
    throw std::runtime_error(std::string("missing: ") + what);
}

// Leading blanks are skipped, so a remainder of blanks alone counts as missing. Blanks inside and
// at the end are kept.
std::string rest(std::istringstream& line, const char* what) {
    std::string text;
    std::getline(line >> std::ws, text);
    if (!text.empty()) return text;
    throw std::runtime_error(std::string("missing: ") + what);
}

double number(std::istringstream& line, const char* what) {
    double value;
    if (line >> value) return value;
    throw std::runtime_error(std::string("no number: ") + what);
}

Date dateOf(const std::string& iso) {
    const auto date = TimeUtils::fromIso(iso);
    if (!date) throw std::runtime_error("no date: " + iso);
    return *date;
}

void Driver::onMake() {
    Errors::report = [this](const char* doing) {
        // Stays set when the command errors empties the list, so the exit code still tells of
        // them.
        _hadErrors = true;
        _errors.push_back(std::string(doing) + ": " + Errors::currentMessage());
    };
    // Milliseconds, worked out from the total of steps: 1 step gives 16 and 60 give 1000. Adding
    // 16 a step would lose 40 in each second.
    TimeUtils::setNow([this] { return _start + _passed + _steps * 1000 / 60; });
    if (!_save.empty()) {
        const auto saved = nlohmann::json::parse(Files::read(_save));
        make<Records>(_launch.data)->store(saved.value("records", saved)); // as it was printed, or the records alone
    }
    _script = make<Script>();
    if (_launch.isPhone)
        _script->set("dialogs", Json::object()); // the system's alerts: no question of theirs lies over the game
    // A bare pointer, so the script has to outlive Main.
    _launch.script = _script.get();
    _main = make<Main>(_launch);
    _main->network().switchOff(false); // the same on every machine
    addTimeCommands();
    addDisplayCommands();
    addGameCommands();
    addSystemCommands();
    addSymbolCommands();
    addBoardCommands();
    add("errors", [this](auto&) { return Json{{"errors", std::exchange(_errors, {})}}; });
    // Without Main isOver() is true, which ends the loop that reads commands once this answer is
    // out.
    add("quit", [this](auto&) {
        end();
        Object::freeDestroyed();
        return Json::object();
    });
}

// As on a phone: what is on its way still arrives, also what was held back.
void Driver::end() {
    // Runs a second time from onDestroy after a quit, and then finds no Main.
    if (_main && _main->http().letGo()) _main->inbox().deliver();
    _main.reset();
}

void Driver::onDestroy() {
    // Main goes first, as it was launched with a pointer to the script. The hooks capture this
    // driver, so they are taken back before it is gone.
    end();
    _script.reset();
    Errors::report = nullptr;
    TimeUtils::setNow(nullptr);
}

Json Driver::answer(const std::string& text) {
    std::istringstream line(text);
    std::string name;
    line >> name;
    try {
        const auto it = _commands.find(name);
        if (it == _commands.end()) throw std::runtime_error("no command " + name);
        Json answer{{"ok", true}};
        // Merged after ok, which therefore stands first in the ordered JSON. An empty object adds
        // nothing.
        answer.update(it->second(line));
        return answer;
    } catch (const std::exception& e) {
        return {{"ok", false}, {"error", e.what()}};
    }
}

void Driver::step() {
    // Files and requests are waited for in real time before the step, so the speed of the machine
    // doesn't change which step sees them.
    AssetManager::waitForFiles();
    while (_main->http().isBusy()) _main->http().wait(0.05);
    _main->step();
    _main->records().wait();
    // Counted last: during the step itself the device clock still shows the time before it.
    ++_steps;
}

void Driver::run(double seconds) {
    // Rounded to whole steps: 0.05 seconds are 3 steps, 0.005 are none.
    for (long n = std::lround(seconds * 60); n > 0 && !isOver(); --n) step();
}

void Driver::until(const std::string& what, const std::function<bool()>& holds, double seconds) {
    // Asked before each step and once more after the last, so 1 second means 60 steps and 61
    // questions. What holds already costs no step, even with 0 seconds.
    for (long n = std::lround(seconds * 60); !holds(); --n) {
        if (n <= 0 || isOver()) throw std::runtime_error("not within " + Json(seconds).dump() + " s: " + what);
        step();
    }
}
