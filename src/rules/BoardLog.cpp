/*
 * Appends one JSON object for each thing the board reports, in the order of the calls, until
 * take() hands the list over and starts a new one.
 */
#include "rules/BoardLog.hpp"

#include "rules/BoardText.hpp"

#include <nlohmann/json.hpp>

// Both are defined here because the header only declares the JSON type, and the list of entries
// needs it complete.
BoardLog::BoardLog() = default;
BoardLog::~BoardLog() = default;

void BoardLog::refill(int step, const Tile& tile) {
    _entries.push_back(
        {{"what", "refill"}, {"step", step}, {"row", tile.i}, {"column", tile.j}, {"kind", tile.tileNum}});
}

void BoardLog::match(int step, const MatchData& match, MatchTypes type, int points) {
    auto cells = nlohmann::json::array();
    for (Cell cell : match.coordinates) cells.push_back(describeCell(cell));
    // The special is 0 for three cells and for tiles that go to a sock; four cells elsewhere give
    // match.bonusNum.
    nlohmann::json entry{{"what", "match"},
                         {"step", step},
                         {"cells", std::move(cells)},
                         {"kind", match.colorNum},
                         {"special", match.coordinates.size() > 3 && !match.goesToSock ? match.bonusNum : 0},
                         {"cause", getMatchTypeName(type)},
                         {"points", points}};
    // The key is left out when there is no second colour, which -1 stands for.
    if (match.extraColorNum != -1) entry["partner"] = match.extraColorNum;
    _entries.push_back(std::move(entry));
}

void BoardLog::hit(int step, const Tile& piece, int left) {
    _entries.push_back({{"what", "hit"},
                        {"step", step},
                        {"cell", describeCell(piece.cell())},
                        {"kind", piece.tileNum},
                        {"left", left}});
}

void BoardLog::reshuffle(int step) {
    _entries.push_back({{"what", "reshuffle"}, {"step", step}});
}

void BoardLog::endOfTurn(int step) {
    _entries.push_back({{"what", "endOfTurn"}, {"step", step}});
}

nlohmann::json BoardLog::take() {
    // The list is left empty, so nothing is handed out twice.
    return std::exchange(_entries, {});
}
