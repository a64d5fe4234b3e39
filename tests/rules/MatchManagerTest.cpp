#include "rules/MatchManager.hpp"

#include "PlayedBoard.hpp"

// What a search finds, and in which order: special tiles, flights and scores go by the order of the cells.

namespace {

using Places = std::vector<std::pair<int, int>>;

struct Found {
    int kind;
    Places cells;
    int partner = -1;
    int special = -1;

    bool operator==(const Found&) const = default;
};

void PrintTo(const Found& found, std::ostream* out) {
    *out << found.kind << "/" << found.partner << "/" << found.special << ":";
    for (const auto& [i, j] : found.cells) *out << " " << i << "," << j;
}

std::vector<Found> search(std::string_view text, const SwappedPair* swapped = nullptr) {
    // The pictures of these boards hold ready runs: they are searched before anything has moved.
    const PlayedBoard game(text);
    std::vector<Found> result;
    for (const MatchData& match : searchMatch3(game.board.state().tileMatrix, swapped)) {
        Places cells;
        for (Cell cell : match.coordinates) cells.push_back({cell.i, cell.j});
        result.push_back({match.colorNum, cells, match.extraColorNum, match.bonusNum});
    }
    return result;
}

} // namespace

TEST(MatchManager, ShapesAndTheOrderOfTheirCells) {
    const struct {
        const char* name;
        const char* board;
        std::vector<Found> found;
    } cases[] = {
        {"three", "0 1 1 1", {{1, {{0, 1}, {0, 2}, {0, 3}}}}},
        {"line of four", "1 1 1 1", {{1, {{0, 0}, {0, 1}, {0, 2}, {0, 3}}, -1, 16}}},
        {"column of five", "1\n1\n1\n1\n1", {{1, {{0, 0}, {1, 0}, {2, 0}, {3, 0}, {4, 0}}, -1, 17}}},
        {"line of six", "1 1 1 1 1 1", {{1, {{0, 0}, {0, 1}, {0, 2}, {0, 3}, {0, 4}, {0, 5}}, -1, 18}}},
        {"L", "1 0 0\n1 0 0\n1 1 1", {{1, {{0, 0}, {1, 0}, {2, 0}, {2, 1}, {2, 2}}, -1, 17}}},
        {"T", "1 1 1\n0 1 0\n0 1 0", {{1, {{0, 0}, {0, 1}, {0, 2}, {1, 1}, {2, 1}}, -1, 17}}},
        {"L to the left", "0 0 0 0 1\n0 0 0 0 1\n0 0 1 1 1", {{1, {{0, 4}, {1, 4}, {2, 4}, {2, 2}, {2, 3}}, -1, 17}}},
        {"plus", "0 0 1 0\n0 1 1 1\n0 0 1 0", {{1, {{0, 2}, {1, 2}, {2, 2}, {1, 1}, {1, 3}}, -1, 17}}},
        {"one pass of merging",
         "0 0 0 0 0 0 0 0 0\n0 0 0 0 0 0 0 0 0\n0 0 0 0 0 0 0 0 1\n0 0 0 0 1 1 1 0 1\n0 0 0 0 0 0 1 1 1\n0 0 0 0 0 0 1 "
         "0 0",
         {{1, {{2, 8}, {3, 8}, {4, 8}, {4, 6}, {4, 7}}, -1, 17},
          {1, {{3, 4}, {3, 5}, {3, 6}, {4, 6}, {5, 6}}, -1, 17}}},
        {"corners don't touch",
         "1 1 1 0 0 0\n0 0 0 1 1 1",
         {{1, {{0, 0}, {0, 1}, {0, 2}}}, {1, {{1, 3}, {1, 4}, {1, 5}}}}},
        {"locked tiles match", "2+1 2+3 2+2", {{2, {{0, 0}, {0, 1}, {0, 2}}}}},
        {"only colours match", "16 16 16\n21 21 21\n25 25 25\n1 2 1", {}},
        {"drop-downs in the last row", "21 1 2\n21 3 21", {{21, {{1, 0}}}, {21, {{1, 2}}}}},
    };
    for (const auto& [name, board, found] : cases) EXPECT_EQ(search(board), found) << name;
}

TEST(MatchManager, SwappedBombs) {
    const SwappedPair swapped{{0, 0}, {0, 1}};
    const Places both{{0, 0}, {0, 1}}, first{{0, 0}}, second{{0, 1}};
    const struct {
        const char* board;
        std::vector<Found> found;
    } cases[] = {
        {"16 16\n0 0", {{16, both, 16}}},
        {"17 17\n0 0", {{17, both, 17}}},
        {"18 18\n0 0", {{18, both, 18}}},
        {"16 17\n0 0", {{16, both, 17}}},
        {"17 16\n0 0", {{17, both, 16}}},
        {"16 18\n0 0", {{16, both, 18}}},
        {"18 16\n0 0", {{16, both, 18}}},
        {"18 17\n0 0", {{17, both, 18}}},
        {"18 21\n0 0", {{18, first}}},
        {"21 16\n0 0", {{16, second}}},
        {"18 3\n0 0", {{18, first, 3}}},
        {"4 17\n0 0", {{17, second, 4}}},
        {"1 2\n21 0", {}}, // a swap that makes nothing collects nothing
        {"16 2\n21 0", {{16, first, 2}, {21, {{1, 0}}}}},
    };
    for (const auto& [board, found] : cases) EXPECT_EQ(search(board, &swapped), found) << board;
}
