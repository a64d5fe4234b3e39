#pragma once

// The levels that the game plays: those packaged with it, or a newer file that was downloaded.

#include "rules/levels/LevelDataManager.hpp"
#include "rules/levels/LevelsHost.hpp"
#include "rules/levels/XMLLevelsLoader.hpp"

struct Reply;

class GameLevels : public Object, private LevelsHost {
public:
    LevelDataManager& manager() { return _manager; }
    XMLLevelsLoader& loader() { return *_loader; }

    // Fetches the makers' levels when theirs are newer; the next level to be opened comes from them. A file that isn't whole
    // changes nothing.
    void update(int levelsVersion);

private:
    void onMake() override;
    void onDestroy() override { _loader.reset(); }

    std::unique_ptr<LevelsFile> packagedLevels() override;
    bool updatedLevelsAvailable() override { return _isUpdated; }
    std::optional<std::string> getLevelsXML() override;
    void reportProblem(const std::string& problem) override;
    void sendError(const LevelsError& error) override;

    void dropOutdated();
    void onUpdate(const Reply& reply, int levelsVersion);

    bool _isUpdated = false; // since getLevelsXML()
    bool _isUpdating = false;
    LevelDataManager _manager{*this};
    Owned<XMLLevelsLoader> _loader;
};
