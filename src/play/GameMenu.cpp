/*
 * Builds the panels above and below the board on the level's gameMenu layer and keeps them in
 * place when the screen or the banner changes. The upper group hangs under the notch and the lower
 * one measures its heights up from its bottom edge, so a new layout moves just these two groups.
 * Events of the level make one booster glow and stop it again, while the pause button sends a
 * request back to the level. The board has to exist before onMake(), which reads its goals and
 * moves.
 */
#include "play/GameMenu.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "base/MathUtils.hpp"
#include "board/LevelLayers.hpp"
#include "framework/DeviceInfo.hpp"
#include "framework/ImageUtil.hpp"
#include "framework/TextUtil.hpp"
#include "play/BonusIcon.hpp"
#include "play/GameLocation.hpp"
#include "play/GameModes.hpp"
#include "play/MoveProgress.hpp"
#include "play/ScorePanel.hpp"
#include "play/StarProgress.hpp"
#include "play/TaskPanel.hpp"
#include "play/TipManager.hpp"
#include "rules/levels/LevelsFile.hpp"
#include "sound/SoundManager.hpp"
#include "ui/FeatureButtons.hpp"

namespace {

// Design units
constexpr double FIRST_BOOSTER_X = 336, BOOSTER_GAP = 296;
// Negative because the lower group's origin lies on the bottom edge of the free screen, above any
// banner.
constexpr double BOOSTER_Y = -290;
constexpr double PLANK = 100; // of the upper panel, above its flags
constexpr double BOOSTER_SCALE = 1.2;

} // namespace

GameMenu::GameMenu(GameLocation& level) : _level(level), _mode(GameModes::dataOf(level.run().mode)) {}

void GameMenu::onMake() {
    createContent(_level.layers().gameMenu.get());
    content()->setName("gameMenu");
    createTop();
    createBottom();
    // Both groups must exist by now; the tips don't yet, hence the check for them in
    // updatePositions().
    updatePositions();

    // The tips get plain pointers to the icons, so they are made after them and must go before
    // them.
    std::vector<BonusIcon*> icons;
    for (auto& icon : _boosters) icons.push_back(icon.get());
    _tips = make<TipManager>(_level, icons);
    _level.boosterHintEvent.addListener<&GameMenu::onBoosterHint>(this);
    _level.preDefeatedEvent.addListener<&GameMenu::stopBoosterHint>(this);
    _level.handChangedEvent.addListener(this, [this] {
        // Read before stopBoosterHint() clears the pointer. A change of the hand counts as
        // following the hint if any booster glows, even when another one was taken.
        _isHintUsed = _isHintUsed || _animatedBooster;
        stopBoosterHint();
    });
}

void GameMenu::createTop() {
    _top = addChild(make<Container>());
    // The group starts at the notch's lower edge, so a negative scale throws this copy upwards. A
    // plank of 100 units and a notch of 50 give -0.5: the plank just fills the notch.
    if (const double notch = DeviceInfo::safeZoneTop(); notch > 0) // the plank goes on behind it, upside down
        _top->addChild(ImageUtil::createStaticMovie(_mode.topBack, app().gameLib()))
            ->setScaleY(-notch / adaptSize(PLANK));
    _top->addChild(ImageUtil::createStaticMovie(_mode.topBack, app().gameLib()));
    _taskPanel = make<TaskPanel>(*_top, _level.state().goals.taskCells, _level.run().mode);
    _starProgress = make<StarProgress>(*_top, _level.state().goals);
    _starProgress->setPosition({206, 8});
    _starProgress->content()->setScale(0.96);
    _moveProgress = make<MoveProgress>(*_top, _level.state().leftMoves);
    _moveProgress->setPosition({4, 8});
    if (_mode.hasScore) {
        _scorePanel = make<ScorePanel>(*_top);
        _scorePanel->setPosition({1336, 8});
        _scorePanel->content()->setScale(0.85);
    }
    _pauseButton =
        _top->addChild(FeatureButtons::createPauseButton({1434, 236}, Action<>::of<&GameMenu::onPause>(this)));
    _pauseButton->setName("pause");
}

void GameMenu::createBottom() {
    _bottom = addChild(make<Container>());
    _bottom->addChild(ImageUtil::createStaticMovie(_mode.bottomBack, app().gameLib()));
    const int levelNum = _level.run().num;
    const int firstOfEvent = LevelsFile::FIRST_EVENT_LEVEL; // which count from 1 again
    // FIRST_EVENT_LEVEL itself shows as 1, the one after it as 2.
    const std::string num = std::to_string(levelNum >= firstOfEvent ? levelNum - firstOfEvent + 1 : levelNum);
    const auto addLabel = [&](const std::string& text, double y, double size) {
        _bottom->addChild(TextUtil::createTxt(text, {172, y}, {.size = size, .color = TEXT_COLOR, .maxWidth = 180}));
    };
    if (_mode.hasScore) {
        addLabel(getText("level_in_game"), -168, 48);
        addLabel(num, -126, 72);
    }
    for (int booster = Bomb1Id; booster <= Goods::BOOSTERS; ++booster) {
        // Unlocking is decided by the full level number, not by the one shown for event levels.
        _boosters.push_back(make<BonusIcon>(_level, booster, levelNum >= Goods::of(booster).unlockLevel));
        const Ref<Container>& slot = _bottom->addChild(_boosters.back()->content());
        slot->setPosition(adaptSize(FIRST_BOOSTER_X + (booster - 1) * BOOSTER_GAP), adaptSize(BOOSTER_Y));
        slot->setScale(BOOSTER_SCALE);
    }
}

void GameMenu::updatePositions() {
    _top->setY(DeviceInfo::safeZoneTop());
    _bottom->setY(Main::instance().stageHeight() - bannerHeight());
    if (_tips) _tips->updatePositions();
}

void GameMenu::onPause() {
    // Outside of the play phase the press is dropped without a sound.
    if (_level.board().phase() != Phase::play) return;
    app().snd().playSound("ClickS");
    _level.pauseEvent.dispatch();
}

// One of the boosters that the player has glows, or else one that could be bought.
void GameMenu::onBoosterHint() {
    if (_isHintUsed || _animatedBooster) return;
    std::vector<BonusIcon*> owned, available;
    for (auto& icon : _boosters) {
        if (!icon->isAvailable()) continue;
        available.push_back(icon.get());
        if (icon->shownCount() > 0) owned.push_back(icon.get());
    }
    // Boosters in stock go first; the available ones without stock serve when there are none. With
    // nothing unlocked nothing glows, and the hint isn't used up.
    const auto& candidates = owned.empty() ? available : owned;
    if (candidates.empty()) return;
    _animatedBooster = candidates[size_t(MathUtils::getRandomInt(0, int(candidates.size()) - 1))];
    _animatedBooster->makeAnimation();
}

void GameMenu::stopBoosterHint() {
    if (_animatedBooster) _animatedBooster->removeAnimation();
    _animatedBooster = nullptr;
}

void GameMenu::onDestroy() {
    // The tips go first, as they were given pointers to the icons cleared next.
    _tips.reset();
    _boosters.clear();
    _scorePanel.reset();
    _moveProgress.reset();
    _starProgress.reset();
    _taskPanel.reset();
    View::onDestroy();
}
