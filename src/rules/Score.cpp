/*
 * Gives a match its base points, by its type or by its run, and adds a bonus for size when it
 * wasn't made manually.
 */
#include "rules/Score.hpp"

#include <algorithm>

namespace {

int getPairScore(int a, int b) {
    static constexpr int SCORES[3][3] = {{600, 700, 900}, {700, 800, 1000}, {900, 1000, 1200}};
    // The table is symmetric, so the order of the bombs doesn't matter: TILE_BOMB1 with TILE_BOMB3
    // gives 900 either way. A pair with another tile in it scores 0.
    return isBomb(a) && isBomb(b) ? SCORES[a - TILE_BOMB1][b - TILE_BOMB1] : 0;
}

int getRunScore(const MatchData& match) {
    static constexpr int BOMB_SCORES[] = {150, 200, 300};
    const int size = int(match.coordinates.size());
    if (size == 1 && isBomb(match.colorNum)) return BOMB_SCORES[match.colorNum - TILE_BOMB1];
    if (size == 2) return getPairScore(match.colorNum, match.extraColorNum);
    // A run of 3 gives 45 and one of 4 gives 80; a single tile that is no bomb ends here with 5.
    return size * size * 5;
}

} // namespace

int getScore(const MatchData& match, MatchTypes type, bool manually) {
    int points = 0;
    switch (type) {
    case MatchTypes::none:
    case MatchTypes::byMitten: points = getRunScore(match); break;
    case MatchTypes::byBomb1: points = 5; break;
    case MatchTypes::byArrow: points = 10; break;
    case MatchTypes::byColorBomb: points = 15; break;
    case MatchTypes::byBomb1AndArrow: points = 30; break;
    case MatchTypes::byDoubleBomb1: points = 20; break;
    case MatchTypes::byDoubleArrow: points = 40; break;
    case MatchTypes::byDoubleDoubleColorBomb: points = 60; break;
    }
    const int size = int(match.coordinates.size());
    // A run of 3 gets 30 more, 75 in all, and a run of 4 gets 80 more, 160 in all.
    if (!manually && size >= 3) points += size * (size - 2) * 10;
    return points;
}
