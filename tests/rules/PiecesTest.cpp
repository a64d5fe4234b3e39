#include "PlayedBoard.hpp"

// Goal pieces and blockers, each on a board of its own.

using nlohmann::json;

namespace {

// What enters makes no run, and the bomb in a corner keeps the boards from being reshuffled.
std::string quiet(std::string_view rows) {
    return "refill 1,2,1,2,1,2,1,2,1,2,1,2,1,2,1,2,1,2\ncolors 1,2,4,5,6,7\n" + std::string(rows);
}

int countMinions(const PlayedBoard& game) {
    int count = 0;
    const json board = describeBoard(game.board);
    for (const auto& row : board["rows"]) count += int(std::count(row.begin(), row.end(), 38));
    return count;
}

} // namespace

TEST(Pieces, RockIsHitOnceForEachTouchingCell) {
    PlayedBoard game(quiet("16 5 6 4 5\n"
                           "5 6 3 4 6\n"
                           "4 3 7 3 5\n"
                           "6 27~2 3 7 6\n"
                           "7 5 3 6 4\n"));
    game.rest();
    game.log.take();
    EXPECT_TRUE(game.swap({1, 2}, {2, 2}));
    const json log = game.log.take();
    EXPECT_EQ(PlayedBoard::only(log, "match")[0]["special"], 17);
    EXPECT_EQ(PlayedBoard::only(log, "hit").size(), 2u);
    EXPECT_EQ(game.kind(3, 1), 27); // its kind stays, its strength goes
    EXPECT_EQ(game.tile(3, 1).rockNum, 1);
    EXPECT_TRUE(game.doubleTap({4, 2})); // the cross bomb has fallen, and its arrows miss the rock
    EXPECT_EQ(game.tile(3, 1).rockNum, 1);
}

TEST(Pieces, SockSwallowsTheWholeRun) {
    PlayedBoard game(quiet("goals 3:9\n"
                           "16 5 6 4 5\n"
                           "5 6 3 4 6\n"
                           "28=6 3~1 7 3 3\n"
                           "6 25 4 7 6\n"
                           "7 5 6 28=4 4\n"));
    game.rest();
    game.log.take();
    EXPECT_TRUE(game.swap({1, 2}, {2, 2}));
    const json log = game.log.take();
    const json match = PlayedBoard::only(log, "match")[0];
    EXPECT_EQ(match["points"], 0);
    EXPECT_EQ(match["special"], 0);
    EXPECT_EQ(game.kind(3, 1), 25) << "the rock beside the run isn't hit";
    EXPECT_EQ(game.board.state().backMatrix.getValue(2, 1).matchNum, 1) << "the snow stays";
    EXPECT_EQ(game.have(3), 0);
    EXPECT_EQ(game.tile(2, 0).startCount, 2);
    EXPECT_EQ(game.tile(4, 3).startCount, 4);
    EXPECT_EQ(game.board.state().sockCountIndexGrabbed, 4);
}

TEST(Pieces, FullSockLeavesAllItsCells) {
    PlayedBoard game(quiet("16 5 6 4 5\n"
                           "5 6 3 4 6\n"
                           "6 3 7 3 5\n"
                           "7 29=2 0 7 6\n"
                           "5 0 0 6 4\n"));
    game.rest();
    EXPECT_EQ(game.kind(4, 2), 29);
    EXPECT_TRUE(game.swap({1, 2}, {2, 2}));
    EXPECT_EQ(game.have(28), 1);
    EXPECT_EQ(game.board.state().sockCountIndexGrabbed, 2) << "the third tile wasn't needed";
    for (int j = 1; j < 3; ++j) EXPECT_TRUE(game.kind(3, j) < 8 && game.kind(4, j) < 8) << game.grid();
}

TEST(Pieces, BlastFeedsASockToo) {
    PlayedBoard game(quiet("5 6 7 4\n"
                           "28=9 5 16 6\n"
                           "7 4 5 7\n"
                           "6 7 4 5\n"));
    game.rest();
    EXPECT_TRUE(game.doubleTap({1, 2}));
    EXPECT_EQ(game.tile(1, 0).startCount, 8);
}

TEST(Pieces, SockCountsWhatComesAsAFeedingEnds) {
    PlayedBoard game(quiet("16 3 4 5 7 3 4\n"
                           "1 18 1 1 30=12 0 7\n"
                           "7 3 4 5 0 0 4\n"
                           "4 5 7 3 0 0 1\n"
                           "7 3 4 5 7 3 4\n"));
    game.rest();
    EXPECT_TRUE(game.swap({1, 0}, {1, 1})); // a run at once, and a ray 84 steps later
    EXPECT_EQ(game.tile(1, 4).startCount, 8);
}

TEST(Pieces, CandleIsLitOnceAndStays) {
    PlayedBoard game(quiet("16 5 6 4 5\n"
                           "5 6 3 4 6\n"
                           "6 3 7 3 5\n"
                           "7 22 22 7 6\n"));
    game.rest();
    EXPECT_TRUE(game.swap({1, 2}, {2, 2}));
    EXPECT_EQ(game.have(22), 2);
    EXPECT_EQ(game.kind(3, 1), 22);
    EXPECT_TRUE(game.tile(3, 1).isFired);
}

TEST(Pieces, FirecrackerIsLitAtItsTail) {
    // A run in the middle row; the firecrackers stand above, below and at its end.
    const struct {
        int kind;
        bool above, below, right; // lit when it stands there
    } cases[] = {
        {32, false, false, true}, {33, false, true, false}, {34, false, false, false}, {35, true, false, false}};
    for (const auto& [kind, above, below, right] : cases) {
        const std::string piece = std::to_string(kind);
        PlayedBoard game(quiet("16 5 6 4 5 7\n"
                               "5 " +
                               piece +
                               " 3 4 6 5\n"
                               "6 3 7 3 " +
                               piece +
                               " 4\n"
                               "7 " +
                               piece + " 4 7 6 5\n"));
        game.rest();
        EXPECT_TRUE(game.swap({1, 2}, {2, 2}));
        EXPECT_EQ(game.tile(1, 1).matchedCount, above) << kind;
        EXPECT_EQ(game.tile(3, 1).matchedCount, below) << kind;
        EXPECT_EQ(game.tile(2, 4).matchedCount, right) << kind;
    }
}

TEST(Pieces, BagAndFirecrackerLeaveAfterThreeHits) {
    PlayedBoard game(quiet("5 6 4 7\n"
                           "16 24 16 5\n"
                           "4 16 34 6\n"
                           "6 5 7 4\n"));
    game.rest();
    EXPECT_TRUE(game.doubleTap({1, 0})); // each bomb sets off the next, and all three reach both
    EXPECT_EQ(game.have(24), 1);
    EXPECT_EQ(game.have(32), 0);
    EXPECT_EQ(game.board.state().bagCountIndexGrabbed, 3);
    EXPECT_EQ(game.board.state().firecrackerCountIndexGrabbed, 2);
}

TEST(Pieces, SnowmanMovesOnAndLeavesWhenFinished) {
    PlayedBoard game(quiet("36 5 6 16 5\n"
                           "5 6 3 4 6\n"
                           "6 3 7 3 5\n"
                           "7 36=2 36=1 7 6\n"));
    game.rest();
    EXPECT_TRUE(game.swap({1, 2}, {2, 2}));
    EXPECT_EQ(game.have(36), 1);
    EXPECT_FALSE(game.tile(3, 2).hasSnowman);
    EXPECT_FALSE(game.tile(3, 1).hasSnowman);
    EXPECT_TRUE(game.tile(0, 0).hasSnowman) << "the only seat that was free when it was hit";
    EXPECT_EQ(game.tile(0, 0).snowman.leftCount(), 1);
}

TEST(Pieces, SnowmanStaysWhenNoSeatIsFree) {
    PlayedBoard game(quiet("16 5 6 4 5\n"
                           "5 6 3 4 6\n"
                           "6 3 7 3 5\n"
                           "7 36=3 4 7 6\n"));
    game.rest();
    EXPECT_TRUE(game.swap({1, 2}, {2, 2}));
    EXPECT_TRUE(game.tile(3, 1).hasSnowman);
    EXPECT_EQ(game.tile(3, 1).snowman.leftCount(), 2);
}

// By two matches at once: where it sits, or the second one where it flies to.
TEST(Pieces, SnowmanIsHitOnceInAStep) {
    for (const char* board : {"4 5 4 5 4\n"
                              "16 5 2 3 3\n"
                              "2 2 3 36=3 4\n"
                              "5 4 5 6 5\n",
                              "4 5 4 5 4\n"
                              "16 5 2 3 3\n"
                              "2 2 3 4 36=3\n"
                              "36 4 5 6 5\n"}) {
        SCOPED_TRACE(board);
        PlayedBoard game(quiet(board));
        game.rest();
        game.log.take();
        EXPECT_TRUE(game.swap({1, 2}, {2, 2}));
        EXPECT_EQ(PlayedBoard::only(game.log.take(), "hit").size(), 1u);
    }
}

TEST(Pieces, GiftComesOutWhenAllItsSnowIsGone) {
    PlayedBoard game(quiet("gift 2 1 4 2\n"
                           "16 5 6 4 5\n"
                           "5 6 3 4 6\n"
                           "6 3~1 7~1 3 5\n"
                           "7 5 4 7 6\n"));
    game.rest();
    EXPECT_EQ(game.board.state().giftCountIndexGoal, 2);
    EXPECT_FALSE(game.board.state().gifts[0].startedMoving);
    EXPECT_TRUE(game.swap({1, 2}, {2, 2}));
    EXPECT_EQ(game.have(31), 1);

    PlayedBoard bare("gift 0 0 1 1\n16 5 6\n5 6 7\n");
    bare.rest();
    EXPECT_EQ(bare.have(31), 1) << "nothing covers it";
}

TEST(Pieces, ChainOfPropagatorAndMinions) {
    PlayedBoard game(quiet("moves 30\n"
                           "5 6 7 4 5 16\n"
                           "4 5 6 7 4 6\n"
                           "6 37 4 5 6 16\n"
                           "7 4 5 6 7 4\n"
                           "16 5 6 4 5 16\n"
                           "16 7 4 5 6 7\n"));
    game.rest();
    EXPECT_EQ(game.kind(2, 0), 6) << "not before the first move";
    EXPECT_TRUE(game.doubleTap({0, 5}));
    EXPECT_EQ(game.kind(2, 0), 38) << "the left neighbour comes first";
    EXPECT_TRUE(game.doubleTap({2, 5}));
    EXPECT_EQ(game.kind(1, 0), 38);
    game.board.takeBooster(1);
    game.tap({5, 3});
    game.rest();
    EXPECT_EQ(game.kind(5, 3), 16);
    EXPECT_NE(game.kind(1, 1), 38) << "a booster is no move";
}

TEST(Pieces, PropagatorSleepsForTwoMoves) {
    // The mitten hits the propagator; then bombs far off are the moves.
    PlayedBoard game(quiet("37 5 6 7 16 5\n"
                           "4 5 6 4 7 6\n"
                           "6 7 4 5 6 16\n"
                           "7 4 5 6 7 4\n"
                           "4 5 6 4 5 16\n"
                           "16 7 4 5 6 7\n"));
    game.rest();
    game.board.takeBooster(4);
    game.tap({0, 0});
    game.rest();
    EXPECT_FALSE(game.tile(0, 0).waitingForNewMinion);
    for (int minions : {0, 0, 1}) {
        bool isFired = false;
        for (int i = 5; i >= 0 && !isFired; --i) {
            for (int j = 5; j >= 0 && !isFired; --j) isFired = game.kind(i, j) == 16 && game.doubleTap({i, j});
        }
        EXPECT_TRUE(isFired);
        EXPECT_EQ(countMinions(game), minions);
    }
}

TEST(Pieces, MatchedMinionSparesTheBoardOne) {
    PlayedBoard game(quiet("5 3 7 3 5 6\n"
                           "37 6 3 4 6 5\n"
                           "7 4 5 7 4 6\n"
                           "16 7 4 5 7 16\n"));
    game.rest();
    EXPECT_TRUE(game.doubleTap({3, 5}));
    EXPECT_EQ(countMinions(game), 1);
    EXPECT_EQ(game.kind(0, 0), 38);
    EXPECT_TRUE(game.swap({1, 2}, {0, 2}));
    EXPECT_EQ(countMinions(game), 0) << "it has gone, and none came for it";
    EXPECT_TRUE(game.doubleTap({3, 0}));
    EXPECT_EQ(countMinions(game), 1);
}
