#pragma once

#include "rules/RulesPart.hpp"
#include "rules/Tile.hpp"

#include <vector>

// How a level ends. Out of moves, a continue is offered. A won level has its finale: every bomb fires, and the moves left
// become bombs too.
class EndOfLevel : public RulesPart {
public:
    using RulesPart::RulesPart;

    void checkOnLevelFinishing(); // a turn has ended
    void win();
    void endGreeting(); // of a won level; a tap needn't wait for it
    void startFinale();
    void explodeBombs(); // one wave of the finale
    void skipMovesToBombs();
    void complete();
    void defeat();
    bool isTurningMovesToBombs() const { return !_movesToBombs.empty(); }

private:
    void onPreDefeat();
    bool fireBombs();
    void startMovesToBombs(Cells tiles);
    void startBomb(int index);
    void placeBomb(int index);

    struct MoveToBomb {
        Cell cell;
        bool isCreated = false; // its move is spent
        bool isChanged = false; // it has replaced its tile
    };

    bool _isGreeting = false;
    std::vector<MoveToBomb> _movesToBombs;
    int _addedCount = 0;
};
