/*
 * Ends an action at once or after some steps.
 */
#include "rules/TileAction.hpp"

#include "rules/Rules.hpp"

void TileAction::end() {
    isEnded = true;
    // Drops an end that is still planned, so the handler isn't told twice.
    forgetCalls();
    loc.actionHandler.onActionEnded();
}

void TileAction::endLater(int steps) {
    endsAt = loc.timeline.now() + steps;
    callLater(steps, [this] { end(); });
}
