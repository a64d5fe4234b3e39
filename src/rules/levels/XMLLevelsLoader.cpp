#include "rules/levels/XMLLevelsLoader.hpp"

#include "rules/levels/LevelDataManager.hpp"
#include "rules/levels/LevelsFile.hpp"
#include "rules/levels/LevelsHost.hpp"

void XMLLevelsLoader::fetchLevelsXML() {
    if (_cachedLevelsLoaded && !_host.updatedLevelsAvailable()) return;
    _cachedLevelsLoaded = true;

    std::unique_ptr<LevelsFile> downloaded;
    if (auto text = _host.getLevelsXML(); text && LevelsFile::isXML(*text))
        downloaded = LevelsFile::read(std::move(*text));
    if (downloaded && !downloaded->isComplete()) downloaded.reset();
    _manager.setFiles(_host.packagedLevels(), std::move(downloaded));
}

void XMLLevelsLoader::loadLevelsFromDB(int levelId, int pageNum) {
    LevelServerRequest request;
    if (levelId == -1) {
        const LevelServerUser user = _host.levelServerUser();
        request.path = "/dev/index.php?action=levels&type=getAll";
        request.fields = {
            {"gameId", user.gameId},
            {"userId", user.userId},
            {"isPrivate", std::to_string(user.isPrivate)},
            {"pageNum", std::to_string(pageNum)},
            {"levelsPerPage", std::to_string(LEVELS_PER_PAGE)},
        };
    } else {
        request.path = "/dev/index.php?action=levels&type=getOne";
        request.fields = {{"levelId", std::to_string(levelId)}};
    }
    _host.post(this, request, [this](const std::string& text) { onLevelsReply(text); });
}

void XMLLevelsLoader::onLevelsReply(const std::string& text) {
    std::vector<std::string> problems;
    auto list = LevelServerList::read(text, problems);
    for (const std::string& problem : problems) _host.reportProblem(problem);
    if (!list) return;
    _manager.levelsData = std::move(list->levels);
    if (_manager.levelsData.empty())
        levelAreLoadedEvent.dispatch();
    else
        levelAreLoadedEvent.dispatch(list->count);
}
