#pragma once

// What happens when the player leaves the game for something else, and when they return.

#include "base/TimeUtils.hpp"
#include "framework/Controller.hpp"

class Absence : public Controller {
private:
    void onMake() override;
    void onBackground();
    void onForeground();

    Date _deactivateTimeStamp = 0; // 0: the player has never been away
};
