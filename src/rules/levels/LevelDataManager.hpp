#pragma once

#include "rules/levels/LevelData.hpp"

#include <memory>
#include <optional>
#include <vector>

class LevelsFile;
class LevelsHost;

// Hands out level records: the game's own, or in the developer tools those of the last list from their server.
class LevelDataManager {
public:
    explicit LevelDataManager(LevelsHost& host);
    ~LevelDataManager();

    // Levels that the downloaded file lacks come from the packaged one.
    void setFiles(std::unique_ptr<LevelsFile> packaged, std::unique_ptr<LevelsFile> downloaded);

    std::optional<LevelData> getLevelDataByNum(int levelNum) const;
    std::optional<LevelData> getCurrentLevelDataByNum() const;
    std::optional<LevelData> getCurrentLevelDataByID() const;
    int getLevelIdByNum() const; // -1 when there is no list
    int getMoveByNum() const;
    int getVersionByNum() const;

    std::vector<LevelData> levelsData; // of the last list from the developer level server

private:
    std::optional<LevelData> findListed(int LevelData::*key, int value) const;

    LevelsHost& _host;
    std::unique_ptr<LevelsFile> _packaged;
    std::unique_ptr<LevelsFile> _downloaded;
};
