#pragma once

// Moves that were bought or won: their picture bounces in the middle of the dimmed screen, flies to the moves counter, and
// the moves are added one by one under bursts of stars.

#include "framework/View.hpp"

class GameLocation;
class Image;

class ContinueEffect : public View {
public:
    ContinueEffect(GameLocation& level, int moves) : _level(level), _movesToCome(moves) {}

    void onMoveAdded();

private:
    void onMake() override;
    void onDestroy() override;
    void bounce(DisplayObject* picture);
    void fade(); // the last move has been added

    GameLocation& _level;
    int _movesToCome;
    int _movesAdded = 0;
    Ref<Image> _shade;
};
