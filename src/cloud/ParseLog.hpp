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

// Of the garden.
struct DecorationLog {
    std::string itemName;
    int currencyType; // 1 diamonds, 20 the event's own
    int price;
    int state; // 1 bought, 2 finished
    int levelNum;
};

class ParseLog : public Object {
public:
    static void resetProgress(int maxDoneLevel); // before it
    static void boosterPurchased(const std::string& product, const std::string& location);
    static void freeBonus(const std::string& product, int count, const std::string& rewardType);
    static void fbUser(const std::string& location); // where the player has connected with friends
    static void logDialogsShowing(const std::string& dialogName, const std::string& dialogType);
    static void logDecorationEvent(const DecorationLog& decoration);
    static void logIAP(double price, int product, int location, int counter); // the counter of this player's purchases

private:
    void onMake() override;
    void onWon(const LevelWin& win);
    void onLost(const LevelLoss& loss);
    void onEconomy(const Economy::Entry& entry);
};
