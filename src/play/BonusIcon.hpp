#pragma once

// A booster's slot in a running level. A touch takes the booster, another one gives it back; while one is in the hand the
// others wait. What is in the hand leaves the player's stock only when it's used, so that it's never lost.

#include "ui/BoosterSlot.hpp"

class GameLocation;
class TipManager;

class BonusIcon : public BoosterSlot {
public:
    BonusIcon(GameLocation& level, int booster, bool isAvailable) : BoosterSlot(booster, isAvailable), _level(level) {}

    void setTips(TipManager* tips);
    int shownCount() const override; // without the one in the hand, with one that a lesson gives away
    void updateTextField() override;
    void giveBack();

    void makeAnimation(); // draws the eye to it
    void removeAnimation();

private:
    void onMake() override;
    void onTouched() override;
    void take();
    void onHandChanged();

    GameLocation& _level;
    Link<TipManager> _tips;
    bool _isInHand = false;
    bool _isFree = false; // the one in the hand came from a lesson
    bool _isGivingBack = false;
    Ref<DisplayObject> _mark; // on the slot, while its booster is in the hand
};
