#pragma once

#include "rules/Grid.hpp"
#include "rules/TileKind.hpp"

// The guest of a seat. It leaves for the goals panel after so many hits, and for another seat after each before.
struct Snowman {
    int count = 3; // hits needed
    int matchedCount = 0;
    int lastMatchedMoveNum = -1; // the action step of the last hit: one counts in each

    int leftCount() const { return count - matchedCount; }
    bool isMatchedFully() const { return matchedCount >= count; }
};

// Whatever occupies cells of the board: colour tiles, bombs, goal pieces, blockers.
// A large sock is one tile that stands in each cell it covers.
struct Tile {
    int id = 0;   // never used twice in a level; 0 once the tile is gone
    int slot = 0; // a small number, used again once the tile is gone: for lists beside the board
    int i = 0;    // top row
    int j = 0;    // left column
    int tileNum = 0;
    int lockNum = 0; // 0 to 3
    bool isFalling = false;
    bool detonated = false; // a fired bomb, a full bag, a lit firecracker, a vanishing minion: nothing hits it any more

    int startCount = 0;      // sock: tiles still needed
    int flyingTileCount = 0; // sock: tiles on their way into it
    bool isFull = false;     // sock
    int matchedCount = 0;    // bag, firecracker: hits taken, of 3
    int rockNum = 0;         // rock: hits left
    bool isFired = false;    // candle: lit

    bool hasSnowman = false; // seat
    Snowman snowman;

    bool waitingForNewMinion = false; // propagator: shoots at the end of the next move
    bool hasMinions = false;          // propagator: starts with some
    int index = 2;                    // propagator: below 2 it sleeps
    int moveNum = 1000;               // propagator: moves left when a match last took one of its minions
    int propagatorId = 0;             // minion: who made it

    static constexpr int HITS = 3; // that open a bag or launch a firecracker

    Cell cell() const { return {i, j}; }
    bool isColor() const { return tileNum <= LAST_COLOR; }
    bool isBonus() const { return isBomb(tileNum); }
    bool isFixed() const { return isFixedKind(tileNum); }
    bool isDropDown() const { return tileNum == TILE_DROPDOWN; }
    bool isMobile() const { return lockNum == 0 && !isFixed(); }
    bool isMatchedFully() const { return matchedCount >= HITS; }
    int rows() const { return tileNum == SOCK_BIG ? 3 : tileNum == SOCK_MIDDLE ? 2 : 1; }
    int cols() const { return tileNum == SOCK_BIG || tileNum == SOCK_MIDDLE ? 2 : 1; }
};

using TileMatrix = Grid<Tile*>;

// Somebody's note of a tile that may be gone by now.
class TileRef {
public:
    TileRef() = default;
    TileRef(Tile* tile) : _tile(tile), _id(tile ? tile->id : 0) {}
    Tile* get() const { return _id > 0 && _tile->id == _id ? _tile : nullptr; }

private:
    Tile* _tile = nullptr;
    int _id = 0;
};

// The ground of a cell. Where there is none, nothing can stand or fall.
struct BackTile {
    bool isPlayable = false;
    int matchNum = 0; // layers of snow, 0 to 2
};

using BackMatrix = Grid<BackTile>;
