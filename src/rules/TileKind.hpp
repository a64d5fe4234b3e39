#pragma once

// The numbers of everything that can lie on a board. Level files, goals and analytics use the same ones.
// Several pieces look like something else than their names say; what players see stands beside them.
enum TileKind : int {
    TILE_NONE = 0,

    TILE_CANDIE = 1,
    TILE_STAR = 2,
    TILE_LEAF = 3,
    TILE_EAG = 4, // egg
    TILE_CAKE = 5,
    TILE_RABBIT = 6,
    TILE_BOW = 7,

    TILE_BOMB1 = 16, // bomb
    TILE_BOMB2 = 17, // cross bomb
    TILE_BOMB3 = 18, // colour bomb

    TILE_DROPDOWN = 21, // a present with an arrow, which falls out at the bottom; the "chimneys" there are baskets
    TILE_CANDLE = 22,   // a lily, which blooms when it is hit
    RABBIT_HAT = 24,    // a hat; the rules and the levels file call it "bag"
    TILE_ROCK1 = 25,
    TILE_ROCK2 = 26,
    TILE_ROCK3 = 27,
    SOCK_SMALL = 28,  // a bag that collects tiles, on 1 cell
    SOCK_MIDDLE = 29, // 2 x 2 cells
    SOCK_BIG = 30,    // 3 rows x 2 columns
    FIRECRACKER_RIGHT = 32,
    FIRECRACKER_DOWN = 33,
    FIRECRACKER_LEFT = 34,
    FIRECRACKER_UP = 35,
    SNOWMAN_PLACE = 36,   // a flower; the "snowman" on it is a butterfly
    TILE_PROPAGATOR = 37, // an evil flower, which spits seeds
    TILE_MINION = 38,     // what grows where a seed strikes
    TILE_ROCK4 = 39,
    TILE_ROCK5 = 40,
    TILE_EMPTY = 41, // immobile filler
};

constexpr int LAST_COLOR = TILE_BOW; // colours are numbered without gaps

constexpr bool isColor(int kind) {
    return kind >= TILE_CANDIE && kind <= LAST_COLOR;
}
constexpr bool isBomb(int kind) {
    return kind >= TILE_BOMB1 && kind <= TILE_BOMB3;
}
constexpr bool isFirecracker(int kind) {
    return kind >= FIRECRACKER_RIGHT && kind <= FIRECRACKER_UP;
}
constexpr bool isSock(int kind) {
    return kind >= SOCK_SMALL && kind <= SOCK_BIG;
}
constexpr bool isRock(int kind) {
    return (kind >= TILE_ROCK1 && kind <= TILE_ROCK3) || kind == TILE_ROCK4 || kind == TILE_ROCK5;
}

// Goal pieces, blockers and the filler: they neither fall nor swap nor match.
constexpr bool isFixedKind(int kind) {
    return kind >= TILE_CANDLE;
}
// Pieces that blasts, arrows and rays hit. A seat is hit for its guest's sake only.
constexpr bool actsOnBonus(int kind) {
    return isFixedKind(kind) && !isSock(kind) && kind != SNOWMAN_PLACE && kind != TILE_EMPTY;
}
// What stays for good. New tiles needn't wait for anything to slide in from there.
constexpr bool canBeDestroyed(int kind) {
    return kind != TILE_CANDLE && kind != SNOWMAN_PLACE && kind != TILE_PROPAGATOR;
}
