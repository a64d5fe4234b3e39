#include "rules/levels/LevelDataManager.hpp"

#include "rules/levels/LevelsFile.hpp"
#include "rules/levels/LevelsHost.hpp"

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
