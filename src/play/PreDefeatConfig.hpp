#pragma once

// What a level offers when it has run out of moves: five more for diamonds, with bombs from the second time on. Each kind of
// level shows it in a dialog of its own; the purchase is the same.

#include "player/BonusesBank.hpp"

#include <array>

class GameLocation;

struct PreDefeatConfig {
    int diamonds;
    std::array<int, 3> bombs; // bombs, cross bombs, colour bombs
    const char* description;

    static const PreDefeatConfig& ofOffer(int number); // from 1; the last one counts for all that follow

    // The offer that the level makes now. When it is paid, the dialog lets the level go on.
    static void buy(const GameLocation& level, Object* dialog, std::function<void(BonusesBank::Answer)> then);
};
