#pragma once

#include "rules/RulesPart.hpp"

// The loop that every turn goes through. What a match sets off are actions; when the last of them has ended, the board
// falls; when the last tile has landed, it is searched for new matches. When there are none, the propagators answer the
// player's move, and the turn has ended.
class Turn : public RulesPart {
public:
    using RulesPart::RulesPart;

    bool searchMatch(bool manually); // manually: after the player's swap
    void spendMove();
    void onAllActionsEnded();
    void checkOnAllTilesAreRightPlaces(); // a tile has landed, or none was to fall
    void checkOnStartFalling();           // soon, if no action's end does it first

private:
    void startFalling();
    void startActionsAfterTurn();
    void propagatorActions();
    void onTurnEnded();

    bool _isSearchDue = false;      // one search for each fall
    bool _actionsAfterTurn = false; // what runs is the propagators' answer
    bool _wasFiveMovesShown = false;
};
