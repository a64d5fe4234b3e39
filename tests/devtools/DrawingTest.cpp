// What the editor's tools make of a drawing, and what becomes of it as a level.

#include "devtools/editor/EditingLevelData.hpp"
#include "devtools/editor/EditorTool.hpp"
#include "platform/files/Files.hpp"
#include "rules/BoardText.hpp"
#include "rules/TileKind.hpp"
#include "rules/levels/LevelsFile.hpp"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

namespace {

using Codes = std::vector<std::vector<int>>;

// 4 x 4 cells, of which the upper left is the given one.
EditingLevelData draw(int code, int kind = TILE_LEAF, std::vector<OtherTileData> pieces = {}) {
    // Every cell starts with code 4. Only the upper left one gets the code under test, so a 5 or 6
    // found in another cell afterwards must have come from a tool.
    Codes codes(4, std::vector(4, 4));
    codes[0][0] = code;
    EditingLevelData drawing(LevelData{.tileMatrix = codes, .otherTilesData = std::move(pieces)});
    drawing.kinds[0][0] = kind;
    return drawing;
}

// The upper left cell as a level keeps it, and the piece there.
std::string describe(const EditingLevelData& drawing) {
    // It reads the drawing through toLevel(), so the cases compare what would be stored and not
    // the editing state. Code 5 with a piece of kind 26 and no sock count gives "5 26=0".
    const LevelData level = drawing.toLevel();
    std::string text = std::to_string(level.tileMatrix[0][0]);
    for (const OtherTileData& piece : level.otherTilesData)
        if (piece.i == 0 && piece.j == 0)
            text += " " + std::to_string(piece.kind()) + "=" + std::to_string(piece.sockCount);
    return text;
}

constexpr OtherTileData ROCK{ItemType::rock2}, MIDDLE_SOCK{ItemType::sock2, 0, 0, 0, 20};

} // namespace

TEST(Drawing, EachToolChangesWhatItIsFor) {
    using T = EditorTool;
    struct Case {
        const char* what;
        EditingLevelData drawing;
        EditorTool tool;
        const char* result;
    };
    // One code holds both the ground and the lock. Lock 3 on code 6 gives 12, while on the empty
    // cell of code 3 it gives 15, as the snow is dropped first. Changing the ground of 14 to 5
    // gives 8, and a candle there would turn 8 into 5 again.
    const Case cases[] = {
        {"a locked tile leaves the board", draw(14), {T::BACK, 0}, "0"},
        {"snow on an empty cell", draw(4), {T::BACK, 3}, "3"},
        {"the ground changes, the lock stays", draw(14), {T::BACK, 5}, "8"},
        {"a lock keeps the snow", draw(6), {T::LOCK, 3}, "12"},
        {"a lock on an empty cell drops its snow", draw(3, 0), {T::LOCK, 3}, "15"},
        {"a lock on a piece does nothing", draw(5, 0, {ROCK}), {T::LOCK, 1}, "5 26=0"},
        {"a bomb on no cell", draw(0, 0), {T::BOOSTER, 1}, "16"},
        {"a bomb's snow comes back with the next tile", draw(6, TILE_BOMB3), {T::OTHER, 0}, "6"},
        {"a candle drops the lock", draw(8), {T::OTHER, 2}, "5 22=0"},
        {"a fixed colour keeps it", draw(8), {T::FIXED_ELEMENT, 5}, "8 5=0"},
        {"a guest has its seat", draw(4), {T::OTHER, 17}, "4 36=3"},
        {"a large sock", draw(5), {T::OTHER, 11}, "5 30=30"},
        {"a large sock gives way to a bomb", draw(4, 0, {MIDDLE_SOCK}), {T::BOOSTER, 2}, "17"},
        {"no sock on another", draw(4, 0, {MIDDLE_SOCK}), {T::OTHER, 11}, "4 29=20"},
        {"a gift wants tiles above it", draw(1, 0), {T::GIFT, 2}, "1"},
        {"a gift", draw(5), {T::GIFT, 2}, "5 0=1"},
    };
    // Each case is copied, because apply() changes the drawing and the table is const.
    for (Case one : cases) {
        one.tool.apply(one.drawing, {0, 0});
        EXPECT_EQ(describe(one.drawing), one.result) << one.what;
    }
}

TEST(Drawing, OnlyTheFirstFiveColoursSurviveANewGround) {
    for (const int kind : {TILE_CANDIE, TILE_CAKE}) {
        EditingLevelData drawing = draw(4, kind);
        EditorTool{EditorTool::BACK, 6}.apply(drawing, {0, 0});
        EXPECT_EQ(drawing.kindAt({0, 0}), kind);
    }
}

TEST(Drawing, ALargeSockIsOnePieceInAllItsCells) {
    EditingLevelData drawing = draw(5);
    const EditorTool sock{EditorTool::OTHER, 11};
    // The sock reaches at least two rows down and one column right of its corner, as {2, 1} shows
    // below. From row 2 it would need row 4, from column 3 column 4, and the board ends at 3.
    for (const Cell corner : {Cell{2, 0}, Cell{0, 3}}) {
        sock.apply(drawing, corner);
        EXPECT_TRUE(drawing.level.otherTilesData.empty()) << "it would stick out";
    }
    sock.apply(drawing, {0, 0});
    EXPECT_EQ(drawing.kindAt({2, 1}), SOCK_BIG);
    // Only the first cell was drawn with 5 and the rest with 4, so a 5 here was spread by the
    // sock.
    EXPECT_EQ(drawing.toLevel().tileMatrix[2][1], 5) << "its cells have the snow of the first";

    EditorTool{EditorTool::OTHER, 4}.apply(drawing, {2, 1}); // acts on the first cell
    EXPECT_EQ(drawing.kindAt({0, 0}), TILE_ROCK1);
    // The cells the sock leaves must get a colour again, or they would stay without a tile.
    EXPECT_TRUE(isColor(drawing.kindAt({2, 1})));
    EXPECT_EQ(drawing.toLevel().otherTilesData.size(), 1u);
}

TEST(Drawing, GiftsStayWhereThereIsRoomForThem) {
    EditingLevelData drawing = draw(4);
    // From {1, 2} it covers rows 1 to 3 and columns 2 to 3, which just fits into 4 x 4.
    EditorTool{EditorTool::GIFT, 3}.apply(drawing, {1, 2}); // 3 rows, 2 columns
    EditorTool{EditorTool::GIFT, 1}.apply(drawing, {3, 3});
    ASSERT_EQ(drawing.level.otherTilesData.size(), 1u) << "the second has no room";
    // The reference points into the vector, so it holds only until a piece is added or removed.
    // Further down the gift is looked up by its cell instead.
    OtherTileData& gift = drawing.level.otherTilesData[0];
    turnGift(drawing, gift);
    EXPECT_EQ(gift.rows(), 3) << "lying it would stick out";

    drawing.removeRow();
    EXPECT_EQ(drawing.level.rowCount(), 4) << "no board is smaller";
    // The board grows to 5 rows and shrinks to 4 again. The gift ends in row 3, so losing row 4
    // must not touch it.
    drawing.addRow();
    drawing.removeRow();
    EXPECT_TRUE(drawing.giftAt({1, 2}));
    EditorTool{EditorTool::BACK, 0}.apply(drawing, {2, 2});
    EXPECT_FALSE(drawing.giftAt({1, 2})) << "a cell under it has left the board";
}

TEST(Drawing, EveryLevelOfTheGamePlaysAsBefore) {
    const auto levels = LevelsFile::read(Files::read(PROJECT_ROOT "/art/levels/levels.xml"));
    // Both boards get the same second argument, so a difference between the two texts can only
    // come from the levels.
    const auto begin = [](const LevelData& level) { return describeBoard(Board(level, 7)); };
    int count = 0;
    std::vector<std::string> problems;
    for (int num = 1; num <= LevelsFile::LAST_EVENT_LEVEL; ++num) {
        // Numbers may have gaps, and those are passed over. The count at the end shows how many
        // were really compared.
        if (!levels->has(num)) continue;
        const LevelData level = *levels->getLevelByNum(num, problems);
        const LevelData saved = EditingLevelData(level).toLevel();
        ASSERT_EQ(begin(saved), begin(level));
        ASSERT_EQ(saved.colors, level.colors) << "one named twice falls twice as often";
        ++count;
    }
    // Without this the loop could pass by finding nothing. The number has to follow when levels
    // are added to the file or taken from it.
    EXPECT_EQ(count, 4855);
}
