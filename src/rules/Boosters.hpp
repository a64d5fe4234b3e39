#pragma once

#include "rules/RulesPart.hpp"
#include "rules/Tile.hpp"

#include <array>

// What the player adds to his moves: a bomb placed by hand, the mitten, and moves and bombs that he has bought.
class Boosters : public RulesPart {
public:
    static constexpr int MITTEN = 4;

    using RulesPart::RulesPart;

    // A booster is 1 to 4: bomb, cross bomb, colour bomb, mitten. False while one is in the hand or the level has ended.
    bool take(int booster);
    void giveBack();
    bool useOn(Tile& tile); // false when the hand is empty

    // Moves arrive one by one, then the bombs.
    void startContinue(int moves, std::array<int, 3> bombs);
    void addExtraMove();

private:
    void setBomb(Tile& tile);
    void startMitten(Tile& tile);
    void strike(Cell cell);
    void addMove();
    void placeNextBomb();
    bool createRandomBomb(int kind);
    void replaceByBomb(Cell cell, int kind);
    void onUsed();
    void endContinue();

    int _movesToAdd = 0;
    std::array<int, 3> _extraBombs{};
};
