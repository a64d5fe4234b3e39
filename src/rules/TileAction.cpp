#include "rules/TileAction.hpp"

#include "rules/Rules.hpp"

void TileAction::end() {
    isEnded = true;
    forgetCalls();
    loc.actionHandler.onActionEnded();
}

void TileAction::endLater(int steps) {
    callLater(steps, [this] { end(); });
}
