#include "PlayedBoard.hpp"

#include "base/Random.hpp"

#include <cstdlib>

// Boards with everything on them, played at random: whatever happens, a turn ends once and leaves no hole.

namespace {

TextLevel createRandomLevel(Random& random, const char* goals = "moves 1000\ngoals 1:9999\n") {
    const int rows = 4 + random.below(6), cols = 4 + random.below(6);
    std::string text = std::string(goals) + "dropdowns 5 3 9 2\n";
    text += "colors " + std::string(random.below(4) ? "1,2,3,4,5\n" : "1,2,3,4\n");
    const int oddity = random.below(30); // percent of cells that aren't plain
    for (int i = 0; i < rows; ++i) {
        for (int j = 0; j < cols; ++j) {
            std::string cell = "?";
            if (random.below(100) < oddity) {
                static const char* const CELLS[] = {"-1", "-1",   "0",    "?+1", "?+3", "?+2~1", "?~2", "?~1",
                                                    "16", "17",   "18",   "21",  "22",  "24",    "25",  "27",
                                                    "40", "28=3", "28=9", "32",  "33",  "34",    "35",  "36=3",
                                                    "36", "36=2", "37",   "37",  "41",  "26~1"};
                cell = CELLS[random.below(std::size(CELLS))];
            }
            text += cell + (j + 1 < cols ? " " : "\n");
        }
    }
    if (random.below(3) == 0) text += "gift 1 1 " + std::to_string(1 + random.below(4)) + " 2\n";
    TextLevel level = readLevel(text);
    level.options.hintTime = -1;
    return level;
}

bool isFree(const BoardState& board, int i, int j) {
    return board.isPlayable(i, j) && !board.tileAt({i, j});
}

bool isMobile(const BoardState& board, int i, int j) {
    const Tile* tile = board.tileAt({i, j});
    return tile && tile->isMobile();
}

// Whether a tile could still come into an empty cell of a board at rest.
bool isOpenHole(const BoardState& board, int i, int j) {
    if (!isFree(board, i, j)) return false;
    if (i == 0 || isMobile(board, i - 1, j)) return true;
    for (int side : {-1, 1}) {
        if (isMobile(board, i - 1, j + side) && !isMobile(board, i - 1, j) && !isFree(board, i - 1, j)) return true;
    }
    const auto neverOpens = [&](int column) {
        const Tile* tile = board.tileAt({i - 1, column});
        return tile ? !canBeDestroyed(tile->tileNum) : !board.isPlayable(i - 1, column);
    };
    return !board.isPlayable(i - 1, j) && neverOpens(j - 1) && neverOpens(j + 1);
}

void expectSound(const PlayedBoard& game) {
    const BoardState& board = game.board.state();
    for (int i = 0; i < board.rowCount(); ++i) {
        for (int j = 0; j < board.colCount(); ++j) {
            ASSERT_FALSE(isOpenHole(board, i, j)) << "hole at " << i << "," << j << "\n" << game.grid();
            const Tile* tile = board.tileAt({i, j});
            if (!tile) continue;
            ASSERT_TRUE(board.isPlayable(i, j)) << game.grid();
            ASSERT_FALSE(tile->isFalling || tile->id == 0) << i << "," << j << "\n" << game.grid();
            ASSERT_FALSE(tile->isBonus() && tile->detonated) << i << "," << j << "\n" << game.grid();
            ASSERT_TRUE(i >= tile->i && i < tile->i + tile->rows() && j >= tile->j && j < tile->j + tile->cols());
        }
    }
}

// One touch of a player who knows nothing. False when there is nothing to do.
bool playAtRandom(PlayedBoard& game, Random& random) {
    const auto swaps = game.board.getSwaps();
    const BoardState& board = game.board.state();
    const Cell cell{random.below(board.rowCount()), random.below(board.colCount())};
    const int choice = random.below(20);
    if (choice == 0 && game.board.takeBooster(1 + random.below(4))) {
        game.board.press(cell);
        game.rest();
        game.board.giveBackBooster();
    } else if (choice == 1) {
        game.doubleTap(cell);
    } else if (choice == 2) {
        game.swap(cell, cell + Cell{0, 1});
    } else if (!swaps.empty()) {
        const auto& [from, to] = swaps[random.below(int(swaps.size()))];
        EXPECT_TRUE(random.below(2) ? game.swap(from, to) : game.swap(to, from)) << game.grid();
    }
    return !swaps.empty();
}

void touchAnything(PlayedBoard& game, Random& random) {
    Board& board = game.board;
    const Cell cell{random.below(board.state().rowCount()), random.below(board.state().colCount())};
    switch (random.below(12)) {
    case 0: board.press(cell); break;
    case 1: board.swipe(Direction(random.below(4))); break;
    case 2: board.release(); break;
    case 3: game.tap(cell); break;
    case 4:
        game.tap(cell);
        game.tap(cell);
        break;
    case 5: board.takeBooster(1 + random.below(4)); break;
    case 6: board.giveBackBooster(); break;
    case 7: board.continueLevel({random.below(3), random.below(2), random.below(2)}); break;
    case 8: board.skip(); break;
    case 9: board.setHintTime(random.below(4) - 1); break;
    default:
        if (const auto swaps = board.getSwaps(); !swaps.empty()) {
            const auto& [from, to] = swaps[random.below(int(swaps.size()))];
            board.swap(from, to);
        }
    }
}

int countTurns() { // RULES_TURNS=100000 for the long run
    const char* wanted = std::getenv("RULES_TURNS");
    return wanted ? std::atoi(wanted) : 10000;
}

} // namespace

TEST(RandomGames, EveryTurnEndsOnceAndLeavesNoHole) {
    const int count = countTurns();
    int turns = 0;
    for (std::uint64_t seed = 1; turns < count; ++seed) {
        SCOPED_TRACE(seed);
        Random random(seed);
        PlayedBoard game(createRandomLevel(random), seed);
        ASSERT_TRUE(game.rest());
        for (int k = 0; k < 40 && game.board.phase() == Phase::play; ++k) {
            const int before = game.turns, score = game.board.state().levelScore;
            const bool canPlay = playAtRandom(game, random);
            ASSERT_LE(game.turns, before + 1);
            if (game.board.state().levelScore != score) {
                ASSERT_EQ(game.turns, before + 1) << game.grid();
            }
            ASSERT_NO_FATAL_FAILURE(expectSound(game));
            if (HasFailure()) return;
            ++turns;
            if (!canPlay) break;
        }
    }
}

TEST(RandomGames, EveryLevelComesToItsEnd) {
    int won = 0, lost = 0;
    for (std::uint64_t seed = 1; seed <= 600; ++seed) {
        SCOPED_TRACE(seed);
        Random random(seed);
        TextLevel level = createRandomLevel(random, seed % 3 ? "moves 9\ngoals 1:6\n" : "moves 3\ngoals 1:40\n");
        std::erase_if(level.level.otherTilesData, [](const OtherTileData& item) {
            return item.tType != ItemType::fixedTile && !isRock(item.kind()) && item.tType != ItemType::propagator;
        });
        level.level.dropDownCount = 0;
        PlayedBoard game(std::move(level), seed);
        game.rest();
        int steps = 0;
        while (game.board.phase() != Phase::complete && game.board.phase() != Phase::lost) {
            ASSERT_LT(++steps, 60 * 600) << describeBoard(game.board).dump();
            if (game.board.phase() == Phase::offer) {
                if (game.board.state().preDefeatCount > 2)
                    game.board.giveUp();
                else
                    game.board.continueLevel({2, 1, 1});
            } else if (game.board.phase() == Phase::play && game.board.isAtRest()) {
                playAtRandom(game, random);
            } else if (random.below(200) == 0) {
                game.board.skip();
            }
            game.board.step();
        }
        ++(game.board.phase() == Phase::complete ? won : lost);
        if (HasFailure()) return;
    }
    EXPECT_GT(won, 300);
    EXPECT_GT(lost, 0);
}

// Somebody who taps, swipes and buys without ever waiting for the board.
TEST(RandomGames, TouchesAtAnyMomentLeaveTheBoardSound) {
    for (std::uint64_t seed = 1; seed * 500 <= std::uint64_t(countTurns()); ++seed) {
        SCOPED_TRACE(seed);
        Random random(seed);
        const char* const goals[] = {"moves 1000\ngoals 1:9999\n", "moves 9\ngoals 1:6\n", "moves 3\ngoals 1:40\n"};
        PlayedBoard game(createRandomLevel(random, goals[seed % 3]), seed);
        Board& board = game.board;
        if (random.below(4) == 0) board.addExtraMove();
        for (int k = 0; k < 10; ++k) {
            const int pause = 1 + random.below(40);
            for (int step = 0; step < 400; ++step) {
                if (random.below(pause) == 0) touchAnything(game, random);
                board.step();
            }
            board.giveBackBooster();
            ASSERT_TRUE(game.rest());
            board.giveBackBooster();
            if (board.phase() == Phase::play || board.phase() == Phase::offer) {
                ASSERT_NO_FATAL_FAILURE(expectSound(game));
                ASSERT_EQ(board.state().leftMoves == 0, board.phase() == Phase::offer);
            }
            game.log.take();
            game.run(120);
            ASSERT_TRUE(game.log.take().empty()) << "something was still due";
        }
        if (HasFailure()) return;
    }
}

TEST(RandomGames, SameSeedAndTouchesGiveTheSameGame) {
    const auto play = [](std::uint64_t seed, int hintTime) {
        Random random(seed);
        TextLevel level = createRandomLevel(random);
        level.options.hintTime = hintTime;
        PlayedBoard game(std::move(level), seed);
        game.rest();
        for (int k = 0; k < 20 && playAtRandom(game, random); ++k) {}
        return game.log.take().dump() + describeBoard(game.board)["rows"].dump();
    };
    for (std::uint64_t seed = 1; seed < 20; ++seed) EXPECT_EQ(play(seed, -1), play(seed, 2)) << seed;
}
