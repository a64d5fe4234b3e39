#include "PlayedBoard.hpp"

// One turn from the swap to the settled board.

using nlohmann::json;

namespace {

// What enters these boards makes no run. The bomb in a corner keeps them from being reshuffled.
const char* const QUIET = "refill 1,2,3,4,5,6,7,1,2,3,4,5,6,7\ncolors 1,2,3,4,5,6,7\n";

std::string quiet(std::string_view rows) {
    return QUIET + std::string(rows);
}

json cellsOf(const json& match) {
    return match["cells"];
}

} // namespace

TEST(Turn, SwapRemovesFallsAndRefills) {
    PlayedBoard game(quiet("5 6 1 16\n"
                           "1 2 7 3\n"
                           "3 3 4 6\n"
                           "2 1 3 5\n"));
    game.rest();
    game.log.take();
    EXPECT_TRUE(game.swap({3, 2}, {2, 2}));
    const json log = game.log.take();
    ASSERT_EQ(log.size(), 5u) << log.dump();
    EXPECT_EQ(cellsOf(log[0]), json({{2, 0}, {2, 1}, {2, 2}}));
    EXPECT_EQ(log[0]["points"], 45);
    for (int j = 0; j < 3; ++j) {
        EXPECT_EQ(log[1 + j]["column"], j);
        EXPECT_EQ(log[1 + j]["kind"], j + 1);
    }
    EXPECT_EQ(log[4]["what"], "endOfTurn");
    // The match, then one cell of falling: nothing waits for anything else.
    EXPECT_EQ(log[4]["step"].get<int>() - log[0]["step"].get<int>(), Times::FINISH_DELAY + Times::MOVE);
    EXPECT_EQ(game.grid(), "1 2 3 16\n"
                           "5 6 1 3\n"
                           "1 2 7 6\n"
                           "2 1 4 5\n");
    EXPECT_EQ(game.board.state().leftMoves, 24);
}

TEST(Turn, SwapWithoutMatchGoesBackAndCostsNothing) {
    PlayedBoard game("1 2 3 1\n4 5 6 2\n7 1 2 3\n");
    game.rest();
    const std::string before = game.grid();
    game.board.swap({0, 0}, {0, 1});
    game.run(Times::CHANGE + 1);
    EXPECT_NE(game.grid(), before);
    EXPECT_FALSE(game.board.isAtRest());
    game.rest();
    EXPECT_EQ(game.grid(), before);
    EXPECT_EQ(game.board.state().leftMoves, 25);
}

TEST(Turn, RefusedTouchSaysWhatIsInTheWay) {
    struct Refusals : PlayedBoard {
        using PlayedBoard::PlayedBoard;
        void pressRefused(const Tile& tile) override { said.push_back(describeCell(tile.cell())); }
        void moveRefused(const Tile& tile, const Tile& obstacle, Cell way) override {
            said.push_back({describeCell(tile.cell()), describeCell(obstacle.cell()), describeCell(way)});
        }
        json said = json::array();
    };
    Refusals game("1 2 27 1\n4 5+2 6 2\n7 1 2 3\n");
    game.rest();
    const auto isSaid = [&](Cell from, Cell to, const char* what) {
        game.said.clear();
        game.board.swap(from, to);
        EXPECT_TRUE(game.board.isAtRest());
        EXPECT_EQ(game.said, json::parse(what));
    };
    isSaid({0, 1}, {0, 2}, "[[[0, 1], [0, 2], [0, 1]]]");  // a rock
    isSaid({1, 2}, {1, 1}, "[[[1, 2], [1, 1], [0, -1]]]"); // ice
    isSaid({1, 1}, {1, 0}, "[[1, 1]]");
    isSaid({0, 0}, {-1, 0}, "[]");
    game.board.setTip({true, {{2, 0}, {2, 1}}, false, 0});
    isSaid({2, 1}, {2, 2}, "[[[2, 1], [2, 2], [0, 1]]]");
    isSaid({1, 0}, {0, 0}, "[[[1, 0], [0, 0], [-1, 0]]]");
    EXPECT_EQ(game.board.state().leftMoves, 25);
}

TEST(Turn, FingerThatCameEarlyCountsOnceTheBoardRests) {
    PlayedBoard game(quiet("5 6 1 16\n"
                           "1 2 7 3\n"
                           "3 3 4 6\n"
                           "2 1 3 5\n"));
    game.rest();
    game.board.swap({3, 2}, {2, 2});
    game.run(Times::CHANGE + 1);
    game.board.press({3, 0});
    game.board.release(); // gone before the board rests: never happened
    game.board.press({1, 3});
    game.board.swipe(Direction::up);
    EXPECT_TRUE(game.rest());
    EXPECT_EQ(game.board.state().leftMoves, 24);
    game.board.swipe(Direction::up);
    game.board.release();
    game.rest();
    EXPECT_EQ(game.board.state().leftMoves, 23); // the bomb went off
    game.board.swipe(Direction::left);           // no finger is down any more
    EXPECT_TRUE(game.board.isAtRest());
}

TEST(Turn, TilesAreAnnouncedBeforeTheyFall) {
    struct Falls : PlayedBoard {
        using PlayedBoard::PlayedBoard;
        void tileLoosens(const Tile& tile) override { loosened.push_back({tile.id, board.now() + Times::LOOSE}); }
        void tileFalls(const Tile& tile, Cell from) override {
            if (from.i < 2) fallen.push_back({tile.id, board.now()});
        }
        std::vector<std::pair<int, int>> loosened, fallen; // tile, step
    };
    Falls game(quiet("5 6 1 16\n"
                     "1 2+1 7 3\n"
                     "3 3 4 6\n"
                     "2 1 3 5\n"));
    game.rest();
    EXPECT_TRUE(game.swap({3, 2}, {2, 2}));
    std::sort(game.loosened.begin(), game.loosened.end());
    game.fallen.resize(4); // what has come later falls, too
    std::sort(game.fallen.begin(), game.fallen.end());
    EXPECT_EQ(game.loosened, game.fallen);
}

TEST(Turn, SpecialTileStandsWhereTheTileWasMoved) {
    PlayedBoard game(quiet("5 6 1 2 4\n"
                           "1 3 7 5 3\n"
                           "3 4 3 3 6\n"
                           "2 1 2 5 7\n"));
    game.rest();
    game.log.take();
    EXPECT_TRUE(game.swap({1, 1}, {2, 1}));
    const json match = game.log.take()[0];
    EXPECT_EQ(cellsOf(match), json({{2, 0}, {2, 1}, {2, 2}, {2, 3}}));
    EXPECT_EQ(match["special"], 16);
    EXPECT_EQ(match["points"], 80);
    EXPECT_EQ(game.kind(2, 1), 16);
}

TEST(Turn, CascadeEarnsMoreAndPutsTheSpecialTileLast) {
    PlayedBoard game(quiet("5 6 7 16\n"
                           "6 5 2 7\n"
                           "7 4 3 6\n"
                           "5 3 4 5\n"
                           "2 2 3 2\n"));
    game.rest();
    game.log.take();
    EXPECT_TRUE(game.swap({3, 1}, {3, 2}));
    const json matches = PlayedBoard::only(game.log.take(), "match");
    ASSERT_EQ(matches.size(), 2u);
    EXPECT_EQ(cellsOf(matches[0]), json({{2, 2}, {3, 2}, {4, 2}}));
    EXPECT_EQ(cellsOf(matches[1]), json({{4, 0}, {4, 1}, {4, 2}, {4, 3}}));
    EXPECT_EQ(matches[1]["points"], 160);
    EXPECT_EQ(game.grid(), "4 5 6 16\n"
                           "5 6 3 7\n"
                           "6 5 2 6\n"
                           "7 4 1 5\n"
                           "5 4 7 16\n");
    EXPECT_EQ(game.board.state().leftMoves, 24); // only the swap is a move
}

TEST(Turn, LockedTilesLoseALevelAndStay) {
    PlayedBoard game(quiet("goals 3:9\n"
                           "5 6 1 2\n"
                           "1 2 7 3\n"
                           "3+2 3~2 4 6\n"
                           "2 1 3 5\n"));
    game.rest();
    game.log.take();
    EXPECT_TRUE(game.swap({3, 2}, {2, 2}));
    EXPECT_EQ(game.kind(2, 0), 3);
    EXPECT_EQ(game.tile(2, 0).lockNum, 1);
    EXPECT_EQ(game.have(3), 2); // the locked one isn't collected
    EXPECT_EQ(game.board.state().backMatrix.getValue(2, 1).matchNum, 1);
    EXPECT_EQ(game.log.take()[0]["points"], 45);
    EXPECT_FALSE(game.swap({2, 0}, {2, 1})); // a locked tile can't be moved
}

TEST(Turn, GoalTilesCountBeforeTheyArrive) {
    PlayedBoard game(quiet("goals 3:9\n"
                           "5 6 1 2\n"
                           "1 2 7 4\n"
                           "3 3 4 6\n"
                           "2 1 3 5\n"));
    game.rest();
    game.board.swap({3, 2}, {2, 2});
    game.run(Times::CHANGE + Times::GOAL_TILE_FLIES);
    EXPECT_EQ(game.have(3), 3);
    EXPECT_EQ(game.board.state().goals.taskCells[0].grabbedViewCount, 0);
    game.rest();
    game.run(120);
    EXPECT_EQ(game.board.state().goals.taskCells[0].grabbedViewCount, 3);
}

TEST(Turn, TilesSlidePastHolesAndFixedPieces) {
    // Under the rock nothing can fall straight. What stands beside it slides in, the right one first.
    PlayedBoard game(quiet("1 2 3 16\n"
                           "4 27 5 1\n"
                           "6 0 7 2\n"));
    game.rest();
    EXPECT_EQ(game.kind(2, 1), 4); // from the upper left: a tile tries down-right before down-left
    EXPECT_EQ(game.kind(1, 1), 27);
}

TEST(Turn, CellsUnderHolesFillThemselves) {
    PlayedBoard game("colors 1,2,3\n"
                     "22 -1 37 1\n"
                     "-1 0 -1 2\n"
                     "25 0 25 3\n");
    game.rest();
    EXPECT_NE(game.kind(1, 1), 0);
    EXPECT_NE(game.kind(2, 1), 0);

    PlayedBoard waiting("25 -1 37\n"
                        "-1 0 -1\n");
    waiting.rest();
    EXPECT_EQ(waiting.kind(1, 1), 0); // the rock can go, and something come from there
}

TEST(Turn, DropDownsLeaveBelowAndEnterBySpacing) {
    PlayedBoard game(quiet("dropdowns 1 2 2 1\n"
                           "5 6 7 16\n"
                           "6 5 1 7\n"
                           "5 4 21 6\n"
                           "3 3 4 3\n"));
    game.rest();
    EXPECT_EQ(game.board.state().goals.taskCells[1].goalCount, 2);
    EXPECT_TRUE(game.swap({3, 2}, {3, 3}));
    EXPECT_EQ(game.have(21), 1);
    EXPECT_EQ(game.board.state().dropDownOnStageCount, 0);
    EXPECT_EQ(game.board.state().leftAdditionDropDownCount, 1); // one was there all the time, and one is the most
    // One tile has come since. Of the next the second is due.
    game.log.take();
    EXPECT_TRUE(game.doubleTap({0, 3}));
    const json refills = PlayedBoard::only(game.log.take(), "refill");
    EXPECT_NE(refills[0]["kind"], 21);
    EXPECT_EQ(refills[1]["kind"], 21);
}

TEST(Turn, DoubleTapFiresABombForAMove) {
    PlayedBoard game(quiet("5 6 1 2\n"
                           "1 2 7 3\n"
                           "4 16 4 6\n"
                           "2 1 3 5\n"));
    game.rest();
    game.log.take();
    EXPECT_TRUE(game.doubleTap({2, 1}));
    const json matches = PlayedBoard::only(game.log.take(), "match");
    EXPECT_EQ(matches[0]["points"], 150);
    const json order = {{1, 1}, {3, 1}, {2, 0}, {2, 2}, {1, 0}, {1, 2}, {3, 0}, {3, 2}};
    for (int k = 0; k < 8; ++k) {
        EXPECT_EQ(matches[k + 1]["cells"][0], order[k]);
        EXPECT_EQ(matches[k + 1]["cause"], "byBomb1");
        EXPECT_EQ(matches[k + 1]["points"], 5);
    }
    EXPECT_EQ(game.board.state().leftMoves, 24);
}

TEST(Turn, SelectionByTaps) {
    PlayedBoard game(quiet("5 6 1 2\n"
                           "1 2 7 3\n"
                           "3 3 4 6\n"
                           "2 1 3 5\n"));
    game.rest();
    game.tap({0, 0});
    game.tap({3, 2}); // too far: selected instead
    game.tap({2, 2});
    game.rest();
    EXPECT_EQ(game.board.state().leftMoves, 24);

    // Two taps on a tile forget it again.
    game.tap({0, 0});
    game.tap({0, 0});
    game.tap({0, 1});
    EXPECT_TRUE(game.board.isAtRest());
}

TEST(Turn, BoosterTakenDuringASwapDoesntStopIt) {
    PlayedBoard game(quiet("5 6 1 2\n"
                           "1 2 7 3\n"
                           "3 3 4 6\n"
                           "2 1 3 5\n"));
    game.rest();
    game.board.swap({0, 0}, {0, 1});
    game.run(5);
    EXPECT_TRUE(game.board.takeBooster(4));
    EXPECT_TRUE(game.rest());
    game.board.giveBackBooster();
    EXPECT_TRUE(game.swap({3, 2}, {2, 2}));
}

TEST(Turn, GoesOnWhenPicturesAndTipsFail) {
    struct Clumsy : PlayedBoard {
        using PlayedBoard::PlayedBoard;
        [[noreturn]] static void fail() { throw std::runtime_error("no picture"); }
        void tilesSwap(const Tile&, const Tile&) override { fail(); }
        void tileGone(const Tile&, Exit) override { fail(); }
        void tileMade(const Tile&, Entry) override { fail(); }
        void tileFalls(const Tile&, Cell) override { fail(); }
        void tileLands(const Tile&) override { fail(); }
        void bombExplodes(Cell, bool) override { fail(); }
        void scored(Cell, int) override { fail(); }
        void sound(BoardSound) override { fail(); }
        void turnEnded() override { fail(); }
        void failed(std::string_view error) override { errors += error == "no picture"; }
        int errors = 0;
    } game(quiet("moves 2\n"
                 "5 6 1 2\n"
                 "1 2 7 3\n"
                 "3 3 4 16\n"
                 "2 1 3 5\n"));
    game.rest();
    EXPECT_TRUE(game.swap({3, 2}, {2, 2}));
    EXPECT_TRUE(game.doubleTap({2, 3}));
    EXPECT_GT(game.errors, 20);
    EXPECT_EQ(game.grid().find('0'), std::string::npos) << game.grid();
    EXPECT_EQ(game.board.phase(), Phase::offer);
}

TEST(Turn, SwipeSectors) {
    using enum Direction;
    const std::pair<double, Direction> cases[] = {{0, left},    {45, left},  {45.5, up},  {135, up},  {136, right},
                                                  {225, right}, {226, down}, {305, down}, {306, left}};
    for (const auto& [angle, direction] : cases) EXPECT_EQ(swipeDirection(angle), direction) << angle;
}
