#include "assets/AssetList.hpp"

#include "assets/ArtError.hpp"
#include "assets/WholeFile.hpp"

#include <algorithm>
#include <map>
#include <regex>
#include <sstream>

std::vector<std::string> AssetEntry::labels() const {
    static const std::regex ONE(R"(frame label (\w+))"), SEVERAL(R"(frame labels ((?:\w+, )+\w+))");
    std::smatch match;
    if (std::regex_search(needs, match, ONE)) return {match[1]};
    std::vector<std::string> labels;
    if (!std::regex_search(needs, match, SEVERAL)) return labels;
    std::istringstream stream(match[1]);
    for (std::string label; std::getline(stream >> std::ws, label, ',');) labels.push_back(label);
    return labels;
}

AssetList::AssetList(const std::filesystem::path& file) {
    std::istringstream stream(readWhole(file));
    std::map<std::string, std::vector<AssetEntry>> places;
    std::map<std::string, std::pair<std::string, std::string>> libraries; // name -> atlas, file
    std::vector<std::string> order;
    int number = 0;
    for (std::string line; std::getline(stream, line);) {
        if (++number == 1 || line.empty()) continue;
        std::vector<std::string> cells;
        std::istringstream cellStream(line);
        for (std::string cell; std::getline(cellStream, cell, '\t');) cells.push_back(cell);
        if (cells.size() < 5) throw ArtError(file, number, "lacks columns");
        AssetEntry entry{cells[2]};
        entry.kind = cells[1], entry.needs = cells[4], entry.line = number;
        const std::string size = cells[3].starts_with("about ") ? cells[3].substr(6) : cells[3];
        if (std::sscanf(size.c_str(), "%d x %d", &entry.width, &entry.height) == 2)
            entry.isExact = !cells[3].starts_with("about");
        if (cells[0] == "file" && entry.kind == "atlas") {
            order.push_back(entry.name);
        } else if (cells[0] == "file" && entry.kind == "image") {
            single.push_back(entry);
        } else if (cells[0] == "file" && entry.kind == "library") {
            static const std::regex PLACE(R"(file (assets/\S+\.json), built on atlas (\w+))");
            std::smatch match;
            if (!std::regex_search(entry.needs, match, PLACE))
                throw ArtError(file, number, "a library says: file assets/….json, built on atlas NAME");
            libraries[entry.name] = {match[2], match[1]};
        } else if (cells[0] != "font") {
            std::vector<AssetEntry>& entries = places[cells[0]];
            for (const AssetEntry& other : entries)
                if (other.name == entry.name)
                    throw ArtError(file, number,
                                   "\"" + entry.name + "\" is in the list twice, also in line " +
                                       std::to_string(other.line));
            entries.push_back(std::move(entry));
        }
    }
    for (const std::string& name : order) {
        AtlasList atlas{name, places["atlas:" + name], {}};
        for (const auto& [library, place] : libraries)
            if (place.first == name) atlas.libraries.push_back({library, place.second, places["lib:" + library]});
        atlases.push_back(std::move(atlas));
    }
}
