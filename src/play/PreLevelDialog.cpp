#include "play/PreLevelDialog.hpp"

#include "app/Application.hpp"
#include "play/GameLevels.hpp"
#include "play/GameModes.hpp"
#include "player/AppData.hpp"

void PreLevelDialog::onMake() {
    Dialog::onMake();
    const int levelNum = _data.levelNum;
    app().get<GameLevels>().loader().fetchLevelsXML(); // newer ones may have come
    createFrame(1046, getText("level_num") + " " + std::to_string(levelNum), GameModes::isLevelHard(levelNum));
    createStars(app().data().getStarCount(levelNum), false);
    if (const auto level = app().get<GameLevels>().manager().getLevelDataByNum(levelNum))
        createTasks(getTasks(*level), 472, false);
    addWayOn("txt_play", 822, Action<>::of<&PreLevelDialog::onPlay>(this));
    createCloseButton();
    presentWithFriends(levelNum, "preLevelDialog", Action<>::of<&PreLevelDialog::onClose>(this));
}

void PreLevelDialog::onPlay() {
    if (leave()) PreLevelPlayResolver::resolveAction(_data);
}

void PreLevelDialog::onClose() {
    if (!leave()) return;
    if (_data.dialogParent == PreLevelData::LEVEL_PACK) return startDestroy(); // the map stands behind it
    PreLevelCancelPlayResolver::resolveAction(_data);
}
