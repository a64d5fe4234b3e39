#pragma once

// What the garden says of its lives: full, unlimited for a while, or how to get more.

#include "garden/BuildDialogs.hpp"

class BuildEventLocationScreen;
class TimerElement;

Owned<Dialog> makeBuildLivesDialog(BuildEventLocationScreen& garden); // the one that fits now

class BuildLivesInfoDialog : public BuildBaseDialog {
protected:
    void onMake() override;
    virtual void createInnerContent();
    virtual void createInsideHeart(Container& heart);
    virtual const char* dialogBackName() const { return "cf_dialog_bg_emerald_more_lives_mc1"; }
    virtual double okButtonY() const { return 658; } // design units
    void createHeart(Point light, double y);
};

// Levels take no lives now.
class BuildLivesTimerInfoDialog : public BuildLivesInfoDialog {
public:
    BuildLivesTimerInfoDialog();
    ~BuildLivesTimerInfoDialog() override;

private:
    void onMake() override;
    void onDestroy() override;
    void createInnerContent() override;
    void createInsideHeart(Container& heart) override;
    const char* dialogBackName() const override { return "cf_dialog_bg_emerald_more_lives_mc2"; }
    double okButtonY() const override { return 666; }

    Owned<TimerElement> _timer;
};

// One life a day for an advertisement, and all of them for diamonds.
class BuildLivesShopDialog : public BuildBaseDialog {
public:
    explicit BuildLivesShopDialog(BuildEventLocationScreen& garden);
    ~BuildLivesShopDialog() override;

private:
    void onMake() override;
    void onDestroy() override;
    void createTimer();
    void onWatch();
    void onRefill();
    void refresh(); // closes, and what fits then opens

    Link<BuildEventLocationScreen> _garden;
    Owned<TimerElement> _timer;
};
