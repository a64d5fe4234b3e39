// The game's own levels file: whole, without faults, and with lessons that go as their tips say.

#include "rules/levels/LevelsFile.hpp"
#include "levelmaker/Lessons.hpp"
#include "levelmaker/Maker.hpp"
#include "levelmaker/Soundness.hpp"
#include "platform/files/TemporaryFolder.hpp"
#include "rules/Board.hpp"
#include "rules/BoardLog.hpp"
#include "rules/levels/TipFactory.hpp"
#include "rules/levels/XML2LevelDataParser.hpp"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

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
    for (int num = 1; num <= LevelsFile::LAST_MAP_LEVEL; ++num) {
        const TipData* lastTip = nullptr;
        for (int i = 1; const TipData* tip = TipFactory::getTipDataByLevelNumAndTipNum(num, i); ++i) lastTip = tip;
        if (!lastTip) continue;
        const std::vector<Touch> lesson = getLesson(num);
        const bool isShownAtLast = lastTip->kind == TipData::Kind::tapAnywhere;
        for (int seed = 1; seed <= 20; ++seed) {
            SCOPED_TRACE("level " + std::to_string(num) + ", seed " + std::to_string(seed));
            BoardLog log;
            Board board(levelOf(num), seed, {}, getBoardOptions(num));
            board.setLog(&log);
            rest(board);
            EXPECT_EQ(countMatches(log), 0);
            for (const Touch& touch : lesson) {
                const int moves = board.state().doneMoveCount();
                const Tile* tile = board.state().tileAt(touch.cell);
                ASSERT_TRUE(tile);
                const bool isPlainSwap = touch.kind == Touch::Kind::swap && !tile->isBonus();
                if (touch.kind == Touch::Kind::swap) board.setTip({true, {touch.cell, touch.to}});
                if (touch.kind == Touch::Kind::doubleTap) board.setTip({true, {touch.cell}});
                makeTouch(board, touch);
                rest(board);
                EXPECT_EQ(board.state().doneMoveCount(), moves + (touch.kind != Touch::Kind::place));
                const int matches = countMatches(log);
                if (isPlainSwap && (isShownAtLast || &touch != &lesson.back())) {
                    EXPECT_EQ(matches, 1);
                }
            }
            if (isShownAtLast) {
                for (Cell cell : lastTip->ablePoints()) EXPECT_TRUE(board.state().tileAt(cell));
            }
            EXPECT_EQ(board.phase(), Phase::play);
            EXPECT_GT(board.state().leftMoves, 5);
        }
    }
}

TEST(LevelsFile, WhoOnlyFollowsHintsWinsTheFirstLevels) {
    constexpr int GAMES = 40;
    for (int num = 1; num <= 7; ++num) {
        int won = 0;
        for (int seed = 1; seed <= GAMES; ++seed)
            won += playGame(levelOf(num), Skill::follower, seed, Ending::withGoals).isWon;
        EXPECT_GE(won, 0.75 * GAMES) << "level " << num;
    }
}

// Easy until the first hurdle, and one in each seven levels from there on.
TEST(LevelsFile, TheFirstHourHasItsHurdles) {
    constexpr int GAMES = 60;
    const struct {
        int num;
        double least, most; // of games that a novice wins
    } cases[] = {{8, 0.85, 1}, {11, 0.85, 1}, {15, 0.25, 0.75}, {22, 0.2, 0.75}, {28, 0.25, 0.75}, {29, 0.75, 1}};
    for (const auto& c : cases) {
        int won = 0;
        for (int seed = 1; seed <= GAMES; ++seed)
            won += playGame(levelOf(c.num), Skill::novice, seed, Ending::withGoals).isWon;
        EXPECT_GE(won, c.least * GAMES) << "level " << c.num;
        EXPECT_LE(won, c.most * GAMES) << "level " << c.num;
    }
}

TEST(LevelsFile, StarsFollowTheMovesLeft) {
    int early[4] = {}, late[4] = {}; // by their stars
    for (int num = 8; num <= 4800; num += 200) {
        const LevelData level = levelOf(num);
        for (int seed = 1; seed <= 20; ++seed) {
            const Game game = playGame(level, Skill::decent, seed, Ending::withFinale);
            if (!game.isWon) continue;
            const int left = level.moves - game.moves;
            if (3 * left >= level.moves) ++early[game.stars];
            if (left <= 1) ++late[game.stars];
        }
    }
    EXPECT_GT(early[2] + early[3], 9 * early[1]);
    EXPECT_GT(early[3], early[2]);
    EXPECT_GT(late[1], late[3]);
}

// As the editor writes them.
TEST(LevelMaker, SaysWhatADrawingLacks) {
    const TemporaryFolder sources;
    std::filesystem::copy(LEVELS_FOLDER "/shapes.txt", sources / "shapes.txt");
    const auto draw = [&](int num, const std::string& colors, const std::string& goals, int times = 1) -> std::string {
        std::ostringstream level;
        level << "<level num=\"" << num << "\" name=\"1\" moveCount=\"25\" percents=\"100,125,150\" colors=\"" << colors
              << "\" elementTasks=\"" << goals << "\">";
        for (int row = 0; row < 5; ++row) level << "<row>4,4,4,4,4,4,4</row>";
        level << "</level>";
        std::ofstream file(sources / "handmade.xml");
        file << "<levels>";
        while (times-- > 0) file << level.str();
        file << "</levels>";
        file.close();
        try {
            return makeLevels(sources, 1, num, num).at(0).idea;
        } catch (const std::exception& error) {
            return error.what();
        }
    };
    for (const int num : {50, 200}) { // whether its numbers follow or not
        const std::string refusal = "draw level " + std::to_string(num) + " otherwise: ";
        EXPECT_EQ(draw(num, "1,2,3,4,5", "1:20"), "by hand");
        EXPECT_EQ(draw(num, "1,2,3,4,5", ""), refusal + "no colour goal");
        EXPECT_EQ(draw(num, "1,2,3,4,5,6,7", "1:20"), refusal + "not 4 to 6 colours");
    }
    EXPECT_TRUE(draw(50, "1,2,3,4,5", "1:20", 2).ends_with("two levels 50"));
}

TEST(LevelMaker, MakesTheSameLevelAgain) {
    const auto made = makeLevels(LEVELS_FOLDER, 1, 62, 63);
    ASSERT_EQ(made.size(), 2u);
    const auto again = makeLevels(LEVELS_FOLDER, 1, 63, 63);
    EXPECT_EQ(XML2LevelDataParser::getXMLFromLevel(made[1].level),
              XML2LevelDataParser::getXMLFromLevel(again[0].level));
    EXPECT_EQ(findFaults(made[1].level), std::vector<std::string>());
}
