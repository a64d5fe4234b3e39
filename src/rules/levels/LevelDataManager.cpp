#include "rules/levels/LevelDataManager.hpp"

#include "rules/levels/LevelsFile.hpp"
#include "rules/levels/LevelsHost.hpp"

#include <algorithm>

namespace {
constexpr int NO_LEVEL_ERROR = 256;
}

LevelDataManager::LevelDataManager(LevelsHost& host) : _host(host) {}
LevelDataManager::~LevelDataManager() = default;

void LevelDataManager::setFiles(std::unique_ptr<LevelsFile> packaged, std::unique_ptr<LevelsFile> downloaded) {
    _packaged = std::move(packaged);
    _downloaded = std::move(downloaded);
}

std::optional<LevelData> LevelDataManager::getLevelDataByNum(int levelNum) const {
    if (!_host.levelInPlay().arePlayableLevel) return findListed(&LevelData::num, levelNum);

    std::vector<std::string> problems;
    std::optional<LevelData> level;
    for (const auto* file : {_downloaded.get(), _packaged.get()})
        if (file && !level) level = file->getLevelByNum(levelNum, problems);
    for (const std::string& problem : problems) _host.reportProblem(problem);
    if (!level) {
        const LevelsFile* file = _downloaded ? _downloaded.get() : _packaged.get();
        _host.sendError({
            .id = NO_LEVEL_ERROR,
            .name = "getLevelByNum",
            .message = "Strange; no have level (" + std::to_string(levelNum) + ") count:" + (file ? file->count() : ""),
            .stack = "XML2LevelDataParser.getLevelByNum()",
        });
    }
    return level;
}

std::optional<LevelData> LevelDataManager::getCurrentLevelDataByNum() const {
    return getLevelDataByNum(_host.levelInPlay().levelNum);
}

std::optional<LevelData> LevelDataManager::getCurrentLevelDataByID() const {
    return findListed(&LevelData::id, _host.levelInPlay().levelID);
}

int LevelDataManager::getLevelIdByNum() const {
    const auto level = findListed(&LevelData::num, _host.levelInPlay().levelNum);
    return level ? level->id : -1;
}

int LevelDataManager::getMoveByNum() const {
    if (const LevelData* edited = _host.levelInPlay().editingLevelData) return edited->moves;
    const auto level = getCurrentLevelDataByNum();
    return level ? level->moves : 0;
}

int LevelDataManager::getVersionByNum() const {
    const auto level = getCurrentLevelDataByNum();
    return level ? level->version : 0;
}

// The first of the list stands in for one that it lacks.
std::optional<LevelData> LevelDataManager::findListed(int LevelData::*key, int value) const {
    if (levelsData.empty()) return {};
    const auto found = std::ranges::find(levelsData, value, key);
    return found != levelsData.end() ? *found : levelsData.front();
}
