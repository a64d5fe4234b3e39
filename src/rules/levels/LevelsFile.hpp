#pragma once

#include "rules/levels/LevelData.hpp"

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

// One levels document. Where each level stands is found by a quick look through the text; it is parsed when it is asked for.
class LevelsFile {
public:
    static constexpr int LAST_MAP_LEVEL = 4800;
    static constexpr int FIRST_EVENT_LEVEL = 10001;
    static constexpr int LAST_EVENT_LEVEL = 10055;

    static std::unique_ptr<LevelsFile> read(std::string text); // null when it has no levels, or breaks off
    static bool isXML(std::string_view text);                  // all of it: asked once, of a file from outside

    // False for a partial download, which must never replace a whole file.
    bool isComplete() const { return has(LAST_MAP_LEVEL) && has(LAST_EVENT_LEVEL); }
    bool has(int num) const { return _byNum.contains(num); }

    std::optional<LevelData> getLevelByNum(int num, std::vector<std::string>& problems) const;
    std::string count() const; // as the file itself claims

private:
    LevelsFile() = default;

    std::string _text;
    std::unordered_map<int, std::size_t> _byNum; // where they begin; of two levels with one number the first counts
};
