#pragma once

#include "rules/MatchData.hpp"

#include <nlohmann/json_fwd.hpp>
#include <vector>

struct Tile;

// Writes down what a board does, in its order: for tests and for anyone who plays by text.
class BoardLog {
public:
    BoardLog();
    ~BoardLog();

    void refill(int step, const Tile& tile);
    void match(int step, const MatchData& match, MatchTypes type, int points);
    void hit(int step, const Tile& piece, int left);
    void reshuffle(int step);
    void endOfTurn(int step);

    nlohmann::json take(); // what was written since the last call, as a list

private:
    std::vector<nlohmann::json> _entries;
};
