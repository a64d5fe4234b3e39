#pragma once

#include "rules/levels/LevelData.hpp"

#include <pugixml.hpp>

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

// One levels document: read once, indexed by number, each level parsed when it is asked for.
class LevelsFile {
public:
    static constexpr int LAST_MAP_LEVEL = 4800;
    static constexpr int FIRST_EVENT_LEVEL = 10001;
    static constexpr int LAST_EVENT_LEVEL = 10055;

    static std::unique_ptr<LevelsFile> read(std::string_view text); // null when it isn't XML

    // False for a partial download, which must never replace a whole file.
    bool isComplete() const { return has(LAST_MAP_LEVEL) && has(LAST_EVENT_LEVEL); }
    bool has(int num) const { return _byNum.contains(num); }

    std::optional<LevelData> getLevelByNum(int num, std::vector<std::string>& problems) const;
    std::string count() const; // as the file itself claims

private:
    LevelsFile() = default;

    pugi::xml_document _document;
    std::unordered_map<int, pugi::xml_node> _byNum; // of two levels with one number the first counts
};

// The developer level server's answer to a request for levels.
struct LevelServerList {
    std::vector<LevelData> levels;
    int count = 0; // levels stored for the query, over all its pages

    static std::optional<LevelServerList> read(std::string_view text, std::vector<std::string>& problems);
};
