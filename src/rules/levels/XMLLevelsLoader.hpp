#pragma once

#include "base/EventSender.hpp"

#include <optional>
#include <string>

class LevelDataManager;
class LevelsHost;

// Decides which levels are played: the downloaded ones when they are whole, else the packaged ones.
// For the developer tools it also fetches levels from their server.
class XMLLevelsLoader : public Object {
public:
    static constexpr int LEVELS_PER_PAGE = 10;

    XMLLevelsLoader(LevelsHost& host, LevelDataManager& manager) : _host(host), _manager(manager) {}

    // An update that arrived during the run is taken up here, and only here: no level changes while it is played.
    void fetchLevelsXML();

    // One level by its id, or a page of them.
    void loadLevelsFromDB(int levelId = -1, int pageNum = -1);

    // With the number of stored levels; without one when the server has none.
    EventSender<XMLLevelsLoader, std::optional<int>> levelAreLoadedEvent{this};

private:
    void onLevelsReply(const std::string& text);

    LevelsHost& _host;
    LevelDataManager& _manager;
    bool _cachedLevelsLoaded = false;
};
