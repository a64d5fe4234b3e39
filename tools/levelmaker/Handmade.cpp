#include "levelmaker/Handmade.hpp"

#include "rules/TileKind.hpp"
#include "rules/levels/XML2LevelDataParser.hpp"

#include <pugixml.hpp>

#include <cctype>
#include <sstream>
#include <stdexcept>

namespace {

constexpr int PLAIN_CODE = 4;
constexpr int SNOW_CODE = 5;

struct Drawn {
    int code;
    int color; // of a fixed tile, or 0
};

Drawn readCell(const std::string& text) {
    switch (text[0]) {
    case 'b': return {TILE_BOMB1, 0};
    case 'c': return {TILE_BOMB2, 0};
    case 'k': return {TILE_BOMB3, 0};
    default: break;
    }
    const int code = text.ends_with('*') ? SNOW_CODE : PLAIN_CODE;
    if (std::isdigit(static_cast<unsigned char>(text[0]))) return {code, text[0] - '0'};
    if (std::isupper(static_cast<unsigned char>(text[0]))) return {code, 0}; // under a piece of the list
    throw std::runtime_error("unknown cell \"" + text + '"');
}

// Turns the drawing into what the game's own file has in its place: rows of codes and fixed tiles.
void expandBoard(pugi::xml_node level) {
    std::istringstream lines(level.child_value("board"));
    int i = 0;
    for (std::string line; std::getline(lines, line);) {
        std::istringstream cells(line);
        std::string codes;
        int j = 0;
        for (std::string cell; cells >> cell; ++j) {
            const Drawn drawn = readCell(cell);
            codes += (j > 0 ? "," : "") + std::to_string(drawn.code);
            if (drawn.color == 0) continue;
            pugi::xml_node tile = level.append_child("tile");
            tile.append_attribute("type") = "fixedTile";
            tile.append_attribute("i") = i;
            tile.append_attribute("j") = j;
            tile.append_attribute("colorNum") = drawn.color;
        }
        if (codes.empty()) continue;
        level.append_child("row").text() = codes.c_str();
        ++i;
    }
}

} // namespace

std::vector<LevelData> readHandmade(const std::filesystem::path& file) {
    pugi::xml_document document;
    if (const auto result = document.load_file(file.c_str()); !result)
        throw std::runtime_error(file.string() + ": " + result.description());
    std::vector<LevelData> levels;
    for (pugi::xml_node level : document.document_element().children("level")) {
        expandBoard(level);
        std::vector<std::string> problems;
        levels.push_back(XML2LevelDataParser::parseLevel(level, problems));
        if (!problems.empty()) throw std::runtime_error(file.string() + ": " + problems.front());
    }
    return levels;
}
