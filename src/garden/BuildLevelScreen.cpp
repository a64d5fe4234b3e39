#include "garden/BuildLevelScreen.hpp"

#include "app/Application.hpp"
#include "events/BuildEventLivesData.hpp"
#include "garden/BuildCompleteDialog.hpp"
#include "garden/BuildDefeatDialog.hpp"
#include "garden/BuildEventGate.hpp"
#include "garden/BuildLeaveDialogs.hpp"
#include "garden/BuildPreDefeatDialog.hpp"
#include "garden/BuildResourcesConfig.hpp"
#include "garden/Garden.hpp"
#include "play/GameLocation.hpp"
#include "screens/Gate.hpp"
#include "screens/Ways.hpp"

bool BuildLevelScreen::start(int levelNum) {
    const bool isOnItsWay = Ways::toLevel({levelNum, GameMode::BUILD_EVENT});
    if (isOnItsWay) garden().livesData().reserveOneLive();
    return isOnItsWay;
}

std::vector<ResourceLoadLibrary> BuildLevelScreen::getResourcesLibraryForDownload() const {
    auto libraries = LevelScreen::getResourcesLibraryForDownload();
    libraries.push_back(BuildResourcesConfig::createResourceForUI());
    return libraries;
}

Owned<Gate> BuildLevelScreen::makeGate() const {
    return app().get<BuildEventGateArt>().makeGate();
}

bool BuildLevelScreen::isBackKeyIgnored() const {
    return LevelScreen::isBackKeyIgnored() || (level() && level()->board().phase() != Phase::play);
}

void BuildLevelScreen::askBeforeGivingUp(Action<> giveUp) {
    auto question = make<BuildExitLevelDialog>(level()->state());
    question->confirmEvent.addListener(this, [giveUp] { giveUp(); });
    addDialog(std::move(question));
}

void BuildLevelScreen::onWon() {
    addDialog(make<BuildCompleteDialog>());
}
void BuildLevelScreen::onLost() {
    addDialog(make<BuildDefeatDialog>(_run, level()->state()));
}
void BuildLevelScreen::onOutOfMoves() {
    addDialog(make<BuildPreDefeatDialog>(*level()));
}
