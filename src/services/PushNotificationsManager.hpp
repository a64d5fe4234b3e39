#pragma once

// Messages that the makers push to the phone. One that the player opens may bring a gift.

#include "base/Object.hpp"

#include <string>

class PushMessages;

class PushNotificationsManager : public Object {
public:
    void registerForNotifications(); // asks a player who hasn't decided yet

private:
    void onMake() override;
    void onPermission();
    void onPushNotificationRegistered(PushMessages*, const std::string& deviceToken);
    void onPushNotificationPushed(PushMessages*, const std::string& message);
    void giveGifts();
};
