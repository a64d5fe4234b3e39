#pragma once

// A present for each day, for players who have found their way. Who comes back every day finds a better one.

#include "player/Goods.hpp"

inline constexpr Reward SmartDailyBonusConfig[] = { // then it begins anew, as after a missed day
    {DiamondId, 2}, {DiamondId, 3}, {Bomb1Id, 1}, {DiamondId, 4}, {Bomb2Id, 1}, {DiamondId, 6}, {Bomb3Id, 1}};

namespace SmartDailyBonus {

int dueDay();       // from 1; 0: there is none, or today's is taken
void take(int day); // into the player's hands, and saved with the day. The counters wait for updateCount() of the bank.

} // namespace SmartDailyBonus
