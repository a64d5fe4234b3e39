// Makes the game's levels file and tells how its levels play.

#include "levelmaker/Report.hpp"
#include "levelmaker/Soundness.hpp"
#include "rules/levels/LevelsFile.hpp"
#include "rules/levels/XML2LevelDataParser.hpp"

#include <fstream>
#include <iostream>
#include <sstream>

namespace {

constexpr std::uint64_t SEED = 1;

void writeLevels(const std::vector<MadeLevel>& levels, const std::filesystem::path& file) {
    std::ofstream out(file, std::ios::binary);
    out << "<?xml version=\"1.0\" encoding=\"utf-8\"?>\n<levels count=\"" << levels.size() << "\">\n";
    for (const MadeLevel& made : levels) out << XML2LevelDataParser::getXMLFromLevel(made.level, "\t") << '\n';
    out << "</levels>\n";
    if (!out.flush()) throw std::runtime_error("can't write " + file.string());
}

int check(const std::filesystem::path& file) {
    std::ostringstream text;
    text << std::ifstream(file, std::ios::binary).rdbuf();
    const auto levels = LevelsFile::read(text.str());
    if (!levels) throw std::runtime_error(file.string() + " is no levels file");
    const std::vector<std::string> faults = findFaults(*levels);
    for (const std::string& fault : faults) std::cout << fault << '\n';
    std::cout << faults.size() << " faults\n";
    return faults.empty() ? 0 : 1;
}

int run(const std::vector<std::string>& arguments) {
    const std::filesystem::path folder = LEVELS_FOLDER;
    const std::string command = arguments.empty() ? "" : arguments[0];
    if (command == "make" && arguments.size() == 2) {
        const auto levels = makeLevels(folder, SEED, 1, LevelsFile::LAST_EVENT_LEVEL);
        writeLevels(levels, folder / "levels.xml");
        writeReport(levels, arguments[1]);
    } else if (command == "try" && arguments.size() == 4) {
        const auto levels = makeLevels(folder, SEED, std::stoi(arguments[2]), std::stoi(arguments[3]));
        writeReport(levels, arguments[1]);
        writeLevels(levels, std::filesystem::path(arguments[1]) / "levels.xml");
    } else if (command == "check" && arguments.size() <= 2) {
        return check(arguments.size() == 2 ? std::filesystem::path(arguments[1]) : folder / "levels.xml");
    } else {
        std::cerr << "levelmaker make REPORT_FOLDER              makes art/levels/levels.xml\n"
                     "levelmaker try REPORT_FOLDER FIRST LAST    only tells what these levels would be like,\n"
                     "                                           and writes them there, to be played\n"
                     "levelmaker check [LEVELS_FILE]             looks for faults in a levels file\n";
        return 2;
    }
    return 0;
}

} // namespace

int main(int argc, char** argv) {
    try {
        return run({argv + 1, argv + argc});
    } catch (const std::exception& error) {
        std::cerr << error.what() << '\n';
        return 1;
    }
}
