#include "PlayedBoard.hpp"

#include <set>

// Two bombs swapped with each other: what they hit, in which order, and what they leave.

using nlohmann::json;

namespace {

const char* const BOARD = "colors 1,2,3,4,5,6\n"
                          "1 2 3 4 5 6 1\n"
                          "3 4 5 6 1 2 3\n"
                          "5 6 1 2 3 4 5\n"
                          "2 1 4 %a %b 6 2\n"
                          "1 2 3 4 5 6 1\n"
                          "3 4 5 6 1 2 3\n"
                          "5 6 1 2 3 4 5\n";

std::string boardWith(int a, int b) {
    std::string text = BOARD;
    text.replace(text.find("%a"), 2, std::to_string(a));
    text.replace(text.find("%b"), 2, std::to_string(b));
    return text;
}

struct Played {
    json pair;
    std::vector<std::pair<int, int>> hits; // before anything fell
    std::string cause;
};

Played play(PlayedBoard& game) {
    game.rest();
    game.log.take();
    EXPECT_TRUE(game.swap({3, 3}, {3, 4}));
    Played played;
    const json log = game.log.take();
    for (const json& entry : log) {
        if (entry["what"] == "refill") break;
        if (entry["what"] != "match") continue;
        if (played.pair.is_null()) {
            played.pair = entry;
            continue;
        }
        played.hits.push_back({entry["cells"][0][0], entry["cells"][0][1]});
        played.cause = entry["cause"];
    }
    return played;
}

} // namespace

TEST(BombPairs, ScoresAndReach) {
    const struct {
        int first, second;
        int points;
        std::size_t hits;
        const char* cause;
    } cases[] = {
        {16, 16, 600, 28, "byDoubleBomb1"},            // two squares of 5 x 5, side by side
        {17, 17, 800, 31, "byDoubleArrow"},            // three rows and three columns of 7
        {18, 18, 1200, 47, "byDoubleDoubleColorBomb"}, // everything
        {16, 17, 700, 27, "byBomb1AndArrow"},          // a square, a row, a column
        {17, 16, 700, 27, "byBomb1AndArrow"},
    };
    for (const auto& [first, second, points, hits, cause] : cases) {
        SCOPED_TRACE(std::to_string(first) + " with " + std::to_string(second));
        PlayedBoard game(boardWith(first, second));
        const Played played = play(game);
        EXPECT_EQ(played.pair["points"], points);
        EXPECT_EQ(played.pair["cells"], json({{3, 4}, {3, 3}}));
        EXPECT_EQ(played.hits.size(), hits);
        EXPECT_EQ(std::set(played.hits.begin(), played.hits.end()).size(), hits)
            << "a colour tile is gone after one hit";
        EXPECT_EQ(played.cause, cause);
    }
}

TEST(BombPairs, ColorBombMakesItsPartnersKind) {
    for (const auto& [first, second, made] : {std::tuple{18, 16, 16}, {16, 18, 16}, {18, 17, 17}, {17, 18, 17}}) {
        SCOPED_TRACE(std::to_string(first) + " with " + std::to_string(second));
        PlayedBoard game(boardWith(first, second));
        const int colorNum = game.board.state().getDominateColorOnStage(true);
        std::size_t count = 0;
        for (int i = 0; i < 7; ++i) {
            for (int j = 0; j < 7; ++j) count += game.kind(i, j) == colorNum;
        }
        const Played played = play(game);
        EXPECT_EQ(played.pair["kind"], made);
        EXPECT_EQ(played.pair["partner"], 18);
        EXPECT_EQ(played.hits.size(), count);
        EXPECT_EQ(played.cause, "byBomb1");
        std::size_t bombs = 0;
        for (int i = 0; i < 7; ++i) {
            for (int j = 0; j < 7; ++j) bombs += game.kind(i, j) == made;
        }
        EXPECT_GE(bombs, count + 1) << "the partner stays, and none has fired";
    }
}

TEST(BombPairs, ColorBombTakesItsPartnersColor) {
    PlayedBoard game("colors 1,2,3,4,5\n"
                     "1 2 3 4 5\n"
                     "2 3 4 5 1\n"
                     "5 4 18~1 3+1 2\n"
                     "1 2 1 4 3\n");
    game.rest();
    game.log.take();
    EXPECT_TRUE(game.swap({2, 2}, {1, 2})); // with a 4
    const json log = game.log.take();
    EXPECT_EQ(log[0]["points"], 300);
    std::set<std::pair<int, int>> cells;
    for (std::size_t k = 1; log[k]["what"] == "match"; ++k) {
        EXPECT_EQ(log[k]["cause"], "byColorBomb");
        EXPECT_EQ(log[k]["kind"], 4);
        const json cell = log[k]["cells"][0];
        cells.emplace(cell[0].get<int>(), cell[1].get<int>());
    }
    EXPECT_EQ(cells, (std::set<std::pair<int, int>>{{0, 3}, {2, 1}, {2, 2}, {3, 3}}));
}

TEST(BombPairs, LockedTileInBothSquaresLosesTwoLevels) {
    PlayedBoard game("1 2 3 4 5 6\n"
                     "2 3 4+3 5 6 1\n"
                     "5 4 16 16 2 3\n"
                     "1 2 3 27 5 6\n"
                     "2 1 4 5 6 1\n");
    game.rest();
    game.board.swap({2, 2}, {2, 3});
    game.run(Times::CHANGE + 1);
    EXPECT_EQ(game.tile(1, 2).lockNum, 1);
    EXPECT_EQ(game.tile(3, 3).rockNum, 1);
}

TEST(BombPairs, ArrowsPassWhatTheyCantHit) {
    PlayedBoard game("colors 1,2,3,4,5\n"
                     "21 2 32 4 5\n"
                     "2 3 4 5 1\n"
                     "36 4 17 3 28=5\n"
                     "1 2 25 4 3\n"
                     "5 1 16 2 4\n");
    game.rest();
    game.log.take();
    EXPECT_TRUE(game.doubleTap({2, 2}));
    json hits = json::array();
    for (const json& entry : PlayedBoard::only(game.log.take(), "hit")) hits.push_back(entry["kind"]);
    EXPECT_EQ(std::count(hits.begin(), hits.end(), 25), 1);
    EXPECT_EQ(std::count(hits.begin(), hits.end(), 32), 1);
    EXPECT_EQ(std::count(hits.begin(), hits.end(), 36), 0);
}
