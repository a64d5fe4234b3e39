#pragma once

// Reminds a player who has been away for some days. Planned anew whenever the game goes to the background.

#include "base/Object.hpp"

class LocalNotificationManager : public Object {
public:
    void tryToAskNotificationsAuthorisation(); // also for messages, while the player has neither allowed nor refused it

private:
    void onMake() override;
    void refresh();
};
