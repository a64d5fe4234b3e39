#include "app/Application.hpp"
#include "play/GameModes.hpp"
#include "play/PreLevelData.hpp"
#include "player/AppData.hpp"
#include "screens/Ways.hpp"

void PreLevelPlayResolver::resolveAction(const PreLevelData& data) {
    Ways::toLevel(data.run);
}

void PreLevelCancelPlayResolver::resolveAction(const PreLevelData& data) {
    if (data.dialogParent == PreLevelData::DEFEAT) Ways::toMap({.fromLevelNum = data.run.num});
    if (data.dialogParent == PreLevelData::COMPLETE && GameModes::dataOf(data.run.mode).isOnMap)
        Ways::toMap({.fromLevelNum = data.run.num, .isAfterComplete = true});
}
