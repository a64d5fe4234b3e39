#include "rules/TileAction.hpp"

#include "rules/Rules.hpp"

void TileAction::callLater(int steps, int what, int arg) {
    loc.timeline.call(this, steps, what, arg);
}

void TileAction::end() {
    isEnded = true;
    loc.actionHandler.onActionEnded();
}

void TileAction::onTime(int what, int arg) {
    loc.actionHandler.call(*this, what, arg);
}
