#pragma once

#include "base/Random.hpp"
#include "rules/BoardClock.hpp"
#include "rules/Tile.hpp"

#include <utility>
#include <vector>

struct Rules;

using CellPair = std::pair<Cell, Cell>;

// The swaps of two colour tiles that make a run, as hints find them: one for each run, the tile to move first.
std::vector<CellPair> findHints(const TileMatrix& tiles);

// Every swap that the player could make now, bombs included, each once.
std::vector<CellPair> findSwaps(const TileMatrix& tiles);

// Shows an idle player a move, and sees to it that there is one: else the board is reshuffled, or lost in the end.
class HintManager : public Timed {
public:
    explicit HintManager(Rules& rules) : loc(rules) {}

    void startUnVisibleHintTime();
    void onPlayerTurn();           // takes down what is shown
    void setHintTime(int seconds); // -1: never

    void onTime(int what, int arg) override;

private:
    void initHintPoints();

    Rules& loc;
    Random _random{1}; // not the board's: whether hints are searched must not change the game
    int _hintTime = 5;
    bool _timeIsGoing = false;
};
