#include "play/LevelResults.hpp"

#include "app/Application.hpp"
#include "play/GameModes.hpp"
#include "player/AppData.hpp"
#include "rules/BoardState.hpp"

bool LevelResults::book(LevelRun run, const BoardState& state) {
    AppData& data = app().data();
    if (!GameModes::dataOf(run.mode).isOnMap || !data.arePlayableLevel) return false;
    const bool isFirst = data.writeWin(run.num, state.levelScore, state.goals.starCount);
    data.write();
    return isFirst;
}

void LevelResults::onWon(LevelRun run, const BoardState& state, bool isFirst) {
    book(run, state);
    AppData& data = app().data();
    const int loses = data.getLoses(run.num);
    if (GameModes::dataOf(run.mode).isOnMap) {
        data.clearLoses(run.num);
        data.write();
    }
    wonEvent.dispatch({run, state, isFirst, loses});
}

void LevelResults::onLost(LevelRun run, const BoardState& state) {
    AppData& data = app().data();
    const int loses = data.writeLoss(run.num);
    data.write();
    lostEvent.dispatch({run, state, loses});
}
