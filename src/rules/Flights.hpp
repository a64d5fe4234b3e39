#pragma once

#include "rules/BoardClock.hpp"
#include "rules/Cell.hpp"

#include <deque>

struct Gift;
struct Rules;

// Collected things on their way to the goals panel. The end of a won level waits for them, but not for gifts.
class Flights : public Timed {
public:
    explicit Flights(Rules& rules) : loc(rules) {}

    // A tile of a goal colour has left its cell: it counts when it flies off, and waits there for `delay` steps more.
    void collect(Cell from, int colorNum, int delay);
    void createFlyingTile(Cell from, int colorNum, int delay);
    void createFlyingGift(const Gift& gift, int delay);
    void onTime(int what, int arg) override;

private:
    enum Call { COLLECTED, TILE_LANDS, GIFT_LANDS };
    struct Collected {
        Cell from;
        int colorNum = 0;
        int delay = 0;
    };

    Rules& loc;
    std::deque<Collected> _collected; // all take the same time, so the first is the next
};
