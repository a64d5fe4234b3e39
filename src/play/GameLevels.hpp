#pragma once

// The levels that the game plays: those packaged with it, or a newer file that was downloaded.

#include "rules/levels/LevelDataManager.hpp"
#include "rules/levels/LevelsHost.hpp"
#include "rules/levels/XMLLevelsLoader.hpp"

class GameLevels : public Object, private LevelsHost {
public:
    LevelDataManager& manager() { return _manager; }
    XMLLevelsLoader& loader() { return *_loader; }

private:
    void onMake() override;
    void onDestroy() override { _loader.reset(); }

    const LevelInPlay& levelInPlay() override;
    std::string packagedLevels() override;
    bool updatedLevelsAvailable() override { return false; } // until the game downloads levels
    std::optional<std::string> getLevelsXML() override { return {}; }
    void reportProblem(const std::string& problem) override;
    void sendError(const LevelsError& error) override;
    LevelServerUser levelServerUser() override { return {}; } // the makers' tools ask; they aren't there yet
    void post(Object* owner, const LevelServerRequest& request, Reply onReply) override {}

    LevelInPlay _levelInPlay;
    LevelDataManager _manager{*this};
    Owned<XMLLevelsLoader> _loader;
};
