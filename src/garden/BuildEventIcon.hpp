#pragma once

// The way from the map into the garden: its picture hops, and below it stands from which level on it's open, how much time
// is left, or how many chests are.

#include "framework/View.hpp"

class Image;
class TimerElement;

class BuildEventIcon : public View {
public:
    EventSender<BuildEventIcon> stateChangedEvent{this}; // it should be made anew

private:
    void onMake() override;
    void onDestroy() override;
    void hop();
    void createPanel();
    void createBadge();
    void onTouched();

    Ref<Image> _picture;
    Owned<TimerElement> _iconTimer;
};
