#pragma once

#include "rules/BoardClock.hpp"
#include "rules/BoardShow.hpp"

#include <deque>
#include <vector>

struct Rules;
struct OtherTileData;

// Puts tiles on the board and takes them off, chooses what drops in at the top, and joins the end of the actions, the
// fall and the search after it into one loop.
class TileManager : public Timed {
public:
    explicit TileManager(Rules& rules) : loc(rules) {}

    void init(std::vector<int> fixedFallingTiles); // the board is built: frees bare gifts, starts the first fall
    void onTurn() { _giftDelay = 0; }

    int getRandomTileColor();
    Tile* createTile(Cell cell, int kind, Entry entry, int lockNum = 0);
    Tile* createItem(const OtherTileData& item);
    Tile* createTileForFalling(int j); // the refill of a top cell
    Tile* createInnerTile(Cell cell);  // the refill of a cell under a hole

    void forceChangeTile(Cell cell, int kind);
    // A locked tile only loses a level.
    void removeTile(Tile* tile, bool isInTasks = false, bool withTileEffect = true);
    // Leaves lock and snow alone.
    void manuallyRemoveTile(Tile* tile, Exit exit = Exit::hidden);
    void freeTiles();                // end of the step
    Tile* getTile(int slot, int id); // null when that tile is gone

    void checkOnStartFalling();
    void onAllActionsEnded();
    void checkOnAllTilesAreRightPlaces();
    bool searchMatch(bool manually);
    void spendMove();

    int dropDownIndex = 0; // tiles refilled since the last drop-down came or went
    int dropDownValue = 0; // to wait for before the next

    void onTime(int what, int arg) override;

private:
    Tile* newTile(Cell cell, int kind);
    void put(Tile& tile);
    void takeOff(Tile& tile, Exit exit);
    void breakLock(Tile& tile);
    void clearSnow(Cell cell);
    void checkOnGifts();

    Rules& loc;
    std::deque<Tile> _tiles;
    std::vector<Tile*> _free;
    std::vector<Tile*> _gone; // of this step: callers may still read them
    int _lastId = 0;
    int _giftDelay = 0;
    std::vector<int> _fixedFallingTiles;
    int _createdTileNum = 0;
    bool _isSearchDue = false; // one search for each fall
};
