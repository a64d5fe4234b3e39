#pragma once

#include "rules/Cell.hpp"
#include "rules/RulesPart.hpp"

struct Gift;

// Collected things on their way to the goals panel. The end of a won level waits for them, but not for gifts.
class Flights : public RulesPart {
public:
    using RulesPart::RulesPart;

    // A tile of a goal colour has left its cell: it counts when it flies off, and waits there for `delay` steps more.
    void collect(Cell from, int colorNum, int delay);
    void createFlyingTile(Cell from, int colorNum, int delay);
    void createFlyingGift(const Gift& gift, int delay);

private:
    void onTileLanded(int colorNum);
};
