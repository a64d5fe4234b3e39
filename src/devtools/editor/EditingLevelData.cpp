/*
 * Keeps a drawn level as two parallel grids, the record's cell codes and the kinds of its tiles,
 * with one list for the pieces and the gifts. Drawing goes through put, which first takes away a
 * piece that covers the cell, so a new piece doesn't overlap an old one. Both grids must keep the
 * same size, so rows and columns come and go in them together. Opening a record moves its bombs
 * from the codes to the kinds, and toLevel writes them back into a copy.
 */
#include "devtools/editor/EditingLevelData.hpp"

#include "base/MathUtils.hpp"
#include "rules/TileKind.hpp"
#include "rules/levels/LevelCheck.hpp"

#include <algorithm>
#include <tuple>

namespace {

constexpr int DEFAULT_ROW_COUNT = 5, DEFAULT_COL_COUNT = 7, MIN_BOARD_SIZE = 4;
constexpr LevelCell PLAIN{true, 0, 0, LevelCell::RANDOM_COLOR};

bool isGift(const OtherTileData& piece) {
    return piece.tType == ItemType::gift;
}

} // namespace

// The far ends are exclusive: a piece of 2 by 2 cells at row 2, column 3 covers rows 2 and 3 and
// columns 3 and 4, but not row 4.
bool covers(const OtherTileData& piece, Cell cell) {
    return cell.i >= piece.i && cell.i < piece.i + piece.rows() && cell.j >= piece.j && cell.j < piece.j + piece.cols();
}

int EditingLevelData::randomColor() {
    return MathUtils::getRandomInt(TILE_CANDIE, LAST_COLOR);
}

EditingLevelData::EditingLevelData() {
    level.name = "1";
    level.percents = {100, 125, 150};
    level.maxOnStage = 1;
    for (int color = TILE_CANDIE; color <= LAST_COLOR; ++color) {
        level.colors.push_back(color);
        level.elementTasks.push_back({color, 0});
    }
    level.tileMatrix.assign(DEFAULT_ROW_COUNT, std::vector(DEFAULT_COL_COUNT, codeOf(PLAIN)));
    for (const auto& row : level.tileMatrix)
        std::generate_n(kinds.emplace_back(row.size()).begin(), row.size(), randomColor);
}

EditingLevelData::EditingLevelData(const LevelData& from) : level(from) {
    level.version = level.id = 0; // the server gives them
    for (auto& row : level.tileMatrix) {
        auto& rowKinds = kinds.emplace_back();
        for (int& code : row) {
            LevelCell cell = cellOf(code);
            // The kind has to be taken before the next line turns a bomb's code into a random
            // colour; the other way round the bomb would be lost.
            rowKinds.push_back(cell.startKind == LevelCell::RANDOM_COLOR ? randomColor() : cell.startKind);
            if (isBomb(cell.startKind)) cell.startKind = LevelCell::RANDOM_COLOR;
            code = codeOf(cell);
        }
    }
    std::erase_if(level.otherTilesData, [&](const OtherTileData& piece) { // what nobody would see
        // Searches the list of the given record, because erase_if moves the pieces of its own list
        // about while it runs.
        const auto stands = [&](const OtherTileData& other) {
            return !isGift(other) && other.tType != ItemType::fixedTile && covers(other, {piece.i, piece.j});
        };
        return piece.tType == ItemType::basket ||
               (piece.tType == ItemType::fixedTile && std::ranges::any_of(from.otherTilesData, stands));
    });
}

LevelData EditingLevelData::toLevel() const {
    LevelData made = level;
    // The code written for a bomb has neither snow nor lock, so the record loses them, while the
    // drawing itself still has them. A bomb under a piece isn't written.
    for (int i = 0; i < level.rowCount(); ++i)
        for (int j = 0; j < level.colCount(); ++j)
            if (isBomb(kinds[i][j]) && !pieceAt({i, j})) made.tileMatrix[i][j] = codeOf({true, 0, 0, kinds[i][j]});
    // A new drawing has a goal of 0 for each colour; those that were never raised stay out of the
    // record.
    std::erase_if(made.elementTasks, [](const ElementTask& task) { return task.count <= 0; });
    // Along the rows, and the gifts as they were placed.
    std::ranges::stable_sort(made.otherTilesData, {}, [](const OtherTileData& piece) {
        // False sorts before true, so gifts come last, and their equal keys leave them in order. A
        // piece at row 1, column 4 comes before one at row 2, column 0.
        return isGift(piece) ? std::tuple(true, 0, 0) : std::tuple(false, piece.i, piece.j);
    });
    return made;
}

// The result points into the vector, so it holds only until a piece or a gift is added or removed.
OtherTileData* EditingLevelData::pieceAt(Cell cell) {
    const auto found = std::ranges::find_if(
        level.otherTilesData, [&](const OtherTileData& piece) { return !isGift(piece) && covers(piece, cell); });
    return found == level.otherTilesData.end() ? nullptr : &*found;
}

OtherTileData* EditingLevelData::giftAt(Cell cell) {
    const auto found = std::ranges::find_if(
        level.otherTilesData, [&](const OtherTileData& piece) { return isGift(piece) && covers(piece, cell); });
    return found == level.otherTilesData.end() ? nullptr : &*found;
}

int EditingLevelData::kindAt(Cell cell) const {
    const OtherTileData* piece = pieceAt(cell);
    return piece ? piece->kind() : kinds[cell.i][cell.j];
}

bool EditingLevelData::hasRoomFor(const OtherTileData& gift) const {
    for (int i = gift.i; i < gift.i + gift.rows(); ++i)
        for (int j = gift.j; j < gift.j + gift.cols(); ++j)
            if (!groundAt({i, j}).playable || kindAt({i, j}) == TILE_NONE) return false;
    return std::ranges::none_of(level.otherTilesData, [&](const OtherTileData& other) {
        // Two areas are apart when one ends before the other starts, in rows or in columns: a gift
        // 2 wide at column 0 is clear of one at column 2, since 2 >= 0 + 2. The gift itself is
        // skipped by its address, so one from the list can be tested too.
        const bool isApart = other.i >= gift.i + gift.rows() || gift.i >= other.i + other.rows() ||
                             other.j >= gift.j + gift.cols() || gift.j >= other.j + other.cols();
        return isGift(other) && !isApart && &other != &gift;
    });
}

void EditingLevelData::setCell(Cell cell, const LevelCell& ground, int kind) {
    level.tileMatrix[cell.i][cell.j] = codeOf(ground);
    kinds[cell.i][cell.j] = kind;
}

void EditingLevelData::put(Cell cell, const LevelCell& ground, int kind) {
    // Touching one cell of a large piece frees them all: each becomes a tile of a random colour
    // and keeps its snow. The piece is erased after the loops, which still read its place and
    // size.
    if (const OtherTileData* old = pieceAt(cell)) {
        for (int i = old->i; i < old->i + old->rows(); ++i)
            for (int j = old->j; j < old->j + old->cols(); ++j)
                setCell({i, j}, {true, groundAt({i, j}).snow, 0, LevelCell::RANDOM_COLOR}, randomColor());
        level.otherTilesData.erase(level.otherTilesData.begin() + (old - level.otherTilesData.data()));
    }
    setCell(cell, ground, kind);
    if (!ground.playable) removeGift(giftAt(cell));
}

void EditingLevelData::put(const OtherTileData& piece, const LevelCell& ground) {
    // The cells are cleared first and the piece is added last; if it stood in the list earlier,
    // the inner put would find it and take it away again.
    for (int i = piece.i; i < piece.i + piece.rows(); ++i)
        for (int j = piece.j; j < piece.j + piece.cols(); ++j) put({i, j}, ground);
    level.otherTilesData.push_back(piece);
}

void EditingLevelData::removeGift(const OtherTileData* gift) {
    // The index is worked out from the address, so the pointer has to come from this list.
    if (gift) level.otherTilesData.erase(level.otherTilesData.begin() + (gift - level.otherTilesData.data()));
}

void EditingLevelData::addRow() {
    if (level.rowCount() >= MAX_BOARD_SIZE) return;
    level.tileMatrix.emplace_back(level.colCount(), codeOf(PLAIN));
    std::generate_n(kinds.emplace_back(level.colCount()).begin(), level.colCount(), randomColor);
}

void EditingLevelData::removeRow() {
    if (level.rowCount() <= MIN_BOARD_SIZE) return;
    // The last row is cleared through put while it still exists, so that a large piece reaching
    // into it leaves plain tiles in the row above. Dropping the row alone would leave the piece
    // hanging over the edge.
    for (int j = 0; j < level.colCount(); ++j) put({level.rowCount() - 1, j}, {});
    level.tileMatrix.pop_back();
    kinds.pop_back();
}

void EditingLevelData::addCol() {
    if (level.colCount() >= MAX_BOARD_SIZE) return;
    for (auto& row : level.tileMatrix) row.push_back(codeOf(PLAIN));
    for (auto& row : kinds) row.push_back(randomColor());
}

void EditingLevelData::removeCol() {
    if (level.colCount() <= MIN_BOARD_SIZE) return;
    // As with a row, pieces that reach into the column have to go before the grids shrink.
    for (int i = 0; i < level.rowCount(); ++i) put({i, level.colCount() - 1}, {});
    for (auto& row : level.tileMatrix) row.pop_back();
    for (auto& row : kinds) row.pop_back();
}
