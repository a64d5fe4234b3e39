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

void TileAction::onError(const std::exception& error) {
    end();
    loc.show.failed(std::string(name()) + ": " + error.what());
}
