#include "play/PreLevelDialog.hpp"

#include "app/Application.hpp"
#include "play/GameLevels.hpp"
#include "play/GameModes.hpp"
#include "player/AppData.hpp"
#include "sound/SoundManager.hpp"
#include "ui/ButtonUtil.hpp"

void PreLevelDialog::onMake() {
    Dialog::onMake();
    setSize(1008, 1010);
    createBlackBack();
    createDialog();
    const std::string title = getText("level_num") + " " + std::to_string(_data.levelNum);
    if (GameModes::isLevelHard(_data.levelNum)) {
        createHardLevelDecor();
        createTitleHardLevel(title);
    } else {
        createTitle(title);
    }
    std::vector<TaskData> tasks;
    if (const auto level = app().get<GameLevels>().manager().getLevelDataByNum(_data.levelNum)) tasks = getTasks(*level);
    createTasksAndStars({.starsCount = app().data().getStarCount(_data.levelNum),
                         .starsAnimated = false,
                         .starsY = 286,
                         .tasksData = std::move(tasks),
                         .taskPanelPosition = 474,
                         .taskShowResultSign = false});
    const auto play = ButtonUtil::createLargeGreenButton(600, getText("txt_play"), Point{504, 796},
                                                         Action<>::of<&PreLevelDialog::onPlay>(this), 500);
    play->setName("txt_play");
    tweenLive(_panel->addChild(play));
    createCloseButton();
    present(Action<>::of<&PreLevelDialog::onClose>(this));
}

void PreLevelDialog::onPlay() {
    if (std::exchange(_isLeaving, true)) return;
    app().snd().playSound("ClickS");
    PreLevelPlayResolver::resolveAction(_data);
}

void PreLevelDialog::onClose() {
    if (std::exchange(_isLeaving, true)) return;
    if (_data.dialogParent == PreLevelData::LEVEL_PACK) return Dialog::onClose(); // the map stands behind it
    app().snd().playSound("ClickS");
    PreLevelCancelPlayResolver::resolveAction(_data);
}
