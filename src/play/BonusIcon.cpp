#include "play/BonusIcon.hpp"

#include "app/Application.hpp"
#include "framework/ImageUtil.hpp"
#include "play/GameLocation.hpp"
#include "play/TipManager.hpp"
#include "sound/SoundManager.hpp"

namespace {
constexpr double WAITING_ALPHA = 0.5;
} // namespace

void BonusIcon::onMake() {
    BoosterSlot::onMake();
    content()->setName("booster" + std::to_string(booster()));
    _mark = addChild(ImageUtil::createSquare(app().commonAtlas(), "icon_off", 140, 0, 70, 70));
    _mark->setVisible(false);
    _level.handChangedEvent.addListener<&BonusIcon::onHandChanged>(this);
}

void BonusIcon::setTips(TipManager* tips) {
    _tips = tips;
}

int BonusIcon::shownCount() const {
    const bool isOffered = _tips && _tips->freeBooster() == booster();
    return BoosterSlot::shownCount() + isOffered - (_isInHand && !_isFree);
}

void BonusIcon::updateTextField() {
    BoosterSlot::updateTextField();
    if (!isAvailable() || !_isInHand) return;
    _counter->setVisible(false);
    _button->setPlusShown(false);
}

void BonusIcon::makeAnimation() {
    _button->startBackAnimation();
}

void BonusIcon::removeAnimation() {
    if (isAvailable() && !_isInHand) _button->removeBackAnimation();
}

void BonusIcon::onTouched() {
    const BoardState& state = _level.state();
    if (!isAvailable()) {
        app().snd().playSound("BadMoveS");
        _button->rattle();
        return;
    }
    if (_level.isPaused() || _level.board().phase() != Phase::play || state.isHammerProcess) return;
    if (_tips && !_tips->canUseBoosters()) return;
    app().snd().playSound("ClickS");
    removeAnimation();
    if (_isInHand)
        giveBack();
    else if (state.takenBombNum == -1 && !state.isTakenMitten)
        take();
}

void BonusIcon::take() {
    if (shownCount() <= 0) {
        _level.boostersEvent.dispatch(Goods::of(booster()).product);
        return;
    }
    _isFree = _tips && _tips->freeBooster() == booster();
    if (_isFree) _tips->takeFreeBooster();
    _level.board().takeBooster(booster());
}

void BonusIcon::giveBack() {
    if (!_isInHand) return;
    _isGivingBack = true;
    _level.board().giveBackBooster();
    _isGivingBack = false;
}

void BonusIcon::onHandChanged() {
    const BoardState& state = _level.state();
    const bool isMitten = booster() == MittenId;
    const bool isEmpty = state.takenBombNum == -1 && !state.isTakenMitten;
    const bool wasInHand =
        std::exchange(_isInHand, isMitten ? state.isTakenMitten : state.takenBombNum == TILE_BOMB1 + booster() - 1);
    if (wasInHand && !_isInHand && !_isGivingBack && !_isFree) app().bonusesBank().use(booster());
    if (_isInHand)
        makeAnimation(); // it waits for a cell
    else
        removeAnimation();
    _mark->setVisible(_isInHand);
    content()->setAlpha(_isInHand || isEmpty ? 1 : WAITING_ALPHA);
    updateTextField();
}
