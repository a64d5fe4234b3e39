#pragma once

#include "rules/Cell.hpp"

struct MatchData;
struct Rules;
struct Tile;

// Who is hit by a match, and what that does to each goal piece and blocker. What takes time then is a PieceAction.

// Lets the socks, or all other pieces, have their share of the match beside them.
// manually is false for the matches of a fall.
void checkOnNeighborAction(Rules& loc, MatchData& match, bool areSocks, bool manually);

// Hits one piece from a side. Does nothing to what isn't a piece.
void tryNeighborAction(Rules& loc, Tile* tile, MatchData& match, Direction side, bool manually = false);
