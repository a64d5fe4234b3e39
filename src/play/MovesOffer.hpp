#pragma once

// What stands around each dialog that sells more moves: the player's diamonds, and above it the goals that are still missing.

#include "base/Action.hpp"

class DiamondCounter;
class GameLocation;

class MovesOffer : public Object {
public:
    explicit MovesOffer(GameLocation& level) : _level(&level) {}
    ~MovesOffer() override;

    void buy(Action<> onPaid); // with too few diamonds it opens their shop
    void leave();

private:
    void onMake() override;
    void onDestroy() override;

    Link<GameLocation> _level;
    Owned<DiamondCounter> _diamonds;
};
