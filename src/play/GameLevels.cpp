#include "play/GameLevels.hpp"

#include "app/Application.hpp"
#include "app/Config.hpp"
#include "app/Launch.hpp"
#include "app/Main.hpp"
#include "cloud/ErrorRecord.hpp"
#include "cloud/Parse.hpp"
#include "platform/files/Files.hpp"
#include "platform/files/Records.hpp"
#include "platform/net/Http.hpp"
#include "rules/levels/LevelsFile.hpp"
#include "services/RIZizuzuRever.hpp"

#include <chrono>

namespace {

std::filesystem::path downloaded() {
    return Main::instance().records().folder() / "levels.xml";
}

bool areSomebodysOwn() { // the file that the game was started with lies where downloaded ones do
    std::error_code none;
    return std::filesystem::equivalent(downloaded(), Main::instance().launch().levels, none);
}

} // namespace

void GameLevels::onMake() {
    dropOutdated();
    _loader = make<XMLLevelsLoader>(static_cast<LevelsHost&>(*this), _manager);
    _loader->fetchLevelsXML();
}

// An update of the game brings levels that are newer than those downloaded before it.
void GameLevels::dropOutdated() {
    auto& services = app().get<RIZizuzuRever>();
    int& version = services.saved().levelsversion;
    if (version >= Config::CONFIG.levelsVersion() || areSomebodysOwn()) return;
    std::error_code none;
    std::filesystem::remove(downloaded(), none);
    version = Config::CONFIG.levelsVersion();
    services.saveData();
}

void GameLevels::update(int levelsVersion) {
    if (levelsVersion <= app().get<RIZizuzuRever>().saved().levelsversion || areSomebodysOwn()) return;
    std::error_code none;
    const auto written = std::filesystem::last_write_time(downloaded(), none);
    const auto age = std::filesystem::file_time_type::clock::now() - written; // below 0: the clock was set back
    const bool isFresh = !none && age >= age.zero() && age < std::chrono::days(1);
    if (isFresh || std::exchange(_isUpdating, true)) return;
    Main::instance().http().get(this, Parse::staticsAddress() + "/levels.xml",
                                [this, levelsVersion](const Reply& reply) { onUpdate(reply, levelsVersion); });
}

void GameLevels::onUpdate(const Reply& reply, int levelsVersion) {
    _isUpdating = false;
    if (!reply.ok() || !LevelsFile::isXML(reply.body)) return;
    const auto levels = LevelsFile::read(reply.body);
    if (!levels || !levels->isComplete()) return;
    Files::write(downloaded(), reply.body);
    app().get<RIZizuzuRever>().saved().levelsversion = levelsVersion;
    app().get<RIZizuzuRever>().saveData();
    _isUpdated = true;
}

std::optional<std::string> GameLevels::getLevelsXML() {
    _isUpdated = false;
    std::optional<std::string> text;
    if (std::filesystem::exists(downloaded()))
        Errors::boundary("downloaded levels", [&] { text = Files::read(downloaded()); });
    return text;
}

std::unique_ptr<LevelsFile> GameLevels::packagedLevels() {
    return Files::read(Main::instance().launch().levelsFile(), [](std::string text) {
        auto levels = LevelsFile::read(std::move(text));
        return levels ? std::move(levels) : throw std::runtime_error("no whole file of levels");
    });
}

void GameLevels::reportProblem(const std::string& problem) {
    Errors::boundary("levels file", [&] { throw std::runtime_error(problem); });
}

void GameLevels::sendError(const LevelsError& error) {
    Errors::boundary(error.name.c_str(), [&] {
        throw RecordedError({.message = error.message, .id = error.id, .name = error.name, .stack = error.stack});
    });
}
