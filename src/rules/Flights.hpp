#pragma once

#include "rules/Cell.hpp"
#include "rules/Timeline.hpp"

struct Gift;
struct Rules;

// Collected things on their way to the goals panel. The end of a won level waits for them, but not for gifts.
class Flights : public Timed {
public:
    explicit Flights(Rules& rules) : loc(rules) {}

    void createFlyingTile(Cell from, int colorNum, int delay);
    void createFlyingGift(const Gift& gift, int delay);
    void onTime(int what, int arg) override;

private:
    enum Call { TILE_LANDS, GIFT_LANDS };

    Rules& loc;
};
