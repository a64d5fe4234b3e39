#pragma once

// All that a player can own and be given, each with everything that the game has to know of it. The ids of the boosters name
// them everywhere.

#include <string>
#include <vector>

class AppData;

enum GoodId { Bomb1Id = 1, Bomb2Id, Bomb3Id, MittenId, DiamondId }; // bomb, cross bomb, colour bomb, mitten, diamonds

struct Reward {
    int good;
    int count;
};
using Rewards = std::vector<Reward>;

struct Good {
    int id;
    int AppData::*count;
    const char* bonusName; // in reward shows and configurations
    const char* pushName;  // in push messages
    const char* product;   // of the booster shop
    const char* textId;
    const char* picture; // a still movie
    const char* movie;   // the same, alive
    int economyItem;     // its code in the makers' statistics
    int unlockLevel;     // from which on it can be used
    int price;           // of a pack, in diamonds
};

namespace Goods {

constexpr int BOOSTERS = 4;

const std::vector<Good>& all();                                      // by id
const Good& of(int id);                                              // throws for another
const Good* find(const char* Good::*name, const std::string& value); // null when none is called so
int countIn(const Rewards& rewards, int id);                         // 0: there is none among them

} // namespace Goods
