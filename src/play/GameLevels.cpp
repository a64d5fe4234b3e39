#include "play/GameLevels.hpp"

#include "app/Application.hpp"
#include "app/Launch.hpp"
#include "app/Main.hpp"
#include "platform/files/Files.hpp"
#include "player/AppData.hpp"

void GameLevels::onMake() {
    _loader = make<XMLLevelsLoader>(static_cast<LevelsHost&>(*this), _manager);
    _loader->fetchLevelsXML();
}

const LevelInPlay& GameLevels::levelInPlay() {
    const AppData& data = app().data();
    _levelInPlay.levelNum = data.levelNum;
    _levelInPlay.levelID = data.levelID;
    _levelInPlay.arePlayableLevel = data.arePlayableLevel;
    return _levelInPlay;
}

std::string GameLevels::packagedLevels() {
    const Launch& launch = Main::instance().launch();
    return Files::read(launch.levels.empty() ? launch.install / "assets/levels.xml" : launch.levels);
}

void GameLevels::reportProblem(const std::string& problem) {
    Errors::boundary("levels file", [&] { throw std::runtime_error(problem); });
}

void GameLevels::sendError(const LevelsError& error) {
    Errors::boundary(error.name.c_str(), [&] { throw std::runtime_error(error.message); });
}
