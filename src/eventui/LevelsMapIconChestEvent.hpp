#pragma once

// The chest event on the map: how long its levels can be played, and a sign while one of them waits.

#include "framework/View.hpp"

class TimerElement;

class LevelsMapIconChestEvent : public View {
public:
    ~LevelsMapIconChestEvent() override;

private:
    void onMake() override;
    void onDestroy() override;
    void update();
    void showBar(bool isTime);
    void onTouched();

    Ref<DisplayObject> _sign;
    Ref<Container> _bar; // with the countdown; between two rounds with the event's name
    Owned<TimerElement> _timer;
};
