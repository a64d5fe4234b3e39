#pragma once

#include "rules/levels/LevelData.hpp"

#include <string>
#include <string_view>
#include <vector>

namespace pugi {
class xml_node;
}

// Turns `level` elements into records and back.
class XML2LevelDataParser {
public:
    // The record is sound, but need not be playable. What had to be mended is added to the problems.
    static LevelData parseLevel(const pugi::xml_node& element, std::vector<std::string>& problems);

    static std::vector<int> getColorArray(std::string_view colors);
    static std::vector<ElementTask> getElementTasksFromString(std::string_view str);

    // The same element as text, without a last line feed. Levels without a version have no server id either: that is how
    // the editor writes them.
    static std::string getXMLFromLevel(const LevelData& level, const std::string& indent = "");
    static std::string getElementTasksString(const std::vector<ElementTask>& tasks); // without goals of 0 tiles
};
