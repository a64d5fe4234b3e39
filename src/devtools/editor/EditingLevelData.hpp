#pragma once

// The level that is being drawn, as plain data. It becomes a level's record, which is played and saved, and is opened
// from one again. Beside the record it only keeps what that can't hold: the colours of plain tiles, and the snow under a
// bomb.

#include "rules/Cell.hpp"
#include "rules/levels/LevelData.hpp"

struct EditingLevelData {
    EditingLevelData(); // a board of plain tiles, without goals
    explicit EditingLevelData(const LevelData& level);
    LevelData toLevel() const;

    // What stands in a cell: a piece, or a fixed colour. Null for anything else.
    OtherTileData* pieceAt(Cell cell);
    const OtherTileData* pieceAt(Cell cell) const { return const_cast<EditingLevelData*>(this)->pieceAt(cell); }
    OtherTileData* giftAt(Cell cell); // what lies under it
    int kindAt(Cell cell) const;      // 0 without a tile
    LevelCell groundAt(Cell cell) const { return level.cell(cell.i, cell.j); }
    bool hasRoomFor(const OtherTileData& gift) const; // beside the other gifts

    // Something else stands there now. Of a large sock only colours are left; a gift goes with a cell that leaves the board.
    void put(Cell cell, const LevelCell& ground, int kind = 0);
    void put(const OtherTileData& piece, const LevelCell& ground); // in all cells that it covers
    void putGift(const OtherTileData& gift) { level.otherTilesData.push_back(gift); }
    void removeGift(const OtherTileData* gift);

    // At the lower and the right end, within what a board may have.
    void addRow();
    void removeRow();
    void addCol();
    void removeCol();

    LevelData level;                     // a bomb has the code of a plain tile here
    std::vector<std::vector<int>> kinds; // colours and bombs; what lies under a piece doesn't count

    static int randomColor();

private:
    void setCell(Cell cell, const LevelCell& ground, int kind);
};

bool covers(const OtherTileData& piece, Cell cell);
