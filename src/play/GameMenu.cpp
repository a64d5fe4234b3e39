#include "play/GameMenu.hpp"

#include "app/AppData.hpp"
#include "app/Application.hpp"
#include "app/Main.hpp"
#include "app/SoundManager.hpp"
#include "board/GameLocation.hpp"
#include "board/LevelLayers.hpp"
#include "framework/DeviceInfo.hpp"
#include "framework/ImageUtil.hpp"
#include "framework/TextUtil.hpp"
#include "play/MoveProgress.hpp"
#include "play/ScorePanel.hpp"
#include "play/StarProgress.hpp"
#include "play/TaskPanel.hpp"
#include "ui/BoosterSlot.hpp"
#include "ui/FeatureButtons.hpp"

namespace {

constexpr int FIRST_EVENT_LEVEL = 10000; // event levels count from here

// In design units, each with the level that unlocks it.
constexpr struct {
    BonusesBank::BoosterId booster;
    int unlockLevel;
    double x;
} BOOSTERS[] = {
    {BonusesBank::Bomb1Id, 7, 336},
    {BonusesBank::Bomb2Id, 8, 632},
    {BonusesBank::Bomb3Id, 11, 928},
    {BonusesBank::MittenId, 13, 1224},
};
constexpr double BOOSTER_Y = -290;
constexpr double BOOSTER_SCALE = 1.2;

} // namespace

void GameMenu::onMake() {
    createContent(_level.layers().gameMenu.get());
    content()->setName("gameMenu");
    createTop();
    createBottom();
    updatePositions();
}

void GameMenu::createTop() {
    _top = addChild(make<Container>());
    const auto back = _top->addChild(ImageUtil::createStaticMovie("flags_1", app().gameLib()));
    back->setY(-DeviceInfo::safeZoneTop()); // the plank hides the notch
    _taskPanel = make<TaskPanel>(*_top, _level.state().goals.taskCells);
    _starProgress = make<StarProgress>(*_top, _level.state().goals);
    _starProgress->setPosition({206, 10});
    _moveProgress = make<MoveProgress>(*_top, _level.state().leftMoves);
    _moveProgress->setPosition({4, 8});
    _scorePanel = make<ScorePanel>(*_top);
    _scorePanel->setPosition({1336, 8});
    _scorePanel->content()->setScale(0.85);
    _pauseButton =
        _top->addChild(FeatureButtons::createPauseButton({1434, 236}, Action<>::of<&GameMenu::onPause>(this)));
    _pauseButton->setName("pause");
}

void GameMenu::createBottom() {
    _bottom = addChild(make<Container>());
    _bottom->addChild(ImageUtil::createStaticMovie("bottomBack", app().gameLib()));
    const int levelNum = app().data().levelNum;
    const std::string num = std::to_string(levelNum > FIRST_EVENT_LEVEL ? levelNum - FIRST_EVENT_LEVEL : levelNum);
    _bottom->addChild(TextUtil::createTextWithShadow(164, -134, getText("level_in_game"), TextGetter::mainType, 48,
                                                     "center", 0xffffff, 0x5e2f14, 0, 4, 1, 1, 290));
    _bottom->addChild(TextUtil::createTextWithShadow(164, -88, num, TextGetter::mainType, 72, "center", 0xffffff,
                                                     0x5e2f14, 0, 4, 1, 1, 290));
    for (const auto& entry : BOOSTERS) {
        _boosters.push_back(make<BoosterSlot>(entry.booster, levelNum >= entry.unlockLevel));
        const Ref<Container>& slot = _bottom->addChild(_boosters.back()->content());
        slot->setPosition(adaptSize(entry.x), adaptSize(BOOSTER_Y));
        slot->setScale(BOOSTER_SCALE);
    }
}

void GameMenu::updatePositions() {
    _top->setY(DeviceInfo::safeZoneTop());
    _bottom->setY(Main::instance().stageHeight() - bannerHeight());
}

void GameMenu::onPause() {
    const Phase phase = _level.board().phase();
    if (phase != Phase::play) return;
    app().snd().playSound("ClickS");
    _level.pauseEvent.dispatch();
}

void GameMenu::onDestroy() {
    _boosters.clear();
    _scorePanel.reset();
    _moveProgress.reset();
    _starProgress.reset();
    _taskPanel.reset();
    View::onDestroy();
}
