#pragma once

#include "base/Object.hpp"

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

class LevelsFile;
struct LevelData;

// Which level is played or edited. The save data keeps these for the run only.
struct LevelInPlay {
    int levelNum = 1;
    int levelID = -1;                            // on the developer level server; -1 for none
    bool arePlayableLevel = true;                // false: the level comes from the developer tools
    const LevelData* editingLevelData = nullptr; // the level in the editor or its test play
};

struct LevelServerRequest {
    std::string path; // with its query, below the server's address
    std::vector<std::pair<std::string, std::string>> fields;
};

struct LevelServerUser {
    std::string gameId;
    std::string userId;
    int isPrivate = 0;
};

// An error record for the backend.
struct LevelsError {
    int id = 0;
    std::string name;
    std::string message;
    std::string stack;
};

// What the levels need from the application: files, network and a place for complaints.
class LevelsHost {
public:
    virtual ~LevelsHost() = default;

    virtual const LevelInPlay& levelInPlay() = 0;

    virtual std::unique_ptr<LevelsFile> packagedLevels() = 0;
    virtual bool updatedLevelsAvailable() = 0;             // downloaded since the last getLevelsXML()
    virtual std::optional<std::string> getLevelsXML() = 0; // the downloaded copy

    virtual void reportProblem(const std::string& problem) = 0; // in the levels file; it was mended
    virtual void sendError(const LevelsError& error) = 0;

    using Reply = std::function<void(const std::string&)>;
    virtual LevelServerUser levelServerUser() = 0;
    virtual void post(Object* owner, const LevelServerRequest& request, Reply onReply) = 0;
};
