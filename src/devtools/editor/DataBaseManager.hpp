#pragma once

// The conversation with the makers' level server: forms go out, XML comes back. Without an address the program starts a
// stand-in for it.

#include "devtools/editor/DeveloperSettings.hpp"
#include "framework/Controller.hpp"

#include <memory>
#include <optional>

class GameBlock;
class LevelServer;
struct LevelData;
namespace pugi {
class xml_node;
}

class DataBaseManager : public Controller {
public:
    static constexpr int LEVELS_PER_PAGE = 10;

    DataBaseManager();
    ~DataBaseManager() override;
    const DeveloperSettings& settings() const { return _settings; }

    // Told the root of the reply, and what went wrong: nothing, when the server has done it. An owner who has gone isn't.
    using Answer = std::function<void(const pugi::xml_node& reply, const std::string& problem)>;
    void saveLeveltoDB(Object* owner, const LevelData& level, int levelId, Answer then); // -1: a new one
    void removeLevelFromDB(Object* owner, int levelId, Answer then);
    void loadLevelsFromDB(Object* owner, int pageNum, Answer then);
    void loadAllLevels(Object* owner, Answer then);

    // Stores levels under the numbers from this one on. It stops at the first that isn't taken, and says so.
    void saveLevelsFromXMLToDB(int fromNum, std::vector<std::string> levels);

private:
    using Form = std::vector<std::pair<std::string, std::string>>;
    void post(Object* owner, const std::string& path, const Form& form, Answer then);
    Form user() const; // whose request it is
    void uploadNext();

    const DeveloperSettings _settings;
    std::unique_ptr<LevelServer> _standIn;
    std::string _address;

    struct Upload {
        int num; // of the next one
        std::vector<std::string> levels;
        size_t done = 0;
        Owned<GameBlock> block;
    };
    std::optional<Upload> _upload;
};
