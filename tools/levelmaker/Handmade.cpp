/*
 * Loads levels whose boards are drawn as text in an XML file. For each level a BoardReader turns
 * the drawing into the row and tile elements that the game's format uses, adding them to the
 * loaded document, and XML2LevelDataParser then reads the level from there. The first problem ends
 * the whole reading with an exception.
 */
#include "levelmaker/Handmade.hpp"

#include "levelmaker/Sketch.hpp"
#include "rules/TileKind.hpp"
#include "rules/levels/XML2LevelDataParser.hpp"

#include <pugixml.hpp>

#include <algorithm>
#include <cctype>
#include <sstream>
#include <stdexcept>

namespace {

constexpr std::pair<char, int> BOMBS[] = {{'b', TILE_BOMB1}, {'c', TILE_BOMB2}, {'k', TILE_BOMB3}};
constexpr std::pair<char, const char*> PIECES[] = {
    {'D', "dropDown"}, {'C', "candle"}, {'B', "bag"}, {'P', "propagator"}, {'S', "sock1"}, {'N', "snowmanPlace"},
};
// Arrows take several bytes in UTF-8, so they are compared as whole strings and not by their first
// char.
constexpr std::pair<std::string_view, int> FIRECRACKERS[] = {
    {"→", FIRECRACKER_RIGHT}, {"↓", FIRECRACKER_DOWN}, {"←", FIRECRACKER_LEFT}, {"↑", FIRECRACKER_UP}};

// Reads a drawn board, cell by cell, into what the game's own file has in its place: codes and pieces.
class BoardReader {
public:
    // A pugi::xml_node is a handle: what is appended to this copy appears in the caller's
    // document.
    explicit BoardReader(pugi::xml_node level) : _level(level) {}

    void read() {
        std::istringstream lines(_level.child_value("board"));
        for (std::string line; std::getline(lines, line);) {
            std::istringstream cells(line);
            std::string codes;
            _j = 0;
            for (std::string cell; cells >> cell; ++_j) codes += (_j > 0 ? "," : "") + std::to_string(readCell(cell));
            // Empty lines give no row and don't raise _i, so the tiles' coordinates keep matching
            // the rows.
            if (codes.empty()) continue;
            _level.append_child("row").text() = codes.c_str();
            ++_i;
        }
    }

private:
    int readCell(std::string text) {
        // Snow is cut off first, so stars stand after bars: "3|**" is a 3 with one lock and two
        // layers of snow.
        const int snow = cutSigns(text, '*'), lock = cutSigns(text, '|');
        const int code = codeOf({true, snow, lock, LevelCell::RANDOM_COLOR});
        if (text == ".") return 0;
        // Text is empty when the cell had only signs, as in "**".
        if (text.empty() || text == "o" || text == "_") return code;
        const char sign = text[0];
        const char* number = text.c_str() + 1;
        if (const auto* bomb = std::ranges::find(BOMBS, sign, &std::pair<char, int>::first); bomb != std::end(BOMBS))
            return bomb->second;
        // The cast matters because arrows get here too, and std::isdigit is undefined for negative
        // chars.
        if (std::isdigit(static_cast<unsigned char>(sign))) {
            addTile("fixedTile", "colorNum", text.c_str());
        } else if (sign == 'R') {
            addTile(("rock" + text.substr(1)).c_str());
        } else if (const auto* piece = std::ranges::find(PIECES, sign, &std::pair<char, const char*>::first);
                   piece != std::end(PIECES)) {
            addTile(piece->second, "count", number);
            // last_child() is the tile just added. "N0" is a seat without a snowman; "N" and "N2"
            // have one.
            if (sign == 'N') _level.last_child().append_attribute("hasSnowman") = *number != '0';
        } else if (const auto* cracker =
                       std::ranges::find(FIRECRACKERS, text, &std::pair<std::string_view, int>::first);
                   cracker != std::end(FIRECRACKERS)) {
            addTile("firecracker", "colorNum", std::to_string(cracker->second).c_str());
        } else {
            throw std::runtime_error("unknown cell \"" + text + '"');
        }
        // A piece's cell keeps its own code, with the snow and locks cut off above.
        return code;
    }

    // How often the sign stands at the end.
    static int cutSigns(std::string& text, char sign) {
        // If the text is nothing but signs, npos + 1 wraps to 0 and all of them are counted.
        const auto length = text.find_last_not_of(sign) + 1;
        const auto count = text.size() - length;
        text.resize(length);
        return static_cast<int>(count);
    }

    void addTile(const char* type, const char* attribute = "", const char* value = "") {
        pugi::xml_node tile = _level.append_child("tile");
        tile.append_attribute("type") = type;
        tile.append_attribute("i") = _i;
        tile.append_attribute("j") = _j;
        // Without a value the attribute is left out: "S" gets no count, "S12" gets 12.
        if (*value) tile.append_attribute(attribute) = value;
    }

    pugi::xml_node _level;
    int _i = 0;
    int _j = 0;
};

} // namespace

std::vector<LevelData> readHandmade(const std::filesystem::path& file) {
    pugi::xml_document document;
    if (const auto result = document.load_file(file.c_str()); !result)
        throw std::runtime_error(file.string() + ": " + result.description());
    std::vector<LevelData> levels;
    for (pugi::xml_node level : document.document_element().children("level")) {
        // Has to come before parsing, which needs the rows and tiles added here.
        BoardReader(level).read();
        std::vector<std::string> problems;
        const LevelData drawn = XML2LevelDataParser::parseLevel(level, problems);
        // Searched before drawn is added, or it would find itself.
        if (std::ranges::find(levels, drawn.num, &LevelData::num) != levels.end())
            problems.push_back("two levels " + std::to_string(drawn.num));
        levels.push_back(drawn);
        if (!problems.empty()) throw std::runtime_error(file.string() + ": " + problems.front());
    }
    return levels;
}
