#pragma once

// Reminds a player who has been away for some days. Planned anew whenever the game goes to the background.

#include "base/EventSender.hpp"

class LocalNotificationManager : public Object {
public:
    void tryToAskNotificationsAuthorisation(); // also for messages, while the player has neither allowed nor refused it

    EventSender<LocalNotificationManager> plannedEvent{this}; // all earlier ones are gone: events plan theirs

private:
    void onMake() override;
    void refresh();
};
