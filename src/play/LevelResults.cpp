/*
 * Records how a level ended in the player's data and with the event managers, as its mode demands,
 * then dispatches one event with the result. A win comes in two steps: book() stores it when the
 * last goal is reached, and onWon() stores it again with the final score before it tells the
 * listeners. A loss is handled by onLost() alone.
 */
#include "play/LevelResults.hpp"

#include "app/Application.hpp"
#include "events/BuildEventManager.hpp"
#include "events/ChestEventManager.hpp"
#include "events/LevelUpManager.hpp"
#include "events/SpecialEventsManager.hpp"
#include "play/GameModes.hpp"
#include "player/AppData.hpp"
#include "rules/BoardState.hpp"
#include "rules/TileKind.hpp"

namespace {

void bookGarden(LevelRun run, const BoardState& state, bool isAgain) {
    app().get<SpecialEventsManager>().buildEvent().bookWin(BuildEventConfig::convertLevelNumToNormal(run.num),
                                                           state.goals.getTileGrabbedCount(TILE_STAR), isAgain);
}

} // namespace

bool LevelResults::book(LevelRun run, const BoardState& state) {
    AppData& data = app().data();
    if (run.mode == GameMode::BUILD_EVENT) bookGarden(run, state, false);
    if (run.mode == GameMode::CHEST_EVENT) ChestEventManager::SetLevelVictory(state.levelScore);
    // A mode that isn't on the map leaves here, so its win isn't written to AppData and never
    // counts as a first one.
    if (!GameModes::dataOf(run.mode).isOnMap) return false;
    const bool isFirst = data.writeWin(run.num, state.levelScore, state.goals.starCount);
    data.write();
    app().get<SpecialEventsManager>().levelUp().updateEvent();
    return isFirst;
}

void LevelResults::onWon(LevelRun run, const BoardState& state, bool isFirst) {
    if (run.mode == GameMode::TEST) return;
    const bool isGarden = run.mode == GameMode::BUILD_EVENT;
    // The answer of this second booking is dropped: listeners get the isFirst that the caller kept
    // from the first one.
    isGarden ? bookGarden(run, state, true) : void(book(run, state));
    AppData& data = app().data();
    // Has to be read before clearLoses(), since the event reports it.
    const int loses = data.getLoses(run.num);
    if (isGarden || GameModes::dataOf(run.mode).isOnMap) {
        data.clearLoses(run.num);
        data.write();
    }
    wonEvent.dispatch({run, state, isFirst, loses});
}

void LevelResults::onLost(LevelRun run, const BoardState& state) {
    if (run.mode == GameMode::TEST) return lostEvent.dispatch({run, state, 1}); // told, but not booked
    AppData& data = app().data();
    const int loses = data.writeLoss(run.num);
    if (run.mode == GameMode::BUILD_EVENT) app().get<SpecialEventsManager>().buildEvent().bookLoss();
    data.write();
    if (run.mode == GameMode::CHEST_EVENT) ChestEventManager::SetTimeForLevelFailure();
    lostEvent.dispatch({run, state, loses});
}
