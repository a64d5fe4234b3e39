#include "PlayedBoard.hpp"

#include "rules/MatchManager.hpp"

// From the last goal or the last move to the result.

using nlohmann::json;

namespace {

const char* const BOARD = "5 6 4 6 16\n"
                          "5 6 3 4 6\n"
                          "6 3 7 3 5\n"
                          "7 5 4 7 6\n"
                          "4 7 5 6 4\n";

std::string boardWith(std::string_view settings) {
    return "refill 1,2,1,2,1,2,1,2,1,2\ncolors 1,2,4,5,6,7\n" + std::string(settings) + "\n" + BOARD;
}

bool playRun(PlayedBoard& game) { // the three 3s
    const int moves = game.board.state().leftMoves;
    game.board.swap({1, 2}, {2, 2});
    for (int k = 0; k < 600 && game.board.phase() == Phase::play && (k < 20 || !game.board.isAtRest()); ++k)
        game.board.step();
    return game.board.state().leftMoves == moves - 1;
}

void runUntil(PlayedBoard& game, Phase phase) {
    for (int k = 0; k < 36000 && game.board.phase() != phase; ++k) game.board.step();
    EXPECT_EQ(game.board.phase(), phase) << describeBoard(game.board).dump();
}

} // namespace

TEST(EndOfLevel, WonLevelFiresItsBombsAndTurnsMovesIntoBombs) {
    PlayedBoard game(boardWith("goals 3:3\nmoves 4"));
    game.rest();
    EXPECT_TRUE(playRun(game));
    EXPECT_EQ(game.board.phase(), Phase::won);
    EXPECT_EQ(game.board.state().leftMovesAfterWinMove, 3);
    const int score = game.board.state().levelScore;
    game.run(Times::WON_VIEW - 1);
    EXPECT_EQ(game.board.phase(), Phase::won);
    game.run(1);
    EXPECT_EQ(game.board.phase(), Phase::finale);
    EXPECT_EQ(game.board.state().levelScore > score, true) << "the bomb in the corner has fired";
    runUntil(game, Phase::bombs);
    EXPECT_EQ(game.board.state().leftMoves, 3);
    runUntil(game, Phase::complete);
    EXPECT_EQ(game.board.state().leftMoves, 0);
    for (int i = 0; i < 5; ++i) {
        for (int j = 0; j < 5; ++j) EXPECT_LT(game.kind(i, j), 16);
    }
    EXPECT_FALSE(game.swap({0, 0}, {0, 1}));
}

TEST(EndOfLevel, WaitsForTheLastTileThatFlies) {
    std::string board = boardWith("goals 3:3\nmoves 1");
    board.replace(board.find("16"), 2, "7"); // no bomb, no finale
    PlayedBoard game(board);
    game.rest();
    playRun(game);
    while (game.board.phase() == Phase::won && game.board.state().flyingTileCount > 1) game.run(1);
    ASSERT_EQ(game.board.state().flyingTileCount, 1);
    game.board.skip();
    EXPECT_EQ(game.board.phase(), Phase::waiting);
    runUntil(game, Phase::complete);
    EXPECT_EQ(game.board.state().flyingTileCount, 0);
}

TEST(EndOfLevel, TapsSkipTheGreetingAndTheFlightsOfBombs) {
    PlayedBoard game(boardWith("goals 3:3\nmoves 9"));
    game.rest();
    playRun(game);
    game.board.giveUp();
    EXPECT_EQ(game.board.phase(), Phase::won) << "nobody can lose it any more";
    game.board.skip();
    EXPECT_EQ(game.board.phase(), Phase::finale);
    runUntil(game, Phase::bombs);
    game.run(20);
    game.board.skip();
    EXPECT_EQ(game.board.state().leftMoves, 0);
    EXPECT_EQ(game.board.phase(), Phase::finale);
    runUntil(game, Phase::complete);
}

TEST(EndOfLevel, FirstLevelsEndWithTheGreeting) {
    TextLevel level = readLevel(boardWith("goals 3:3"));
    level.options.hasFinale = false;
    PlayedBoard game(level);
    game.rest();
    playRun(game);
    game.run(Times::WON_VIEW);
    EXPECT_EQ(game.board.phase(), Phase::complete);
    EXPECT_EQ(game.board.state().leftMoves, 24);
    EXPECT_FALSE(getBoardOptions(3).hasFinale);
    EXPECT_TRUE(getBoardOptions(4).hasFinale);
}

TEST(EndOfLevel, LastMoveCanStillWin) {
    PlayedBoard game(boardWith("goals 3:3\nmoves 1"));
    game.rest();
    playRun(game);
    EXPECT_EQ(game.board.phase(), Phase::won);
    runUntil(game, Phase::complete);
}

TEST(EndOfLevel, WithoutColorTilesTheMovesStay) {
    // Nothing can come in from above: the last tile becomes a bomb, and then none is left for the other moves.
    PlayedBoard game("goals 3:3\n"
                     "41 41 41 41\n"
                     "3 3 7 3\n");
    game.rest();
    game.board.swap({1, 2}, {1, 3});
    runUntil(game, Phase::complete);
    EXPECT_EQ(game.board.state().leftMoves, 23);
    EXPECT_EQ(game.grid(), "41 41 41 41\n0 0 0 0\n");
}

TEST(EndOfLevel, OutOfMovesOffersAContinue) {
    PlayedBoard game(boardWith("goals 3:9\nmoves 1"));
    game.rest();
    playRun(game);
    EXPECT_EQ(game.board.phase(), Phase::offer);
    EXPECT_FALSE(game.doubleTap({0, 4}));

    game.board.continueLevel({2, 1, 1});
    game.run(Times::CONTINUE_ARRIVES + 1);
    EXPECT_EQ(game.board.state().leftMoves, 1);
    game.rest();
    EXPECT_EQ(game.board.phase(), Phase::play);
    EXPECT_EQ(game.board.state().leftMoves, 5);
    std::map<int, int> kinds;
    for (int i = 0; i < 5; ++i) {
        for (int j = 0; j < 5; ++j) ++kinds[game.kind(i, j)];
    }
    EXPECT_EQ(kinds[16], 3);
    EXPECT_EQ(kinds[17], 1);
    EXPECT_EQ(kinds[18], 1);
    EXPECT_TRUE(game.doubleTap({0, 4}));

    game.board.giveUp();
    EXPECT_EQ(game.board.phase(), Phase::lost);
}

TEST(EndOfLevel, ContinueIsOfferedAfterAReshuffle) {
    // A lesson that ends with the last move has the board searched, which holds no other.
    struct Lesson : PlayedBoard {
        using PlayedBoard::PlayedBoard;
        void turnEnded() override { board.setTip({}); }
    } game("moves 1\n"
           "41 41 41 41\n"
           "3 3 7 3\n");
    game.rest();
    game.board.swap({1, 2}, {1, 3});
    runUntil(game, Phase::offer);
    game.board.giveUp();
    EXPECT_EQ(game.board.phase(), Phase::lost);
}

TEST(EndOfLevel, StarsComeWithTheCollectedTiles) {
    PlayedBoard game(boardWith("goals 3:4\npercents 30,75,200"));
    game.rest();
    EXPECT_EQ(game.board.state().goals.countsForStars, (std::array{1, 3, 8}));
    playRun(game);
    EXPECT_EQ(game.board.state().goals.starCount, 2);
    EXPECT_DOUBLE_EQ(game.board.state().goals.progressMultiplier(), 3 / 8.);
    EXPECT_EQ(game.board.state().calculateFUUUFactor(), 75);
    EXPECT_EQ(Goals().progressMultiplier(), 1) << "nothing to collect: a full bar";
}

TEST(Hints, BoardWithoutMovesIsReshuffled) {
    PlayedBoard game("colors 1,2,3,4\n1 2 3 4 1\n2 3 4 1 2\n3 4 1+1 2 3\n4 1 2 3 4\n41 2 3 4 41\n");
    const int locked = game.tile(2, 2).id;
    ASSERT_TRUE(game.board.getSwaps().empty());
    game.rest();
    EXPECT_FALSE(game.board.getSwaps().empty());
    EXPECT_GE(PlayedBoard::only(game.log.take(), "reshuffle").size(), 1u);
    EXPECT_EQ(game.board.state().shufflingCount, 0) << "nobody plays under the word, so the row has ended";
    EXPECT_TRUE(searchMatch3(game.board.state().tileMatrix, nullptr).empty());
    EXPECT_EQ(game.tile(2, 2).id, locked);
    EXPECT_EQ(game.kind(2, 2), 1);
}

TEST(Hints, LevelIsLostAfterFiveReshufflesInVain) {
    PlayedBoard game("1 2 41 3\n2 1 41 4\n");
    game.rest();
    EXPECT_EQ(game.board.phase(), Phase::lost);
    EXPECT_TRUE(game.board.state().isDefeatAfter5Shuffling);
    EXPECT_EQ(PlayedBoard::only(game.log.take(), "reshuffle").size(), 5u);
}

TEST(Hints, ShowAMoveToAnIdlePlayer) {
    PlayedBoard game("1 2 3 1\n4 5 6 2\n1 1 7 1\n5 6 2 3\n");
    game.rest();
    EXPECT_EQ(describeSwaps(game.board), json({{{2, 2}, {2, 3}}}));
    game.run(inSteps(5) - 1);
    EXPECT_FALSE(game.board.state().isHintShown);
    game.run(1);
    EXPECT_TRUE(game.board.state().isHintShown);
    EXPECT_EQ(game.board.state().hintPoints, (std::vector<Cell>{{2, 3}, {2, 2}}));
    EXPECT_TRUE(game.swap({2, 3}, {2, 2}));
    EXPECT_FALSE(game.board.state().isHintShown);
}

TEST(Hints, ComeAgainWhenTheirTimeWasSetDuringASwapInVain) {
    PlayedBoard game("1 2 3 1\n4 5 6 2\n1 1 7 1\n5 6 2 3\n");
    game.rest();
    game.board.swap({0, 0}, {0, 1});
    game.run(5);
    game.board.setHintTime(2);
    game.rest();
    game.run(inSteps(2));
    EXPECT_TRUE(game.board.state().isHintShown);
}

TEST(Hints, TipAllowsOnlyItsMove) {
    PlayedBoard game("16 2 3 1\n4 5 6 2\n1 1 7 1\n1 6 2 3\n");
    game.rest();
    game.board.setTip({true, {{2, 3}, {2, 2}}, false, 0});
    EXPECT_FALSE(game.swap({0, 0}, {0, 1}));
    EXPECT_FALSE(game.doubleTap({0, 0}));
    game.run(inSteps(0.1));
    EXPECT_TRUE(game.board.state().isHintShown);
    EXPECT_TRUE(game.swap({2, 2}, {2, 3}));
    EXPECT_FALSE(game.board.state().tip.isTip);
}
