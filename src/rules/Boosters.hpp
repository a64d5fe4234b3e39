#pragma once

#include "rules/BoardClock.hpp"
#include "rules/Tile.hpp"

#include <array>

struct Rules;

// What the player adds to his moves: a bomb placed by hand, the mitten, and moves and bombs that he has bought.
class Boosters : public Timed {
public:
    static constexpr int MITTEN = 4;

    explicit Boosters(Rules& rules) : loc(rules) {}

    // A booster is 1 to 4: bomb, cross bomb, colour bomb, mitten. False while one is in the hand or the level has ended.
    bool take(int booster);
    void giveBack();
    bool useOn(Tile& tile); // false when the hand is empty

    // Moves arrive one by one, then the bombs.
    void startContinue(int moves, std::array<int, 3> bombs);
    void addExtraMove();

    void onTime(int what, int arg) override;

private:
    enum Call { STRIKE, EXTRA_MOVE, MOVE_ADDED, FADED, NEXT_BOMB };

    void setBomb(Tile& tile);
    void startMitten(Tile& tile);
    void strike();
    void addMove();
    void placeNextBomb();
    bool createRandomBomb(int kind);
    void endContinue();

    Rules& loc;
    Cell _target;
    int _movesToAdd = 0;
    std::array<int, 3> _extraBombs{};
    bool _hadBombs = false;
};
