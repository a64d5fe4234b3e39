#pragma once

#include "levelmaker/Sketch.hpp"

#include <cstdint>
#include <string>
#include <vector>

// What a level can be made of, beside colour tiles. Some are goals, some only stand in the way.
enum class Piece {
    gifts,
    dropDowns,
    bags,
    candles,
    rocks,
    socks,
    firecrackers,
    snowmen,
    propagators,
    locks,
    bombs,
};
const char* getName(Piece piece);
bool isGoal(Piece piece);

struct Ingredient {
    Piece piece;
    Layout layout;
};

// What a level is about, before anything is drawn.
struct Plan {
    int num = 0;
    int stage = 0; // how far the player is: what he knows by then; the number itself on the map
    std::size_t shape = 0;
    std::vector<std::size_t> shapesBeside; // of the levels before and after
    std::vector<Piece> piecesBeside;       // that those are about
    std::vector<Ingredient> ingredients;   // the first one gives the level its idea
    int colorCount = 5;
    double amount = 0.5;    // of everything that lies on the board, 0 to 1
    double novices = 0.2;   // among those who play it
    double share = 0.6;     // of games that are to be won
    bool isNovelty = false; // shows the toughest known form of its piece
    bool isEvent = false;
    int eventGoal = 0; // tiles of colour 2 in an event level
};

// The course of the whole game: new pieces one at a time and easy first, effort and relief in turn, no two neighbours
// alike. The first hour and the lessons are left out, but no other levels: so one that is drawn by hand changes none of
// the rest.
std::vector<Plan> planGame(const std::vector<Shape>& shapes, std::uint64_t seed);

constexpr int FIRST_CONTEST = 8;  // until then everybody wins
constexpr int FIRST_PLANNED = 62; // behind the first hour

// How hard a level between these two shall be; its board is drawn by hand.
Plan planFirstHour(int num);

// Toughest forms at a stage.
int mostRockHits(int stage);
int mostLocks(int stage);
int mostSnow(int stage);
int largestSock(int stage); // 1 to 3
