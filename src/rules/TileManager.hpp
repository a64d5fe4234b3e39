#pragma once

#include "rules/BoardShow.hpp"
#include "rules/RulesPart.hpp"

#include <deque>

struct OtherTileData;

// Puts tiles on the board and takes them off, with the lock on them and the snow below, and chooses what drops in at
// the top.
class TileManager : public RulesPart {
public:
    using RulesPart::RulesPart;

    Tile* createTile(Cell cell, int kind, Entry entry, int lockNum = 0);
    Tile* createItem(const OtherTileData& item);
    Tile* createTileForFalling(int j); // the refill of a top cell
    Tile* createInnerTile(Cell cell);  // the refill of a cell under a hole
    int getRandomTileColor();

    void forceChangeTile(Cell cell, int kind);
    // A locked tile only loses a level. Only colour tiles burst.
    void removeTile(Tile* tile, Exit exit = Exit::hidden);
    // Leaves lock and snow alone.
    void manuallyRemoveTile(Tile* tile, Exit exit = Exit::hidden);
    void freeTiles(); // end of the step

    void checkOnGifts(); // frees those without snow
    void onTurn() { _giftDelay = 0; }

private:
    Tile* newTile(Cell cell, int kind);
    void put(Tile& tile);
    void takeOff(Tile& tile, Exit exit);
    void breakLock(Tile& tile);
    void clearSnow(Cell cell);

    std::deque<Tile> _tiles;
    PoolVector<Tile*> _free;
    PoolVector<Tile*> _gone; // of this step: callers may still read them
    int _lastId = 0;
    int _fixedTileCount = 0; // refilled with the colours that the level prescribes
    int _giftDelay = 0;      // of the next gift that this move frees
};
