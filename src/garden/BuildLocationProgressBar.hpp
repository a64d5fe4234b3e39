#pragma once

// The same bar at the foot of the garden, in percent. The rabbit waits at its end, beside the present.

#include "garden/BuildProgressBar.hpp"

class ProgressHeroAnimations;

class BuildLocationProgressBar : public BuildProgressBar {
public:
    BuildLocationProgressBar();
    ~BuildLocationProgressBar() override;

    void updatePosition() override; // at the lower edge of the screen
    void startShowContent();
    void startHideContent(Action<> then);
    EventSender<BuildLocationProgressBar> filledEvent{this}; // up to now

private:
    void onMake() override;
    void onDestroy() override;
    double maxFillWidth() const override { return _width - 190; } // the rest lies behind the rabbit
    double minFillWidth() const override { return 0; }
    std::string startText() const override;
    double textX() const override { return _width / 2 - 32; }
    void createDecor() override;
    void onGrowing(double part) override;
    void onFilled() override;
    void createRightBarPart();

    Owned<ProgressHeroAnimations> _hero;
    Ref<Container> _end; // closes a full bar
};
