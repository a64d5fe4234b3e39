#pragma once

#include "rules/BoardSound.hpp"
#include "rules/MatchData.hpp"
#include "rules/Tile.hpp"

#include <string_view>

struct Gift;

// How a tile comes onto the board.
enum class Entry {
    start,   // stands there when the level begins
    above,   // slides in from one cell higher, within Times::MOVE
    grows,   // a special tile
    appears, // a minion grows where the snowball struck
};

// How a tile leaves it. The rules have forgotten the tile when this is told.
enum class Exit {
    matched,   // bursts
    collected, // jumps out and flies to its goal after Times::GOAL_TILE_FLIES
    hidden,    // vanishes at once: bombs, pieces, tiles that others replace or swallow
};

// Something on its way to the goals panel.
struct Flight {
    int colorNum = 0; // kind of what flies; TaskData::GIFT for a gift
    Cell from;
    int delay = 0; // steps before it starts
    int steps = 0; // on its way
    const Gift* gift = nullptr;
};

// Whoever wants to draw, sound or write down what happens on a board. Everything is told at the moment when it
// happens in the rules, with the steps (1/60 s) that it takes from then on; the rules never wait for an answer.
// A tile that is passed may be kept by its id only.
class BoardShow {
public:
    virtual ~BoardShow() = default;

    // Tiles
    virtual void tileMade(const Tile&, Entry) {}
    virtual void tileFalls(const Tile&, Cell from) {} // to its cell, within Times::MOVE
    virtual void tileLands(const Tile&) {}
    virtual void tileLoosens(const Tile&) {}                      // there is a gap below: it will fall in Times::LOOSE
    virtual void tilesSwap(const Tile& top, const Tile& below) {} // to each other's cells, within Times::CHANGE
    virtual void tileGone(const Tile&, Exit) {}
    virtual void lockBroken(const Tile&) {} // lockNum is the level left
    virtual void snowCleared(Cell, int left) {}
    virtual void tileRecolored(const Tile&, int delay) {} // by a reshuffle; shown 0.24 s after the delay

    // What the player has selected, and what he is shown
    virtual void tileLit(const Tile&, bool on) {}
    virtual void tileStarred(const Tile&, bool on) {}
    virtual void notAllowed(const Tile&) {}   // the booster in the hand can't be used there
    virtual void pressRefused(const Tile&) {} // it can't be moved
    virtual void moveRefused(const Tile&, const Tile& obstacle, Cell way) {} // it can't go there; way: one cell
    virtual void hintShown(Cell, const Cell* partner) {}                     // no partner: a bomb to tap twice
    virtual void hintHidden() {}

    virtual void scored(Cell middle, int points) {}

    // Bombs
    virtual void finaleBlasts(bool start) {} // all bombs explode at once between these two
    virtual void bombExplodes(Cell, bool isPaired) {}
    virtual void bombPairExplodes(Cell, Cell) {} // the wave of both together
    virtual void bombPops(Cell) {}               // without an explosion: one of many in the finale
    virtual void crossBombExplodes(Cell, bool isPaired) {}
    // Paired cross bombs let theirs glide to a lane first: within Times::ARROW_GLIDE, from Measures::ARROW_START ahead.
    virtual void arrowStarts(int arrow, Direction, Cell from, Cell lane, bool isGliding) {}
    virtual void arrowHits(int arrow, const Tile&) {}
    virtual void arrowGone(int arrow) {}
    // Shrinks at the end of Times::COLOR_BOMB. Its rays are told next. The kind of the bomb that it is paired with, or 0.
    virtual void colorBombStarts(const Tile&, int partner) {}
    virtual void rayStarts(Cell from, const Tile& to, int delay, int steps) {}

    // Goal pieces and blockers
    virtual void candleLit(const Tile&) {}
    virtual void bagHit(const Tile&) {}
    virtual void rockHit(const Tile&) {}
    virtual void firecrackerLit(const Tile&) {}
    virtual void firecrackerFlies(const Tile&) {}
    virtual void dropDownLeaves(const Tile&) {} // through the chimney of its column
    virtual void tileFliesIntoSock(const Tile& sock, int colorNum, Cell from, int delay) {}
    virtual void sockCounted(const Tile& sock) {}
    virtual void snowmanHit(const Tile& seat) {}
    virtual void snowmanMoves(const Tile& from, const Tile& to, int steps) {}
    virtual void snowmanLeaves(const Tile& seat) {}
    virtual void propagatorHit(const Tile&, bool wasAwake) {}
    virtual void propagatorWakes(const Tile&) {}
    virtual void propagatorShoots(const Tile&, Cell target) {} // the movie starts; the snowball leaves at its label
    virtual void minionVanishes(const Tile&) {}
    virtual void giftMoves(const Gift&) {} // a cell of it is free: it pulses
    virtual void giftFreed(const Gift&) {} // pops, and flies after Times::GIFT_LEAVES

    // Goals and counters
    virtual void flightStarts(const Flight&) {}
    virtual void goalCounted(int goal, bool isView) {} // index in the panel; isView: the number that is shown
    virtual void starsChanged() {}
    virtual void movesChanged() {}
    virtual void scoreChanged() {}

    // Boosters, and what is bought
    virtual void handChanged() {}      // a booster was taken, given back or used up
    virtual void mittenStarts(Cell) {} // strikes after Times::MITTEN_STRIKES
    virtual void continueStarts(int moves) {}
    virtual void continueMoveAdded() {}
    virtual void continueEnded() {}

    // The course of the level, in the order in which the end of a turn goes through it
    virtual void turnEnded() {}      // the next tip may be due
    virtual void tipAnswered() {}    // the player has done what the tip asked
    virtual void boosterHintDue() {} // four moves are left
    virtual void fiveMovesLeft() {}
    virtual void shufflingStarts() {} // the word shows, or stays longer
    virtual void shufflingEnded() {}  // it fades
    virtual void preCompleted() {}    // all goals are met: the greeting
    virtual void finaleDue() {}       // somebody else's overlay comes first; Board::startFinale() goes on
    virtual void moveToBombStarts(Cell to, int steps) {}
    virtual void completed() {}
    virtual void preDefeated() {} // no moves are left: the continue is offered
    virtual void defeated() {}

    virtual void sound(BoardSound) {}
    virtual void failed(std::string_view error) {} // one of these calls; the board goes on without it
};
