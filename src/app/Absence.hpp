#pragma once

// What happens when the player leaves the game for something else, and when they return.

#include "base/EventSender.hpp"
#include "base/TimeUtils.hpp"
#include "framework/Controller.hpp"

class Absence : public Controller {
public:
    EventSender<Absence> onDeActivatedEvent{this}; // gone to the background
    EventSender<Absence> onActivatedEvent{this};   // back in the foreground

private:
    void onMake() override;
    void onBackground();
    void onForeground();

    Date _deactivateTimeStamp = 0; // 0: the player has never been away
};
