/*
 * Plans the garden's local notifications whenever plannedEvent is dispatched: one for lives, one
 * that recalls the garden, and one for each object under construction. All of them pass through
 * schedule(), which drops dates already gone or beyond the event's end, so the code that works out
 * a date needn't check it.
 */
#include "events/BuildEventNotificationManager.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "events/BuildEventLivesData.hpp"
#include "events/BuildEventManager.hpp"
#include "framework/Language.hpp"
#include "platform/services/Services.hpp"
#include "services/LocalNotificationManager.hpp"

using TimeUtils::now;

namespace {
// Object 1 takes 452, object 5 takes 456: ids from FIRST_BUILDING_ID upwards belong to the
// buildings, so a new kind of notice needs a number clear of them.
constexpr int LIVES_ID = 450, REMINDER_ID = 451, FIRST_BUILDING_ID = 452;
constexpr int BEFORE_THE_END = 10 * TimeUtils::MINUTE; // of lives without end
} // namespace

void BuildEventNotificationManager::onMake() {
    app()
        .get<LocalNotificationManager>()
        .plannedEvent.addListener<&BuildEventNotificationManager::refreshNotifications>(this);
}

void BuildEventNotificationManager::refreshNotifications() {
    if (!_manager.IsEventReady() || _manager.isEventClosed()) return;
    const BuildEventData& event = _manager.eventData();
    const BuildEventLivesData& lives = _manager.livesData();
    // With ten minutes or less of endless lives left, the date isn't in the future and schedule()
    // drops it. Full lives plan nothing.
    if (lives.isUnlimitedAvailable())
        schedule(LIVES_ID, now() + lives.getUnlimitedLeftTime() - BEFORE_THE_END,
                 getText("decorating_event_notif_msg4"));
    else if (!lives.areLivesFull())
        schedule(LIVES_ID, now() + lives.getTimeForRestoreAllLives(), getText("florim_notif_msg2"));

    if (_manager.isAvailableByLevel()) {
        const double start = _manager.config().startTime;
        // A started garden is recalled a fixed delay from this planning, so each new planning
        // moves the date on.
        if (event.isEventStarted)
            schedule(REMINDER_ID, now() + BuildEventConfig::NOTIFICATION_REMINDER_DELAY, getText("florim_notif_msg1"));
        else if (start > now())
            schedule(REMINDER_ID, Date(start), getText("florim_notif_msg1"));
    }
    for (const BuildEventUpgradeObjData& object : event.upgradeObjects) {
        if (!object.inBuildingState) continue;
        std::string text = getText("decorating_event_notif_msg3");
        if (const size_t at = text.find("{0}"); at != std::string::npos)
            text.replace(at, 3, getText("florim_object" + std::to_string(object.id)));
        schedule(FIRST_BUILDING_ID + object.id - 1, object.buildEndTime(), text);
    }
}

void BuildEventNotificationManager::schedule(int id, Date date, std::string text) const {
    if (date <= now() || date > _manager.getEndTimeWithMinDuration()) return;
    Main::instance().services().notifications->schedule({id, date, getText("local_notif_title"), std::move(text)});
}
