#pragma once

// What the makers learn of how their game is played: a row for each thing that happens, sent once. Nobody waits for it, and
// what gets lost is lost. Wins, losses and all that goes through the bank are heard from those who announce them.

#include "base/Object.hpp"

#include <string>

namespace Economy {
struct Entry;
}
struct LevelLoss;
struct LevelWin;

class ParseLog : public Object {
public:
    static void resetProgress(int maxDoneLevel); // before it
    static void boosterPurchased(const std::string& product, const std::string& location);

private:
    void onMake() override;
    void onWon(const LevelWin& win);
    void onLost(const LevelLoss& loss);
    void onEconomy(const Economy::Entry& entry);
};
