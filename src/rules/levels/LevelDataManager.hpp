#pragma once

#include "rules/levels/LevelData.hpp"

#include <memory>
#include <optional>

class LevelsFile;
class LevelsHost;

// Hands out the records of the game's levels.
class LevelDataManager {
public:
    explicit LevelDataManager(LevelsHost& host);
    ~LevelDataManager();

    // Levels that the downloaded file lacks come from the packaged one.
    void setFiles(std::unique_ptr<LevelsFile> packaged, std::unique_ptr<LevelsFile> downloaded);

    std::optional<LevelData> getLevelDataByNum(int levelNum) const;

private:
    LevelsHost& _host;
    std::unique_ptr<LevelsFile> _packaged;
    std::unique_ptr<LevelsFile> _downloaded;
};
