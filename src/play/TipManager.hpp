#pragma once

// Gives the lessons of a level, one tip after the other: each shows when it is due, leaves the player one thing to do, and
// goes when that is done. They can all be skipped.

#include "framework/Controller.hpp"

#include <vector>

class BonusIcon;
class DisplayObject;
class GameLocation;
class TipShadow;
class TipText;
struct TipData;

class TipManager : public Controller {
public:
    TipManager(GameLocation& level, std::vector<BonusIcon*> icons) : _level(level), _icons(std::move(icons)) {}

    bool canUseBoosters() const; // at the present move
    void updatePositions();      // the board or the boosters have moved: the shown tip begins anew

    // The booster that a lesson gives away; 0 for none. It's counted by its icon and taken before those of the player.
    int freeBooster() const { return _freeBooster; }
    void takeFreeBooster() { _freeBooster = 0; }

private:
    void onMake() override;
    void onDestroy() override;

    void checkOnTip();
    bool isPossible(const TipData& tip) const; // on the board as it is
    void showTip(const TipData& tip);
    void onDelayEnded();
    void onTouchBigButton();
    void onSkipTips();
    void destroyCurrentTip();
    void removeParts();
    void createBigButton();
    void createSkipButton();
    void setFreeBooster(int booster);

    GameLocation& _level;
    std::vector<BonusIcon*> _icons; // of the boosters 1 to 4
    int _tipNum = 1;
    bool _skipTips = false;
    int _freeBooster = 0;

    // The shown tip
    const TipData* _tip = nullptr;
    bool _isWaiting = false; // for its delay
    Link<DelayedCall> _delay;
    Owned<TipShadow> _shadow;
    Owned<TipText> _text;
    Ref<DisplayObject> _blocker, _bigButton, _continueBtn, _skipButton;
};
