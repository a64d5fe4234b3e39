#pragma once

// Boosters and diamonds as dialogs show them: moving, on a back, with their count.

#include "platform/display/Container.hpp"

// A gift, by the product's index in GiftBoosterData (throws for another); around its own middle.
class RewardBigIconElement : public Container {
public:
    RewardBigIconElement(int rewardType, int rewardCount);
};

// A booster, by its movie of the interface; hangs from its upper left corner.
class BoosterIcon : public Container {
public:
    BoosterIcon(const std::string& iconName, int count);
};
