#pragma once

#include "base/Random.hpp"
#include "rules/RulesPart.hpp"
#include "rules/Tile.hpp"

#include <utility>

using CellPair = std::pair<Cell, Cell>;

// The swaps of two colour tiles that make a run, as hints find them: one for each run, the tile to move first.
PoolVector<CellPair> findHints(const TileMatrix& tiles);

// Every swap that the player could make now, bombs included, each once.
PoolVector<CellPair> findSwaps(const TileMatrix& tiles);

// Shows an idle player a move, and sees to it that there is one: else the board is reshuffled, or lost in the end.
class HintManager : public RulesPart {
public:
    using RulesPart::RulesPart;

    void startUnVisibleHintTime(); // a settled board is searched at once: this is where it is reshuffled or lost
    void onPlayerTurn();           // takes down what is shown
    void setHintTime(int seconds); // -1: never

private:
    void initHintPoints();
    void showHint();

    Random _random{1}; // not the board's: whether hints are searched must not change the game
    bool _timeIsGoing = false;
};
