#pragma once

// Stands in for the makers' level server on this machine: it has the game's levels and keeps, in a file of its own, what
// was stored, changed and removed. Forms come in, XML goes out.

#include "devtools/Server.hpp"
#include "devtools/editor/DeveloperSettings.hpp"

#include <filesystem>
#include <map>
#include <pugixml.hpp>

class LevelServer {
public:
    LevelServer(std::filesystem::path gameLevels, std::filesystem::path ownLevels, DeveloperSettings settings);
    const std::string& url() const { return _server.url; }

private:
    using Form = std::map<std::string, std::string>;
    std::string answer(const std::string& request); // by a thread of the server, one request at a time
    std::string save(const Form& form);
    std::string removeOne(const Form& form);
    std::string getAll(const Form& form) const;
    std::string getEverything() const;
    void load();
    void write() const;

    const std::filesystem::path _gameFile, _ownFile;
    const DeveloperSettings _settings;
    pugi::xml_document _document; // a levelVal for each; those that aren't as in the game have an attribute "own"
    pugi::xml_node _levels;       // their root; empty until the first request
    Server _server;               // the last to come and the first to go
};
