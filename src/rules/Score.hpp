#pragma once

#include "rules/MatchData.hpp"

// The points of one match. manually is false for a run that a fall has made.
int getScore(const MatchData& match, MatchTypes type, bool manually);
