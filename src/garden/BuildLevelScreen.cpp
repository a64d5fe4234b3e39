#include "garden/BuildLevelScreen.hpp"

#include "app/Application.hpp"
#include "garden/BuildEventGate.hpp"
#include "play/GameLocation.hpp"
#include "screens/Gate.hpp"
#include "screens/Ways.hpp"

Owned<Gate> BuildLevelScreen::makeGate() const {
    return app().get<BuildEventGateArt>().makeGate();
}

void BuildLevelScreen::onWon() {
    Ways::toGarden();
}
void BuildLevelScreen::onLost() {
    Ways::toGarden();
}
void BuildLevelScreen::onOutOfMoves() {
    level()->board().giveUp();
}
