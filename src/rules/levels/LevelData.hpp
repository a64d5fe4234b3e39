#pragma once

#include "rules/TileKind.hpp"

#include <array>
#include <string>
#include <string_view>
#include <vector>

// One level as the levels file describes it: the grid, the pieces placed on it, the goals and the moves.
// Records that come from the parser are sound: whoever builds a board from them needs no checks of his own.

// What a grid code says about its cell. See cellOf().
struct LevelCell {
    bool playable = false;
    int snow = 0;      // layers, 0 to 2
    int lock = 0;      // lock level of the start tile, 0 to 3
    int startKind = 0; // a bomb's kind, RANDOM_COLOR or 0 for none

    static constexpr int RANDOM_COLOR = -1;

    friend bool operator==(const LevelCell&, const LevelCell&) = default;
};

// The placed pieces.
enum class ItemType {
    fixedTile,
    dropDown,
    candle,
    bag,
    rock1,
    rock2,
    rock3,
    rock4,
    rock5,
    sock1,
    sock2,
    sock3,
    firecracker,
    snowmanPlace,
    propagator,
    emptyTile,
    gift,
    basket,
};

struct ItemTypeData {
    std::string_view name; // in the levels file
    int kind = TILE_NONE;  // of its tile on the board
};

constexpr ItemTypeData ITEM_TYPES[] = {
    {"fixedTile"}, // its number is the kind
    {"dropDown", TILE_DROPDOWN},
    {"candle", TILE_CANDLE},
    {"bag", RABBIT_HAT},
    {"rock1", TILE_ROCK1},
    {"rock2", TILE_ROCK2},
    {"rock3", TILE_ROCK3},
    {"rock4", TILE_ROCK4},
    {"rock5", TILE_ROCK5},
    {"sock1", SOCK_SMALL},
    {"sock2", SOCK_MIDDLE},
    {"sock3", SOCK_BIG},
    {"firecracker"}, // its number is the kind
    {"snowmanPlace", SNOWMAN_PLACE},
    {"propagator", TILE_PROPAGATOR},
    {"emptyTile", TILE_EMPTY},
    {"gift"},   // lies under the tiles
    {"basket"}, // only a goal
};
static_assert(std::size(ITEM_TYPES) == unsigned(ItemType::basket) + 1);

struct OtherTileData {
    ItemType tType = ItemType::fixedTile;
    int i = 0;        // top row of the piece
    int j = 0;        // left column of the piece
    int colorNum = 0; // colour of a fixed tile, kind of a firecracker, shape 1-4 of a gift
    // Tiles that a sock needs, hits of a snowman, rotation 1-3 of a gift, 1 for a propagator that starts with minions.
    int sockCount = 0;
    bool hasSnowman = false;

    int kind() const; // of its tile on the board; 0 for gifts and baskets, which are none
    int rows() const; // cells covered, from (i, j) down and to the right
    int cols() const;
};

// A colour goal: so many tiles of that colour.
struct ElementTask {
    int colorNum = 0;
    int count = 0;
};

struct LevelData {
    int num = 0;
    std::string name; // difficulty, "0" to "10"
    int version = 0;
    int id = 0; // on the server
    int moves = 0;
    std::array<double, 3> percents{}; // star thresholds, in percent of the sum of the colour goals
    std::vector<int> colors;          // a colour named twice is drawn twice as often
    std::vector<ElementTask> elementTasks;
    std::vector<std::vector<int>> tileMatrix; // cell codes, top row first; all rows have the same length
    int dropDownCount = 0;                    // drop-downs that enter during play, beside the placed ones
    int minMoves = 0;                         // spacing between two of them, in refilled tiles
    int maxMoves = 0;
    int maxOnStage = 0; // most drop-downs on the board at once
    std::vector<OtherTileData> otherTilesData;

    // Only levels from the developer level server have these.
    std::string author;
    int completedByUser = 0;
    int completedTotal = 0;

    int rowCount() const { return static_cast<int>(tileMatrix.size()); }
    int colCount() const { return tileMatrix.empty() ? 0 : static_cast<int>(tileMatrix.front().size()); }
    LevelCell cell(int i, int j) const; // not playable outside the grid
};

LevelCell cellOf(int code);
constexpr bool isChocolate(int code) { // for the board a plain cell; it counts towards a goal
    return code >= 30 && code <= 34;
}
int codeOf(const LevelCell& cell); // throws when the file has no code for such a cell

// The sum that star thresholds are percents of, and the three thresholds in tiles.
int colorGoalSum(const LevelData& level);
std::array<int, 3> starThresholds(const LevelData& level);
