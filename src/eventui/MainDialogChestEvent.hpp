#pragma once

// The chest event is played from here: three levels that bring keys, three chests that cost them.

#include "eventui/BaseChestEventDialog.hpp"

class BonusAnimator;
class ChestIcon;
class EventLevelIcon;
class TimerBlockWithBack;
class TimerElement;

class MainDialogChestEvent : public BaseChestEventDialog {
public:
    ~MainDialogChestEvent() override;
    void startDestroy() override;

private:
    void onMake() override;
    void onDestroy() override;
    double getPhoneScale() const override { return 1; } // its counters stand beside it
    void onDialogShowEnd() override;
    void onClose() override;

    void update();
    void createTimer();
    void showDescription();
    void showTimeUntilNext();
    void showLevel(int slot);
    void showChests();
    void showChest(int chest);
    void onLevel(int slot);
    void onChest(int chest);
    void onPrizesLanded();

    Owned<TimerBlockWithBack> _mainEventTimer;
    Owned<TimerElement> _untilNext;
    Ref<DisplayObject> _description;
    Ref<Container> _levelsLayer, _chestsLayer;
    std::vector<Owned<EventLevelIcon>> _levels;
    std::vector<Owned<ChestIcon>> _chests;
    Owned<BonusAnimator> _prizes;
};
