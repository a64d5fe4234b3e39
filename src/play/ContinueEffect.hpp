#pragma once

// Moves that were bought or won: their picture bounces on the dimmed screen, flies to the moves counter, and the moves are
// added one by one under bursts of stars.

#include "framework/View.hpp"

class AdditionalMovesEffect;
class GameLocation;
class Image;

class ContinueEffect : public View {
public:
    // The picture that the player has just bought, or none: then one pops up in the middle.
    ContinueEffect(GameLocation& level, int moves, Owned<AdditionalMovesEffect> picture);
    ~ContinueEffect() override;

    void onMoveAdded();

private:
    void onMake() override;
    void onDestroy() override;
    void bounce();
    void dropRing(Point counter);
    void fade(); // the last move has been added

    GameLocation& _level;
    int _movesToCome;
    int _movesAdded = 0;
    Owned<AdditionalMovesEffect> _picture;
    Ref<Image> _shade;
};
