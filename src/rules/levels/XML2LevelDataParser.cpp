#include "rules/levels/XML2LevelDataParser.hpp"

#include "rules/levels/LevelCheck.hpp"

#include <pugixml.hpp>

#include <algorithm>
#include <charconv>
#include <cmath>
#include <limits>
#include <optional>
#include <sstream>

namespace {

// Not a number at all gives NaN.
double toNumber(std::string_view text) {
    static constexpr std::string_view BLANKS = " \t\r\n"; // a row may stand on a line of its own
    text.remove_prefix(std::min(text.find_first_not_of(BLANKS), text.size()));
    text = text.substr(0, text.find_last_not_of(BLANKS) + 1);
    double value = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error != std::errc() || end != text.data() + text.size()) return std::numeric_limits<double>::quiet_NaN();
    return value;
}

int toInt(std::string_view text) {
    const double value = std::trunc(toNumber(text));
    const bool fits = value >= std::numeric_limits<int>::min() && value <= std::numeric_limits<int>::max();
    return fits ? static_cast<int>(value) : 0;
}

std::vector<std::string_view> split(std::string_view text, char separator) {
    std::vector<std::string_view> pieces;
    for (;;) {
        const auto end = text.find(separator);
        pieces.push_back(text.substr(0, end));
        if (end == std::string_view::npos) return pieces;
        text.remove_prefix(end + 1);
    }
}

std::vector<int> toInts(std::string_view text) {
    std::vector<int> numbers;
    for (std::string_view piece : split(text, ',')) numbers.push_back(toInt(piece));
    return numbers;
}

std::optional<OtherTileData> parsePiece(const pugi::xml_node& element) {
    const std::string_view name = element.attribute("type").value();
    const auto type = std::ranges::find(ITEM_TYPES, name, &ItemTypeData::name);
    if (type == std::end(ITEM_TYPES)) return {};
    const auto number = [&](const char* attribute) { return toInt(element.attribute(attribute).value()); };
    return OtherTileData{
        .tType = ItemType(type - std::begin(ITEM_TYPES)),
        .i = number("i"),
        .j = number("j"),
        .colorNum = number("colorNum"),
        .sockCount = number("count"),
        .hasSnowman = std::string_view(element.attribute("hasSnowman").value()) == "true",
    };
}

template <class Range> void writeJoined(std::ostream& out, const Range& values) {
    const char* separator = "";
    for (const auto& value : values) {
        out << separator << value;
        separator = ",";
    }
}

std::string escaped(const std::string& text) {
    std::string result;
    for (char c : text) {
        switch (c) {
        case '&': result += "&amp;"; break;
        case '<': result += "&lt;"; break;
        case '"': result += "&quot;"; break;
        default: result += c;
        }
    }
    return result;
}

void writePiece(std::ostream& out, const OtherTileData& piece) {
    out << "<tile type=\"" << ITEM_TYPES[int(piece.tType)].name << "\" i=\"" << piece.i << "\" j=\"" << piece.j << '"';
    switch (piece.tType) {
    case ItemType::fixedTile:
    case ItemType::firecracker: out << " colorNum=\"" << piece.colorNum << '"'; break;
    case ItemType::gift: out << " colorNum=\"" << piece.colorNum << "\" count=\"" << piece.sockCount << '"'; break;
    case ItemType::snowmanPlace:
        out << " count=\"" << piece.sockCount << "\" hasSnowman=\"" << (piece.hasSnowman ? "true" : "false") << '"';
        break;
    case ItemType::sock1:
    case ItemType::sock2:
    case ItemType::sock3:
    case ItemType::propagator: out << " count=\"" << piece.sockCount << '"'; break;
    default: break;
    }
    out << "/>\n";
}

} // namespace

std::vector<int> XML2LevelDataParser::getColorArray(std::string_view colors) {
    return toInts(colors);
}

std::vector<ElementTask> XML2LevelDataParser::getElementTasksFromString(std::string_view str) {
    std::vector<ElementTask> tasks;
    if (str.empty()) return tasks;
    for (std::string_view piece : split(str, ',')) {
        const auto parts = split(piece, ':');
        tasks.push_back({toInt(parts[0]), parts.size() > 1 ? toInt(parts[1]) : 0});
    }
    return tasks;
}

LevelData XML2LevelDataParser::parseLevel(const pugi::xml_node& element, std::vector<std::string>& problems) {
    const auto text = [&](const char* attribute) { return element.attribute(attribute).value(); };
    LevelData level;
    level.num = toInt(text("num"));
    level.id = toInt(text("levelId"));
    level.name = text("name");
    level.version = toInt(text("version"));
    level.moves = toInt(text("moveCount"));
    level.colors = getColorArray(text("colors"));
    level.elementTasks = getElementTasksFromString(text("elementTasks"));
    level.dropDownCount = toInt(text("dropDownCount"));
    level.minMoves = toInt(text("minMoves"));
    level.maxMoves = toInt(text("maxMoves"));
    level.maxOnStage = toInt(text("maxOnStage"));

    const auto percents = split(text("percents"), ',');
    level.percents.fill(std::numeric_limits<double>::quiet_NaN());
    if (percents.size() == level.percents.size()) std::ranges::transform(percents, level.percents.begin(), toNumber);

    for (const pugi::xml_node& row : element.children("row")) level.tileMatrix.push_back(toInts(row.child_value()));
    for (const pugi::xml_node& tile : element.children("tile")) {
        if (const auto piece = parsePiece(tile))
            level.otherTilesData.push_back(*piece);
        else
            problems.push_back("level " + std::to_string(level.num) + ": unknown piece \"" +
                               tile.attribute("type").value() + '"');
    }

    mendLevel(level, problems);
    return level;
}

std::string XML2LevelDataParser::getElementTasksString(const std::vector<ElementTask>& tasks) {
    std::string result;
    for (const ElementTask& task : tasks) {
        if (task.count <= 0) continue;
        if (!result.empty()) result += ',';
        result += std::to_string(task.colorNum) + ':' + std::to_string(task.count);
    }
    return result;
}

std::string XML2LevelDataParser::getXMLFromLevel(const LevelData& level, const std::string& indent) {
    std::ostringstream out;
    const auto attribute = [&out](const char* name, const auto& value) { out << ' ' << name << "=\"" << value << '"'; };
    out << indent << "<level";
    attribute("num", level.num);
    if (level.version > 0) attribute("levelId", level.id);
    attribute("name", escaped(level.name));
    if (level.version > 0) attribute("version", level.version);
    attribute("moveCount", level.moves);
    out << " colors=\"";
    writeJoined(out, level.colors);
    out << "\" percents=\"";
    writeJoined(out, level.percents);
    out << '"';
    attribute("elementTasks", getElementTasksString(level.elementTasks));
    attribute("dropDownCount", level.dropDownCount);
    attribute("minMoves", level.minMoves);
    attribute("maxMoves", level.maxMoves);
    attribute("maxOnStage", level.maxOnStage);
    out << ">\n";
    for (const auto& row : level.tileMatrix) {
        out << indent << "\t<row>";
        writeJoined(out, row);
        out << "</row>\n";
    }
    for (const OtherTileData& piece : level.otherTilesData) {
        out << indent << '\t';
        writePiece(out, piece);
    }
    out << indent << "</level>";
    return out.str();
}
