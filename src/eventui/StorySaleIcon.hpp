#pragma once

// The story sale on the map, with a picture of the makers' and the time that is left. A touch opens it.

#include "framework/View.hpp"

class TimerElement;

class StorySaleIcon : public View {
public:
    EventSender<StorySaleIcon> storySaleHasExpired{this};

private:
    void onMake() override;
    void onDestroy() override;

    Owned<TimerElement> _timer;
};
