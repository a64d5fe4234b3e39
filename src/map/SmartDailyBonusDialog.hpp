#pragma once

// Seven presents for seven days: those of the past stand open, today's opens, tomorrow's lets the player catch a glimpse.
// What is in today's is theirs already.

#include "player/Goods.hpp"
#include "ui/Dialog.hpp"

class BonusAnimator;

// One day's present, around the middle of its lid's upper edge; a round window shows what is in it.
class OneDayView : public View {
public:
    OneDayView(int day, int today);

    void startShowing();                                             // today's opens
    void peep();                                                     // tomorrow's, again and again
    Point rewardPlace() const { return _window->localToGlobal({}); } // pixels of the screen

private:
    void onMake() override;
    void showContents();
    void cover();

    const int _day, _today; // from 1
    const struct PresentArt& _art;
    Ref<Container> _window, _picture;
    Ref<DisplayObject> _lid, _question, _seal;
};

class SmartDailyBonusDialog : public Dialog {
public:
    explicit SmartDailyBonusDialog(int today); // from 1
    ~SmartDailyBonusDialog() override;

private:
    void onMake() override;
    void onDestroy() override;
    void startDestroy() override;
    void adaptDialogSize(double, double) override;
    void showReward();
    void addOk();

    const int _today;
    const Reward& _reward;
    std::vector<Owned<OneDayView>> _days;
    Owned<BonusAnimator> _animator; // flies the reward to its counter
};
