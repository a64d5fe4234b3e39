#pragma once

// The game played by a program: a command a line, answered with a line of JSON. Game time passes only when a command
// lets it, as fast as the machine can, and stands still while files load or a request is out.

#include "app/Launch.hpp"
#include "app/Main.hpp"
#include "base/TimeUtils.hpp"
#include "platform/services/Script.hpp"

#include <functional>
#include <nlohmann/json.hpp>
#include <set>
#include <sstream>

using Json = nlohmann::ordered_json;

class Driver : public Object {
public:
    // Save: a file of records, as the command save prints them; empty for none.
    Driver(Launch launch, Date start, std::filesystem::path save = {})
        : _launch(std::move(launch)), _start(start), _save(std::move(save)) {}

    // Never throws: what goes wrong is the answer.
    Json answer(const std::string& line);
    bool isOver() const { return !_main || _main->isOver(); }
    bool hadErrors() const { return _hadErrors || (_main && !_main->problem().empty()); }

    using Command = std::function<Json(std::istringstream&)>;
    void add(const std::string& name, Command command) { _commands[name] = std::move(command); }
    // What `until` can wait for; it is asked with the rest of the line, without the seconds.
    using Condition = std::function<bool(const std::string& name)>;
    void addCondition(const std::string& what, Condition holds) { _conditions[what] = std::move(holds); }
    Main& main() { return *_main; }

    void step();
    void run(double seconds);
    // Steps until it holds; throws after so many seconds, naming what was waited for.
    void until(const std::string& what, const std::function<bool()>& holds, double seconds);
    void awaitFirstScreen(); // until then there are no pictures, and no way to another screen

private:
    void onMake() override;
    void onDestroy() override;
    void end();
    void addTimeCommands();
    void addDisplayCommands();
    void addGameCommands();
    void addSystemCommands();
    void addSymbolCommands();
    void addBoardCommands();
    bool isSeen(const std::string& name); // an object or a text on the screen

    Launch _launch;
    Date _start;
    std::filesystem::path _save;
    Owned<Script> _script;
    Date _passed = 0; // device time beyond the steps: moved by hand, or spent in the background
    long _steps = 0;
    Owned<Main> _main;
    std::map<std::string, Command> _commands;
    std::map<std::string, Condition> _conditions;
    std::set<std::string> _heldKeys;
    std::vector<std::string> _errors;
    bool _hadErrors = false;
};

// Reads the next word, the rest of the line, or a number; throws, naming what is missing.
std::string word(std::istringstream& line, const char* what);
std::string rest(std::istringstream& line, const char* what);
double number(std::istringstream& line, const char* what);
void savePicture(const Pixels& pixels, const std::string& file); // as PNG
Date dateOf(const std::string& iso);                             // 2026-04-01T12:00:00, UTC
