#pragma once

// What an object shows while it is being built: a hammer at work, the time that it still takes, and a button that ends it
// for diamonds. It lives exactly as long as that building.

#include "framework/View.hpp"
#include "platform/time/Clock.hpp"

class TexturedButton;
class TimerElement;

class BuildEventUpgradeTimer : public View {
public:
    BuildEventUpgradeTimer(int objectId, Action<> speedUp) : _objectId(objectId), _speedUp(std::move(speedUp)) {}

private:
    void onMake() override;
    void update(); // each half-hour the price falls

    const int _objectId;
    const Action<> _speedUp;
    Owned<TimerElement> _timer;
    Ref<TexturedButton> _button;
};
