// Plays a board by text: reads a drawn level (see BoardText.hpp) from a file, then commands from standard input, one a
// line, and answers each with a line of JSON, in the words of the game's own driver.
//
//   boardtext LEVEL.txt [SEED]             a level drawn as text
//   boardtext --levels FILE.xml N [SEED]   level N of a levels file
//
//   board, log, swaps                      what there is, what happened since the last call, what can be swapped
//   show                                   the grid as text
//   swap R1 C1 R2 C2, tapcell R C          touches; run until they are answered, and say whether a move was made
//   run S, until rest                      let time pass
//   take N, giveback, skip, continue [BOMBS CROSS_BOMBS COLOUR_BOMBS], giveup
//   quit

#include "rules/BoardLog.hpp"
#include "rules/BoardText.hpp"
#include "rules/levels/LevelsFile.hpp"

#include <fstream>
#include <iostream>
#include <nlohmann/json.hpp>
#include <sstream>

using nlohmann::json;

namespace {

constexpr int MAX_STEPS = 60 * 600; // no board is busy for ten minutes

std::string readFile(const std::string& path) {
    std::ifstream file(path);
    if (!file) throw std::runtime_error("can't read " + path);
    std::ostringstream text;
    text << file.rdbuf();
    return text.str();
}

class TextPlayer {
public:
    TextPlayer(TextLevel level, std::uint64_t seed) : _board(std::move(level.level), seed, {}, level.options) {
        _board.setLog(&_log);
        runToRest();
    }

    json answer(const std::string& command, std::istream& words) {
        const int moves = _board.state().doneMoveCount();
        if (command == "board") return describeBoard(_board);
        if (command == "log") return {{"log", _log.take()}};
        if (command == "swaps") return {{"swaps", describeSwaps(_board)}};
        if (command == "show") {
            std::cout << drawBoard(_board.state());
            return json::object();
        }
        if (command == "swap") {
            const Cell from = readCell(words);
            _board.swap(from, readCell(words));
            runToRest();
            return {{"accepted", _board.state().doneMoveCount() != moves}};
        }
        if (command == "tapcell") {
            _board.press(readCell(words));
            _board.release();
            runToRest();
            return {{"accepted", _board.state().doneMoveCount() != moves}};
        }
        if (command == "run") {
            const double seconds = read<double>(words);
            for (int k = 0; k < int(60 * seconds + 0.5); ++k) _board.step();
        } else if (command == "until") {
            if (std::string what; !(words >> what) || what != "rest") throw std::invalid_argument("until rest");
            runToRest();
        } else if (command == "take") {
            return {{"taken", _board.takeBooster(read<int>(words))}};
        } else if (command == "giveback") {
            _board.giveBackBooster();
        } else if (command == "skip") {
            _board.skip();
        } else if (command == "continue") {
            std::array<int, 3> bombs{};
            for (int& count : bombs) words >> count;
            _board.continueLevel(bombs);
        } else if (command == "giveup") {
            _board.giveUp();
        } else {
            throw std::invalid_argument("unknown command " + command);
        }
        return json::object();
    }

private:
    template <class T> static T read(std::istream& words) {
        T value{};
        if (!(words >> value)) throw std::invalid_argument("a number is missing");
        return value;
    }
    static Cell readCell(std::istream& words) {
        const int i = read<int>(words);
        return {i, read<int>(words)};
    }
    void runToRest() {
        int steps = 0;
        do _board.step();
        while (!_board.isAtRest() && ++steps < MAX_STEPS);
        if (steps == MAX_STEPS) throw std::runtime_error("the board doesn't come to rest");
    }

    BoardLog _log;
    Board _board;
};

TextLevel readArguments(const std::vector<std::string>& arguments, std::uint64_t& seed) {
    const bool isFile = arguments.size() > 2 && arguments[0] == "--levels";
    if (arguments.empty()) throw std::invalid_argument("boardtext LEVEL.txt [SEED], or --levels FILE.xml N [SEED]");
    const std::size_t used = isFile ? 3 : 1;
    if (arguments.size() > used) seed = std::stoull(arguments[used]);
    if (!isFile) return readLevel(readFile(arguments[0]));
    const int num = std::stoi(arguments[2]);
    const auto levels = LevelsFile::read(readFile(arguments[1]));
    std::vector<std::string> problems;
    auto level = levels ? levels->getLevelByNum(num, problems) : std::nullopt;
    if (!level) throw std::invalid_argument("no level " + arguments[2] + " in " + arguments[1]);
    for (const std::string& problem : problems) std::cerr << problem << '\n';
    return {std::move(*level), getBoardOptions(num)};
}

} // namespace

int main(int count, char** arguments) {
    try {
        std::uint64_t seed = 1;
        TextPlayer player(readArguments({arguments + 1, arguments + count}, seed), seed);
        for (std::string line; std::getline(std::cin, line);) {
            std::istringstream words(line);
            std::string command;
            if (!(words >> command)) continue;
            if (command == "quit") break;
            json reply;
            try {
                reply = player.answer(command, words);
                reply["ok"] = true;
            } catch (const std::exception& error) {
                reply = {{"ok", false}, {"error", error.what()}};
            }
            std::cout << reply.dump() << std::endl;
        }
        return 0;
    } catch (const std::exception& error) {
        std::cerr << error.what() << '\n';
        return 1;
    }
}
