#include "PlayedBoard.hpp"

// What the player puts on the board himself, and what a board says aloud.

namespace {

const char* const BOARD = "refill 1,2,1,2,1,2,1,2\ncolors 1,2,4,5,6,7\ngoals 5:9\n"
                          "5 6 4+1 6 16\n"
                          "25 6 3 4 6\n"
                          "6 3 7 3 22\n"
                          "28=5 5 4 36 21\n"
                          "4 5 6 4 7\n";

class Booster : public PlayedBoard {
public:
    Booster() : PlayedBoard(BOARD) { rest(); }

    bool use(int booster, Cell cell) {
        EXPECT_TRUE(board.takeBooster(booster));
        refused = false;
        tap(cell);
        rest();
        board.giveBackBooster();
        return !refused;
    }
    void notAllowed(const Tile&) override { refused = true; }

    bool refused = false;
};

} // namespace

TEST(Boosters, BombsReplaceFreeColorTiles) {
    for (int booster = 1; booster <= 3; ++booster) {
        Booster game;
        EXPECT_TRUE(game.use(booster, {4, 1}));
        EXPECT_EQ(game.kind(4, 1), 15 + booster);
        EXPECT_EQ(game.have(5), 1) << "the tile counts";
        EXPECT_EQ(game.board.state().leftMoves, 25) << "it is no move";
        for (Cell cell : {Cell{0, 2}, Cell{0, 4}, Cell{1, 0}, Cell{3, 0}, Cell{3, 4}})
            EXPECT_FALSE(game.use(booster, cell));
    }
}

TEST(Boosters, MittenStrikesOneTile) {
    Booster game;
    for (Cell cell : {Cell{0, 4}, Cell{3, 0}, Cell{3, 3}}) EXPECT_FALSE(game.use(4, cell));
    EXPECT_TRUE(game.use(4, {0, 2}));
    EXPECT_EQ(game.tile(0, 2).lockNum, 0);
    EXPECT_TRUE(game.use(4, {2, 4}));
    EXPECT_EQ(game.have(22), 1);
    EXPECT_FALSE(game.use(4, {2, 4})) << "the candle is lit";
    EXPECT_TRUE(game.use(4, {1, 0}));
    EXPECT_NE(game.kind(1, 0), 25);
    EXPECT_EQ(game.board.state().leftMoves, 25);
}

TEST(Boosters, OneAtATime) {
    Booster game;
    EXPECT_TRUE(game.board.takeBooster(2));
    EXPECT_FALSE(game.board.takeBooster(4));
    EXPECT_FALSE(game.swap({2, 1}, {2, 2})) << "a hand with a booster doesn't swipe";
    game.board.giveBackBooster();
    EXPECT_EQ(describeBoard(game.board)["hand"], 0);
}

TEST(Sounds, KeepSilentForAWhile) {
    struct Ears : Booster {
        void sound(BoardSound sound) override {
            if (sound == BoardSound::tileOnPlace) heard.push_back(board.now());
        }
        std::vector<int> heard;
    } game;
    for (int k = 0; k < 20; ++k) {
        const auto swaps = game.board.getSwaps();
        if (swaps.empty()) break;
        game.swap(swaps[0].first, swaps[0].second);
    }
    ASSERT_GT(game.heard.size(), 5u);
    int shortest = 1000;
    for (std::size_t k = 1; k < game.heard.size(); ++k)
        shortest = std::min(shortest, game.heard[k] - game.heard[k - 1]);
    EXPECT_GE(shortest, 11);
}

TEST(Sounds, SpecialTilesRingByTheirRank) {
    struct Ears : PlayedBoard {
        using PlayedBoard::PlayedBoard;
        void sound(BoardSound sound) override { heard.push_back(sound); }
        std::vector<BoardSound> heard;
    };
    const struct {
        const char* rows; // the fourth tile of the last one is swapped with that above
        std::vector<BoardSound> sounds;
    } cases[] = {
        {"1 2 4 1 2 4 1\n2 4 3 4 3 1 2\n4 1 2 3 1 2 4\n", {}},
        {"1 2 4 1 2 4 1\n2 3 3 4 3 1 2\n4 1 2 3 1 2 4\n", {BoardSound::bonusCreating}},
        {"1 2 4 1 2 4 1\n2 3 3 4 3 3 2\n4 1 2 3 1 2 4\n", {BoardSound::crossBombCreating}},
        {"1 2 4 3 2 4 1\n2 3 3 4 3 3 2\n4 1 2 3 1 2 4\n", {BoardSound::colorBombCreating}},
        {"1 2 4 1 2 4 1\n2 4 2 16 1 1 2\n4 1 2 16 1 2 4\n", {BoardSound::blastPair, BoardSound::bomb1}},
        {"1 2 4 1 2 4 1\n2 4 2 17 1 1 2\n4 1 2 18 1 2 4\n", {BoardSound::blastPair, BoardSound::colorBomb}},
        {"1 2 4 1 2 4 1\n2 4 2 1 1 4 2\n4 1 2 18 1 2 4\n", {BoardSound::colorBomb}},
    };
    for (const auto& [rows, sounds] : cases) {
        SCOPED_TRACE(rows);
        Ears game(std::string("colors 1,2,3,4\n1 1 2 3 2 1 1\n") + rows);
        game.rest();
        game.heard.clear();
        game.board.swap({3, 3}, {2, 3});
        game.run(Times::CHANGE + 1);
        std::erase(game.heard, BoardSound::swap);
        std::erase(game.heard, BoardSound::match);
        EXPECT_EQ(game.heard, sounds);
    }
}
