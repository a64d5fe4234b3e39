// The game's own levels file: whole, without faults, and with lessons that go as their tips say.

#include "rules/levels/LevelsFile.hpp"
#include "levelmaker/Maker.hpp"
#include "levelmaker/Soundness.hpp"
#include "rules/Board.hpp"
#include "rules/BoardLog.hpp"
#include "rules/BoardShow.hpp"
#include "rules/levels/XML2LevelDataParser.hpp"

#include <gtest/gtest.h>

#include <fstream>
#include <sstream>

namespace {

const LevelsFile& levelsFile() {
    static const std::unique_ptr<LevelsFile> file = [] {
        std::ostringstream text;
        text << std::ifstream(LEVELS_FOLDER "/levels.xml", std::ios::binary).rdbuf();
        return LevelsFile::read(text.str());
    }();
    return *file;
}

LevelData levelOf(int num) {
    std::vector<std::string> problems;
    return levelsFile().getLevelByNum(num, problems).value();
}

struct Touch {
    enum class Kind { swap, doubleTap, place } kind = Kind::swap; // place: a booster on the first cell
    Cell cell;
    Cell to;
    int booster = 0;
};

constexpr Touch swap(Cell from, Cell to) {
    return {Touch::Kind::swap, from, to};
}
constexpr Touch doubleTap(Cell cell) {
    return {Touch::Kind::doubleTap, cell, {}};
}
constexpr Touch place(int booster, Cell cell) {
    return {Touch::Kind::place, cell, {}, booster};
}

struct Lesson {
    int num;
    std::vector<Touch> touches;
    std::vector<Cell> shownAtLast; // what the last tip points at
};

const Lesson LESSONS[] = {
    {1, {swap({2, 2}, {2, 3}), swap({2, 3}, {3, 3}), swap({5, 2}, {4, 2})}, {}},
    {2, {swap({3, 0}, {3, 1})}, {{3, 2}, {4, 2}, {3, 3}, {4, 3}}},
    {3, {swap({2, 3}, {3, 3}), doubleTap({3, 3})}, {{2, 1}, {3, 1}, {4, 5}}},
    {4, {swap({2, 3}, {3, 3}), doubleTap({5, 3})}, {}},
    {5, {}, {{5, 3}, {5, 5}}},
    {6, {swap({3, 4}, {4, 4}), swap({6, 4}, {5, 4})}, {}},
    {7, {place(1, {3, 4}), swap({3, 4}, {4, 4})}, {}},
    {8, {place(2, {3, 4}), doubleTap({3, 4})}, {}},
    {9, {swap({3, 4}, {4, 4})}, {}},
    {10, {swap({3, 2}, {3, 3}), swap({3, 6}, {3, 5})}, {{3, 4}, {4, 4}, {5, 4}}},
    {11, {place(3, {6, 4}), swap({6, 4}, {6, 5})}, {}},
    {12, {swap({3, 4}, {4, 4})}, {}},
    {13, {place(4, {6, 4})}, {}},
    {14, {swap({3, 3}, {3, 2})}, {}},
    {17, {swap({1, 3}, {2, 3}), swap({1, 5}, {2, 5})}, {}},
    {21, {swap({3, 4}, {3, 3}), swap({3, 3}, {2, 3})}, {{3, 2}}},
    {31, {swap({1, 4}, {2, 4}), swap({3, 2}, {3, 3})}, {{3, 4}}},
    {41, {swap({3, 5}, {3, 6}), swap({3, 4}, {4, 4}), swap({3, 6}, {4, 6})}, {}},
    {51, {swap({3, 6}, {2, 6}), swap({6, 2}, {6, 3})}, {}},
    {61, {swap({4, 5}, {3, 5})}, {}},
    {71, {}, {{3, 3}, {4, 3}, {3, 4}, {4, 4}}},
    {81, {swap({3, 3}, {4, 3}), swap({3, 3}, {4, 3})}, {{5, 3}, {5, 4}, {5, 5}}},
};

void rest(Board& board) {
    int steps = 0;
    do board.step();
    while (!board.isAtRest() && ++steps < 36000);
    ASSERT_TRUE(board.isAtRest());
}

int countMatches(BoardLog& log) {
    int count = 0;
    for (const auto& entry : log.take()) count += entry["what"] == "match";
    return count;
}

} // namespace

TEST(LevelsFile, IsWholeAndSound) {
    EXPECT_TRUE(levelsFile().isComplete());
    EXPECT_EQ(findFaults(levelsFile()), std::vector<std::string>());
}

// Tips light certain cells and allow one touch each: whatever else the board did in between would break the lesson.
TEST(LevelsFile, LessonsGoAsTheirTipsSay) {
    for (const Lesson& lesson : LESSONS) {
        for (int seed = 1; seed <= 20; ++seed) {
            SCOPED_TRACE("level " + std::to_string(lesson.num) + ", seed " + std::to_string(seed));
            BoardShow nobody;
            BoardLog log;
            Board board(levelOf(lesson.num), seed, nobody, getBoardOptions(lesson.num));
            board.setLog(&log);
            rest(board);
            EXPECT_EQ(countMatches(log), 0);
            for (const Touch& touch : lesson.touches) {
                const int moves = board.state().doneMoveCount();
                const Tile* tile = board.state().tileAt(touch.cell);
                ASSERT_TRUE(tile);
                const bool isPlainSwap = touch.kind == Touch::Kind::swap && !tile->isBonus();
                int taps = 0;
                switch (touch.kind) {
                case Touch::Kind::swap:
                    board.setTip({true, {touch.cell, touch.to}});
                    board.swap(touch.cell, touch.to);
                    break;
                case Touch::Kind::doubleTap:
                    board.setTip({true, {touch.cell}});
                    taps = 2;
                    break;
                case Touch::Kind::place:
                    ASSERT_TRUE(board.takeBooster(touch.booster));
                    taps = 1;
                    break;
                }
                while (taps-- > 0) {
                    board.press(touch.cell);
                    board.release();
                }
                rest(board);
                EXPECT_EQ(board.state().doneMoveCount(), moves + (touch.kind != Touch::Kind::place));
                const int matches = countMatches(log);
                const bool isLast = &touch == &lesson.touches.back() && lesson.shownAtLast.empty();
                if (isPlainSwap && !isLast) {
                    EXPECT_EQ(matches, 1);
                }
            }
            for (Cell cell : lesson.shownAtLast) EXPECT_TRUE(board.state().tileAt(cell));
            EXPECT_EQ(board.phase(), Phase::play);
            EXPECT_GT(board.state().leftMoves, 5);
        }
    }
}

TEST(LevelMaker, MakesTheSameLevelAgain) {
    const auto made = makeLevels(LEVELS_FOLDER, 1, 35, 36);
    ASSERT_EQ(made.size(), 2u);
    const auto again = makeLevels(LEVELS_FOLDER, 1, 36, 36);
    EXPECT_EQ(XML2LevelDataParser::getXMLFromLevel(made[1].level),
              XML2LevelDataParser::getXMLFromLevel(again[0].level));
    EXPECT_EQ(findFaults(made[1].level), std::vector<std::string>());
}
