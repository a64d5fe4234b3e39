/*
 * Carries out a touch of the chosen tool on one cell. A tool is a panel and a number in it: apply
 * reads what stands in the cell, works out the new ground and tile, and leaves it to the drawing's
 * put to clear away old pieces. Firecrackers and gifts are turned in place, without put.
 */
#include "devtools/editor/EditorTool.hpp"

#include "devtools/editor/EditingLevelData.hpp"
#include "rules/TileKind.hpp"

#include <algorithm>

namespace {

constexpr int RANDOM = LevelCell::RANDOM_COLOR;
constexpr int GIFT_TURNS = 3;

struct Other {
    ItemType type = ItemType::fixedTile;
    int colorNum = 0;
    int count = 0;
    bool hasSnowman = false;
};
// The tool's number on the OTHER panel is the index here, so moving an entry changes what that
// number puts down.
constexpr Other OTHERS[] = {
    {}, // a plain tile
    {ItemType::dropDown},
    {ItemType::candle},
    {ItemType::bag},
    {ItemType::rock1},
    {ItemType::rock2},
    {ItemType::rock3},
    {ItemType::rock4},
    {ItemType::rock5},
    {ItemType::sock1, 0, 10},
    {ItemType::sock2, 0, 20},
    {ItemType::sock3, 0, 30},
    {ItemType::firecracker, FIRECRACKER_RIGHT},
    {ItemType::firecracker, FIRECRACKER_DOWN},
    {ItemType::firecracker, FIRECRACKER_LEFT},
    {ItemType::firecracker, FIRECRACKER_UP},
    {ItemType::snowmanPlace},
    {ItemType::snowmanPlace, 0, 3, true},
    {ItemType::propagator},
};

// A large sock wants its whole area on the board's grid, and no other sock there.
bool hasRoomForSock(const EditingLevelData& drawing, const OtherTileData& sock) {
    for (int i = sock.i; i < sock.i + sock.rows(); ++i) {
        for (int j = sock.j; j < sock.j + sock.cols(); ++j) {
            // The edge is tested first, because kindAt reads the grid without a check of its own.
            if (i >= drawing.level.rowCount() || j >= drawing.level.colCount()) return false;
            if (isSock(drawing.kindAt({i, j}))) return false;
        }
    }
    return true;
}

} // namespace

const int EditorTool::OTHER_COUNT = std::size(OTHERS);

void EditorTool::apply(EditingLevelData& drawing, Cell cell) const {
    if (const OtherTileData* piece = drawing.pieceAt(cell))
        cell = {piece->i, piece->j}; // a large one, by any of its cells
    const auto [isPlayable, snow, lock, start] = drawing.groundAt(cell);
    const int kind = drawing.kindAt(cell);
    const LevelCell free{true, snow, 0, RANDOM}, locked{true, snow, lock, RANDOM};
    switch (panel) {
    case BACK: {
        constexpr int LAST_KEPT = TILE_CAKE;
        // Numbers 1 to 3 give ground without a tile and with snow 0 to 2. From 4 on the snow
        // counts from 0 again, but with a tile: 5 means snow 1, keeps the lock, and keeps a colour
        // up to TILE_CAKE or draws a random one.
        if (num == 0)
            drawing.put(cell, {});
        else if (num <= 3)
            drawing.put(cell, {true, num - 1});
        else
            drawing.put(cell, {true, num - 4, lock, RANDOM},
                        isColor(kind) && kind <= LAST_KEPT ? kind : EditingLevelData::randomColor());
        break;
    }
    case LOCK:
        // A cell without a tile gets one along with its lock, but loses its snow; what is neither
        // a colour nor empty stays as it is.
        if (isColor(kind))
            drawing.put(cell, {true, snow, num, RANDOM}, kind);
        else if (kind == TILE_NONE)
            drawing.put(cell, {true, 0, num, RANDOM}, TILE_CANDIE);
        break;
    case BOOSTER:
        if (num == 0)
            drawing.put(cell, locked, EditingLevelData::randomColor());
        else
            drawing.put(cell, free, TILE_BOMB1 + num - 1);
        break;
    case GIFT: {
        const OtherTileData gift{ItemType::gift, cell.i, cell.j, num, 1};
        // Number 0 adds nothing here, and neither does a gift that finds no room.
        if (num > 0 && drawing.hasRoomFor(gift)) drawing.putGift(gift);
        break;
    }
    case OTHER: {
        const Other& other = OTHERS[num];
        const OtherTileData piece{other.type, cell.i, cell.j, other.colorNum, other.count, other.hasSnowman};
        if (num == 0)
            drawing.put(cell, locked, EditingLevelData::randomColor());
        else if (piece.rows() == 1 || hasRoomForSock(drawing, piece))
            drawing.put(piece, free);
        break;
    }
    case FIXED_ELEMENT: drawing.put({ItemType::fixedTile, cell.i, cell.j, num}, locked); break;
    }
}

bool EditorTool::selects(const OtherTileData& piece) const {
    if (panel != OTHER) return false;
    const Other& other = OTHERS[num];
    // With a sock tool any sock is selected, whatever its type, instead of being replaced.
    return (isSock(piece.kind()) && isSock(OtherTileData{other.type}.kind())) || (piece.hasSnowman && other.hasSnowman);
}

void turnFirecracker(OtherTileData& piece) {
    // Relies on the four directions being consecutive numbers from RIGHT to UP.
    piece.colorNum = piece.colorNum == FIRECRACKER_UP ? FIRECRACKER_RIGHT : piece.colorNum + 1;
}

void turnGift(EditingLevelData& drawing, OtherTileData& gift) {
    for (int turn = 0; turn < GIFT_TURNS; ++turn) { // the last one leads back
        // The forms follow each other as 1, 2, 3, 1, and a count of 0 is taken as 1 and becomes 2.
        // Forms without room are passed over; if none fits, a gift of form 2 goes through 3 and 1
        // to 2 again.
        gift.sockCount = std::max(gift.sockCount, 1) % GIFT_TURNS + 1;
        if (drawing.hasRoomFor(gift)) return;
    }
}
