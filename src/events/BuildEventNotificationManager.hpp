#pragma once

// Calls the player back to the garden: lives are there again, a building is finished. Planned with the general reminders.

#include "base/Object.hpp"
#include "base/TimeUtils.hpp"

#include <string>

class BuildEventManager;

class BuildEventNotificationManager : public Object {
public:
    explicit BuildEventNotificationManager(const BuildEventManager& manager) : _manager(manager) {}

private:
    void onMake() override;
    void refreshNotifications();
    void schedule(int id, Date date, std::string text) const; // unless that is over, or after the event

    const BuildEventManager& _manager;
};
