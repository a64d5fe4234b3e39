#pragma once

#include "base/Object.hpp"

class LevelDataManager;
class LevelsHost;

// Decides which levels are played: the downloaded ones when they are whole, else the packaged ones.
class XMLLevelsLoader : public Object {
public:
    XMLLevelsLoader(LevelsHost& host, LevelDataManager& manager) : _host(host), _manager(manager) {}

    // An update that arrived during the run is taken up here, and only here: no level changes while it is played.
    void fetchLevelsXML();

private:
    LevelsHost& _host;
    LevelDataManager& _manager;
    bool _cachedLevelsLoaded = false;
};
