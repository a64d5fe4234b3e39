#include "app/Application.hpp"
#include "play/GameModes.hpp"
#include "play/PreLevelData.hpp"
#include "player/AppData.hpp"
#include "screens/Ways.hpp"

void PreLevelPlayResolver::resolveAction(const PreLevelData& data) {
    AppData& saved = app().data();
    if (data.dialogParent == PreLevelData::LEVEL_PACK) {
        saved.levelNum = data.levelNum;
        saved.arePlayableLevel = true;
    }
    Ways::toLevel(GameModes::fromNum(saved.levelNum)); // after a result it is the current one
}

void PreLevelCancelPlayResolver::resolveAction(const PreLevelData& data) {
    const int levelNum = app().data().levelNum;
    if (data.dialogParent == PreLevelData::DEFEAT) Ways::toMap({.fromLevelNum = levelNum});
    if (data.dialogParent == PreLevelData::COMPLETE && GameModes::dataOf(GameModes::getGameMode()).isOnMap)
        Ways::toMap({.fromLevelNum = levelNum, .isAfterComplete = true});
}
