#pragma once

// Boosters and diamonds as dialogs show them: moving, on a back, with their count.

#include "platform/display/Container.hpp"
#include "player/Goods.hpp"

// A gift; around its own middle.
class RewardBigIconElement : public Container {
public:
    explicit RewardBigIconElement(Reward reward);
};

// A booster, by its movie of the interface; hangs from its upper left corner.
class BoosterIcon : public Container {
public:
    BoosterIcon(const std::string& iconName, int count);
};
