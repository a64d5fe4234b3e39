/*
 * Turns finished levels into files for people to read: a tab-separated table with one row a level,
 * a text summary of the whole set, and SVG sheets of the boards. writeReport makes the folder
 * first, since the streams can't create it, and hands the same list to both writers. The order of
 * the list matters: neighbours are compared with each other, and the sheets are cut from it in
 * turn.
 */
#include "levelmaker/Report.hpp"

#include "levelmaker/Sheet.hpp"
#include "rules/levels/TaskData.hpp"

#include <algorithm>
#include <cmath>
#include <fstream>
#include <iomanip>
#include <map>
#include <numeric>
#include <set>
#include <sstream>

namespace {

constexpr int SHEET = 30; // boards on a sheet
constexpr int COLUMNS = 6;

std::string nameOf(int goal) {
    switch (goal) {
    case TaskData::DROPDOWN: return "drop-downs";
    case TaskData::CANDLE: return "candles";
    case TaskData::RABBIT_HAT: return "bags";
    case TaskData::SOCKS: return "socks";
    case TaskData::GIFT: return "gifts";
    case TaskData::FIRECRACKER_LEFT: return "firecrackers";
    case TaskData::SNOWMAN_PLACE: return "snowmen";
    default: return "colour " + std::to_string(goal);
    }
}

// hardestGoal is an index into one list with the colours first and the pieces after them, so that
// list is rebuilt here in the same order. With two colours and one piece goal, index 2 is the
// piece.
std::string hardestGoalOf(const MadeLevel& made) {
    std::vector<int> goals;
    for (const ElementTask& task : made.level.elementTasks) goals.push_back(task.colorNum);
    for (const TaskData& task : getPieceTasks(made.level)) goals.push_back(task.taskId);
    return nameOf(goals.at(made.figures.hardestGoal));
}

std::string goalsOf(const LevelData& level) {
    std::string text;
    for (const TaskData& task : getTasks(level))
        text += (text.empty() ? "" : ", ") + std::to_string(task.goalCount) + " " + nameOf(task.taskId);
    return text;
}

int colorsOf(const LevelData& level) {
    return static_cast<int>(std::set(level.colors.begin(), level.colors.end()).size());
}

// Rounds to the nearest whole number, halves away from zero: 0.125 gives 13.
int percent(double share) {
    return static_cast<int>(std::lround(100 * share));
}

void writeTable(const std::vector<MadeLevel>& levels, std::ostream& out) {
    out << "level\tidea\tgoals\tcolours\tmoves\tplanned %\tall %\tfollower %\tnovice %\tdecent %\texpert "
           "%\tstars\tmoves "
           "left\thardest goal\t"
           "dropped designs\n";
    for (const MadeLevel& made : levels) {
        // The binding needs exactly four shares, and the columns written below must keep the order
        // of the header.
        const auto& [follower, novice, decent, expert] = made.figures.shares;
        out << made.level.num << '\t' << made.idea << '\t' << goalsOf(made.level) << '\t' << colorsOf(made.level)
            << '\t' << made.level.moves << '\t' << percent(made.share) << '\t' << percent(made.figures.crowdShare)
            << '\t' << percent(follower) << '\t' << percent(novice) << '\t' << percent(decent) << '\t'
            << percent(expert) << '\t' << std::setprecision(2) << made.figures.stars << '\t' << made.figures.movesLeft
            << '\t' << hardestGoalOf(made) << '\t' << made.faults.size() << '\n';
    }
}

void writeSummary(const std::vector<MadeLevel>& levels, std::ostream& out) {
    std::map<int, int> tries, moves, colors;
    std::map<std::string, int> hardest, faults;
    double stars = 0;
    std::array<int, 4> early{}, late{};
    int alike = 0;
    for (std::size_t index = 0; index < levels.size(); ++index) {
        const MadeLevel& made = levels[index];
        // The inverse of crowdShare, rounded up: 0.3 gives 3.33 and counts under 4. The lower
        // bound of 0.01 avoids a division by zero and caps the tries at 100.
        if (made.share > 0) ++tries[static_cast<int>(std::ceil(1 / std::max(made.figures.crowdShare, 0.01)))];
        // Integer division groups the moves by fives: 20 to 24 all count under 20.
        ++moves[made.level.moves / 5 * 5];
        ++colors[colorsOf(made.level)];
        ++hardest[hardestGoalOf(made)];
        for (Fault fault : made.faults) ++faults[getName(fault)];
        stars += made.figures.stars / static_cast<double>(levels.size());
        for (std::size_t count = 0; count < early.size(); ++count) {
            early[count] += made.figures.earlyStars[count];
            late[count] += made.figures.lateStars[count];
        }
        // The outline is the idea up to its first colon, or all of it if there is none.
        const auto outlineOf = [](const MadeLevel& one) { return one.idea.substr(0, one.idea.find(':')); };
        if (index > 0 && made.share > 0 && outlineOf(made) == outlineOf(levels[index - 1])) ++alike;
    }
    const auto writeCounts = [&](const char* title, const auto& counts) {
        out << title << '\n';
        for (const auto& [what, count] : counts) out << "  " << what << ": " << count << '\n';
    };
    out << levels.size() << " levels\n";
    writeCounts("tries that players need on average", tries);
    writeCounts("moves, from", moves);
    writeCounts("colours", colors);
    writeCounts("hardest goal", hardest);
    writeCounts("designs dropped", faults);
    const auto writeStars = [&](const char* when, const std::array<int, 4>& games) {
        // At least 1, so that a set without games prints zeros. Each share is rounded by itself:
        // 1, 1, 1, 0 prints 33 33 33 0.
        const double sum = std::max(std::accumulate(games.begin(), games.end(), 0), 1);
        out << "of 100 games won with " << when << ", so many bring 0 to 3 stars:";
        for (int count : games) out << ' ' << percent(count / sum);
        out << '\n';
    };
    writeStars("a third of the moves left", early);
    writeStars("the last moves", late);
    out << "stars of a won game: " << stars << "\nneighbours with one outline: " << alike << '\n';
}

} // namespace

void writeReport(const std::vector<MadeLevel>& levels, const std::filesystem::path& folder) {
    std::filesystem::create_directories(folder);
    std::ofstream table(folder / "levels.tsv"), summary(folder / "summary.txt");
    writeTable(levels, table);
    writeSummary(levels, summary);
    // 65 levels make sheets of 30, 30 and 5. A sheet is named after the number of its first level.
    for (std::size_t first = 0; first < levels.size(); first += SHEET) {
        std::vector<SheetEntry> entries;
        for (std::size_t index = first; index < std::min(first + SHEET, levels.size()); ++index) {
            const MadeLevel& made = levels[index];
            entries.push_back({made.level, std::to_string(made.level.num) + " " + made.idea});
        }
        std::ofstream(folder / ("sheet-" + std::to_string(levels[first].level.num) + ".svg"))
            << drawSheet(entries, COLUMNS);
    }
}
