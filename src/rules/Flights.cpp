/*
 * Times the flights of collected things to the goals panel. A flight is announced to the show with
 * the same delay and steps that its landing call uses. Tiles in the air are counted in
 * loc.flyingTileCount, and the last to land completes a level that waits for it.
 */
#include "rules/Flights.hpp"

#include "rules/Rules.hpp"

#include <cmath>

namespace {

int flightSteps(const Rules& rules, double i, double j, int speed) {
    // Measured to the middle of the panel: column 4 of 9 columns, 3.5 of 8.
    const double distance = std::hypot(i - Measures::PANEL_ROW, j - (rules.colCount() - 1) / 2.);
    return inSteps(int(distance * Measures::CELL) / double(speed));
}

} // namespace

void Flights::collect(Cell from, int colorNum, int delay) {
    callLater(Times::GOAL_TILE_FLIES, [this, from, colorNum, delay] {
        createFlyingTile(from, colorNum, delay);
        loc.addCountToElementTask(colorNum);
    });
}

void Flights::createFlyingTile(Cell from, int colorNum, int delay) {
    const int steps = flightSteps(loc, from.i, from.j, Measures::FLIGHT_SPEED);
    ++loc.flyingTileCount;
    callLater(delay + steps, [this, colorNum] { onTileLanded(colorNum); });
    loc.tell(&BoardShow::flightStarts, {colorNum, from, delay, steps});
}

void Flights::onTileLanded(int colorNum) {
    // Socks of every kind share one task.
    loc.addCountToOtherTask(isSock(colorNum) ? TaskData::SOCKS : colorNum, true, false);
    if (--loc.flyingTileCount == 0 && loc.isWaitingForComplete) loc.endOfLevel.complete();
}

void Flights::createFlyingGift(const Gift& gift, int delay) {
    // Flies from its centre: a gift of 2 rows with its top at row 3 starts at 3.5.
    const int steps =
        flightSteps(loc, gift.i + (gift.rows() - 1) / 2., gift.j + (gift.cols() - 1) / 2., Measures::GIFT_FLIGHT_SPEED);
    callLater(delay + steps, [this] { loc.addCountToOtherTask(TaskData::GIFT, true, false); });
    loc.tell(&BoardShow::flightStarts, {TaskData::GIFT, {gift.i, gift.j}, delay, steps, &gift});
}
