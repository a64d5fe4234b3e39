#pragma once

// What a won level brings to the garden: the suns fly to their counter, the bar fills, and a chest that is due opens, one at
// each visit. Meanwhile nothing can be touched.

#include "framework/View.hpp"

class BuildBonusAnimator;
class BuildEventChestOpenAnimation;
class BuildEventCurrencyCounter;
class BuildLivesCounter;
class BuildLocationProgressBar;

class BuildEventCurrencyChestAnimator : public View {
public:
    BuildEventCurrencyChestAnimator(BuildEventCurrencyCounter& suns, BuildLivesCounter& lives)
        : _suns(suns), _lives(lives) {}
    ~BuildEventCurrencyChestAnimator() override;

    bool hasSuns() const; // that have been won and not yet shown …
    void showSuns();      // … which begins now
    bool hasChest() const;
    void showChest();
    bool isShowing() const { return bool(_stage); }
    void onResize();

private:
    void onMake() override;
    void onDestroy() override;
    void createBar(bool isMoving);
    void begin(); // over everything else on the screen
    void end();

    void flySuns();
    void fillBar();
    void showRewards();
    void onRewardsLanded();

    BuildEventCurrencyCounter& _suns;
    BuildLivesCounter& _lives;
    Owned<BuildLocationProgressBar> _bar; // none once all chests are open
    Ref<Container> _stage, _ground;       // of the show; what lies below all of it
    Owned<BuildBonusAnimator> _animator;
    Owned<BuildEventChestOpenAnimation> _chest;
    bool _hasOpenedChest = false;
};
