#pragma once

#include "rules/BoardClock.hpp"
#include "rules/Tile.hpp"

#include <vector>

struct Rules;

// What follows when a turn has settled: the next tip, a look at the goals and the moves, and for a won level the finale,
// in which every bomb fires and the moves left become bombs too.
class EndOfTurn : public Timed {
public:
    explicit EndOfTurn(Rules& rules) : loc(rules) {}

    void onTurnEnded();
    void endGreeting(); // of a won level; a tap needn't wait for it
    void startFinale();
    void skipMovesToBombs();
    void complete();
    void defeat();
    bool isTurningMovesToBombs() const { return !_movesToBombs.empty(); }

    void onTime(int what, int arg) override;

private:
    enum Call { GREETING_ENDS, BOMB_STARTS, BOMB_LANDS };

    void checkOnLevelFinishing();
    void onPreDefeat();
    void explodeBombs();
    bool fireBombs();
    void startMovesToBombs(std::vector<Cell> tiles);
    void startBomb(int index);
    void placeBomb(int index);

    struct MoveToBomb {
        Cell cell;
        bool isCreated = false; // its move is spent
        bool isChanged = false; // it has replaced its tile
    };

    Rules& loc;
    bool _isGreeting = false;
    bool _wasFiveMovesShown = false;
    std::vector<MoveToBomb> _movesToBombs;
    int _addedCount = 0;
};
