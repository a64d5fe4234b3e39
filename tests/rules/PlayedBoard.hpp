#pragma once

#include "rules/BoardLog.hpp"
#include "rules/BoardShow.hpp"
#include "rules/BoardText.hpp"
#include "rules/Times.hpp"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

// A board drawn as text, played by touches until each is answered.
class PlayedBoard : public BoardShow {
public:
    explicit PlayedBoard(std::string_view text, std::uint64_t seed = 1) : PlayedBoard(readLevel(text), seed) {}
    explicit PlayedBoard(TextLevel text, std::uint64_t seed = 1) : board(text.level, seed, {this}, text.options) {
        board.setLog(&log);
    }

    // False when the board is still busy after ten minutes.
    bool rest() {
        for (int steps = 0; steps < 36000; ++steps) {
            board.step();
            if (board.isAtRest()) return true;
        }
        ADD_FAILURE() << "the board doesn't come to rest\n" << grid() << describeBoard(board).dump();
        return false;
    }
    void run(int steps) {
        while (steps-- > 0) board.step();
    }
    bool swap(Cell from, Cell to) {
        const int moves = board.state().doneMoveCount();
        board.swap(from, to);
        rest();
        return board.state().doneMoveCount() != moves;
    }
    void tap(Cell cell) {
        board.press(cell);
        board.release();
    }
    bool doubleTap(Cell cell) {
        const int moves = board.state().doneMoveCount();
        tap(cell);
        tap(cell);
        rest();
        return board.state().doneMoveCount() != moves;
    }

    std::string grid() const { return drawBoard(board.state()); }
    int kind(int i, int j) const {
        const Tile* tile = board.state().tileAt({i, j});
        return tile ? tile->tileNum : 0;
    }
    const Tile& tile(int i, int j) const { return *board.state().tileAt({i, j}); }
    int have(int goal) const {
        for (const TaskCell& task : board.state().goals.taskCells) {
            if (task.colorNum == goal) return task.grabbedDataCount;
        }
        return -1;
    }
    // The entries of one sort since the last call of log.take().
    static nlohmann::json only(const nlohmann::json& entries, std::string_view what) {
        auto found = nlohmann::json::array();
        for (const auto& entry : entries) {
            if (entry["what"] == what) found.push_back(entry);
        }
        return found;
    }

    void turnEnded() override { ++turns; }
    void failed(std::string_view error) override { ADD_FAILURE() << error; }

    int turns = 0;
    BoardLog log;
    Board board;
};
