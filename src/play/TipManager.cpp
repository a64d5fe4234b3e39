#include "play/TipManager.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "board/LevelLayers.hpp"
#include "framework/DeviceInfo.hpp"
#include "framework/ImageUtil.hpp"
#include "framework/TextUtil.hpp"
#include "play/BonusIcon.hpp"
#include "play/GameLocation.hpp"
#include "play/TipShadow.hpp"
#include "play/TipText.hpp"
#include "player/AppData.hpp"
#include "rules/levels/TipFactory.hpp"
#include "ui/ButtonUtil.hpp"
#include "ui/Shade.hpp"

void TipManager::onMake() {
    _skipTips = _level.run().mode == GameMode::TEST;
    _level.turnEndedEvent.addListener<&TipManager::checkOnTip>(this);
    _level.tipAnsweredEvent.addListener<&TipManager::destroyCurrentTip>(this);
    _level.moveRefusedEvent.addListener(this, [this] {
        if (_text && !_isWaiting) _text->beginAgain();
    });
    for (BonusIcon* icon : _icons) icon->setTips(this);
    _level.gameClock().call(this, 0, [this] { checkOnTip(); }); // once the level stands
}

bool TipManager::canUseBoosters() const {
    return _skipTips || TipFactory::canUseBoostersDuringTip(_level.run().num, _level.state().doneMoveCount());
}

void TipManager::checkOnTip() {
    if (_level.state().goals.areFinished() || _level.state().isCompleted) return; // the level is about to end
    const int levelNum = _level.run().num;
    while (!_tip && !_skipTips) {
        const TipData* tip = TipFactory::getTipDataByLevelNumAndTipNum(levelNum, _tipNum);
        if (!tip || tip->moveNum != _level.state().doneMoveCount()) return;
        if (isPossible(*tip)) return showTip(*tip);
        // The board has come out otherwise than the lesson expects: it's passed over, or the player couldn't go on.
        for (BonusIcon* icon : _icons) icon->giveBack();
        setFreeBooster(0);
        ++_tipNum;
    }
}

bool TipManager::isPossible(const TipData& tip) const {
    const BoardState& state = _level.state();
    const auto holds = [&](const std::vector<Cell>& cells, auto isRight) {
        return std::all_of(cells.begin(), cells.end(), [&](Cell cell) {
            const Tile* tile = state.tileAt(cell);
            return tile && isRight(*tile);
        });
    };
    switch (tip.kind) {
    case TipData::Kind::swap: return holds(tip.movingPoints(), [](const Tile& tile) { return tile.isMobile(); });
    case TipData::Kind::doubleTap: return holds(tip.movingPoints(), [](const Tile& tile) { return tile.isBonus(); });
    case TipData::Kind::tapOnCell:
        return (state.takenBombNum != -1 || state.isTakenMitten) && holds(tip.ablePoints(), [&](const Tile& tile) {
                   return tile.isColor() && (state.isTakenMitten || tile.lockNum == 0);
               });
    case TipData::Kind::booster: return _icons[size_t(tip.booster - 1)]->isAvailable();
    case TipData::Kind::tapAnywhere: return true;
    }
    return true;
}

void TipManager::showTip(const TipData& tip) {
    _tip = &tip;
    _isWaiting = true;
    BonusIcon* icon = tip.booster ? _icons[size_t(tip.booster - 1)] : nullptr;
    if (icon) setFreeBooster(tip.booster);
    _level.board().setTip({true, tip.movingPoints(), tip.disableHints(), tip.secondsToShow()});

    _shadow = make<TipShadow>(_level, tip, icon);
    if (tip.kind == TipData::Kind::tapAnywhere) createBigButton();
    _blocker = _level.layers().gameMenu->addChild(make<Shade>());
    _text = make<TipText>(_level, tip, icon);
    _delay = _level.gameClock().call(this, tip.secondsToShow(), [this] { onDelayEnded(); });
}

void TipManager::onDelayEnded() {
    _isWaiting = false;
    std::exchange(_blocker, nullptr)->destroy();
    _shadow->show();
    if (_tip->canSkip()) createSkipButton();
    _text->show();
}

// A tap anywhere goes on, also one on the lit cells.
void TipManager::createBigButton() {
    constexpr double ABOVE_BOTTOM = 380, BOOSTERS = 290, TABLET_SCALE = 0.8; // design units
    constexpr double APPEAR = 0.3;
    Container& menu = *_level.layers().gameMenu;
    const auto goOn = Action<>::of<&TipManager::onTouchBigButton>(this);
    _bigButton = menu.addChild(ButtonUtil::createInvisibleButton(goOn));
    const auto button =
        menu.addChild(ButtonUtil::createLargeGreenButton(600, Language::getText("play_on_for"), {}, goOn, 520));
    button->setName("continue");
    _continueBtn = button;
    if (!DeviceInfo::isPhone()) button->setScale(TABLET_SCALE);
    const Main& main = Main::instance();
    const double bottom = main.stageHeight(), half = button->height() / 2;
    const double belowBoard = _level.boardBottom() + half;
    const double aboveBoosters = bottom - View::bannerHeight() - adaptSize(BOOSTERS) - half;
    const double y = std::max(bottom - adaptSize(ABOVE_BOTTOM) - 2 * half, std::min(belowBoard, aboveBoosters));
    button->setPosition(main.stageWidth() / 2, y - half);
    button->setAlpha(0);
    const double whenTold = _tip->secondsToShow() + TipText::SLIDE;
    _level.gameClock().tween(button.get(), APPEAR).delay(whenTold).fadeTo(1).to(Property::y, y);
}

void TipManager::createSkipButton() {
    constexpr double WIDTH = 500, HEIGHT = 100, MARGIN = 40, SLIDE = 100; // design units
    constexpr double ABOVE_BOTTOM = 595;                                  // above the boosters
    constexpr double MAX_TEXT = 280;                                      // short of three goals
    constexpr double ARROW_GAP = 8, ARROW_STEP = 25, ARROW_SCALE = 0.36;
    const double belowMoves = DeviceInfo::isPhone() ? 190 : 176; // and above the first bubble
    const Main& main = Main::instance();
    const auto button = make<Container>();
    button->addChild(
        ButtonUtil::createInvisibleButton({0, 0, WIDTH, HEIGHT}, Action<>::of<&TipManager::onSkipTips>(this)));
    const auto label = button->addChild(make<Container>());
    const auto text = label->addChild(TextUtil::createTextWithShadow(
        Language::getText("skip_tips"), {}, {.size = 58, .maxWidth = MAX_TEXT, .horizontal = "left"},
        {.alpha = 0.5, .offset = {0, 4}}));
    const double textWidth = text->width(), textHeight = text->height();
    for (const int i : {0, 1}) {
        const auto arrow =
            label->addChild(ImageUtil::createNewImage(app().uiAtlas(), "icon_play", 0, 0, ARROW_SCALE, ARROW_SCALE));
        arrow->setPosition(textWidth + adaptSize(ARROW_GAP + i * ARROW_STEP), (textHeight - arrow->height()) / 2);
    }
    label->setTouchable(false);
    label->setPosition(_tip->isSkipBelow() ? adaptSize(WIDTH) - label->width() : 0,
                       (adaptSize(HEIGHT) - textHeight) / 2);
    button->setName("skip");
    const double x = _tip->isSkipBelow() ? main.stageWidth() - adaptSize(WIDTH + MARGIN) : adaptSize(MARGIN);
    const double y = _tip->isSkipBelow() ? main.stageHeight() - adaptSize(ABOVE_BOTTOM)
                                         : adaptSize(belowMoves) + DeviceInfo::safeZoneTop();
    button->setPosition(x, y - adaptSize(SLIDE));
    button->setAlpha(0);
    _level.layers().gameMenu->addChild(button);
    Main::instance().clock().tween(button.get(), 0.3).fadeTo(1).to(Property::y, y);
    _skipButton = button;
}

void TipManager::onTouchBigButton() {
    if (_isWaiting || !_tip) return;
    _level.board().setTip({});
    destroyCurrentTip();
}

void TipManager::onSkipTips() {
    _skipTips = true;
    setFreeBooster(0);
    onTouchBigButton();
}

void TipManager::destroyCurrentTip() {
    if (!_tip) return;
    _tip = nullptr;
    ++_tipNum;
    removeParts();
    checkOnTip(); // the next one may be due without another move
}

void TipManager::removeParts() {
    if (_delay) _delay->destroy();
    _text.reset();
    _shadow.reset();
    for (Ref<DisplayObject>* part : {&_blocker, &_bigButton, &_continueBtn, &_skipButton})
        if (*part) std::exchange(*part, nullptr)->destroy();
}

void TipManager::updatePositions() {
    if (!_tip) return;
    removeParts();
    showTip(*_tip);
}

void TipManager::setFreeBooster(int booster) {
    _freeBooster = booster;
    for (BonusIcon* icon : _icons) icon->updateTextField();
}

void TipManager::onDestroy() {
    _skipTips = true;
    destroyCurrentTip();
}
