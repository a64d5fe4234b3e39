#include "rules/Flights.hpp"

#include "rules/Rules.hpp"

#include <cmath>

namespace {

int flightSteps(const Rules& rules, double i, double j, int speed) {
    const double distance = std::hypot(i - Measures::PANEL_ROW, j - (rules.colCount() - 1) / 2.);
    return inSteps(int(distance * Measures::CELL) / double(speed));
}

} // namespace

void Flights::collect(Cell from, int colorNum, int delay) {
    _collected.push_back({from, colorNum, delay});
    loc.timeline.call(this, Times::GOAL_TILE_FLIES, COLLECTED);
}

void Flights::createFlyingTile(Cell from, int colorNum, int delay) {
    const int steps = flightSteps(loc, from.i, from.j, Measures::FLIGHT_SPEED);
    ++loc.flyingTileCount;
    loc.timeline.call(this, delay + steps, TILE_LANDS, colorNum);
    loc.show.flightStarts({colorNum, from, delay, steps});
}

void Flights::createFlyingGift(const Gift& gift, int delay) {
    const int steps =
        flightSteps(loc, gift.i + (gift.rows() - 1) / 2., gift.j + (gift.cols() - 1) / 2., Measures::GIFT_FLIGHT_SPEED);
    loc.timeline.call(this, delay + steps, GIFT_LANDS);
    loc.show.flightStarts({TaskData::GIFT, {gift.i, gift.j}, delay, steps, &gift});
}

void Flights::onTime(int what, int arg) {
    if (what == COLLECTED) {
        const Collected tile = _collected.front();
        _collected.pop_front();
        createFlyingTile(tile.from, tile.colorNum, tile.delay);
        loc.goals.addCountToElementTask(tile.colorNum, false, loc.show);
    } else if (what == GIFT_LANDS) {
        loc.goals.addCountToElementTask(TaskData::GIFT, true, loc.show);
    } else {
        loc.goals.addCountToElementTask(isSock(arg) ? TaskData::SOCKS : arg, true, loc.show);
        if (--loc.flyingTileCount == 0 && loc.isWaitingForComplete) loc.endOfTurn.complete();
    }
}
