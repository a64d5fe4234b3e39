#include "services/LocalNotificationManager.hpp"

#include "app/Absence.hpp"
#include "app/Application.hpp"
#include "app/Main.hpp"
#include "framework/Language.hpp"
#include "platform/services/Services.hpp"
#include "services/PushNotificationsManager.hpp"
#include "settings/AccountDeletionManager.hpp"

namespace {

constexpr int FIRST_ID = 900;
// Days after the game was left, at the same hour, and the number of the text.
constexpr struct {
    int day, text;
} REMINDERS[] = {{1, 1}, {2, 2}, {4, 3}, {7, 4}, {10, 2}, {13, 3}, {16, 4}, {20, 2}, {24, 3}, {28, 4}};

} // namespace

void LocalNotificationManager::onMake() {
    app().get<Absence>().onDeActivatedEvent.addListener<&LocalNotificationManager::refresh>(this);
}

void LocalNotificationManager::refresh() {
    if (!Language::isRead()) return; // it has hardly started
    Notifications& notifications = *Main::instance().services().notifications;
    notifications.cancelAll();
    const auto& deletion = app().get<AccountDeletionManager>();
    if (deletion.isRequested() || deletion.accountDeleted()) return; // who wants to be forgotten isn't called back
    int id = FIRST_ID;
    for (const auto& reminder : REMINDERS)
        notifications.schedule({id++, TimeUtils::addDays(TimeUtils::now(), reminder.day),
                                Language::getText("local_notif_title"),
                                Language::getText("local_notif_" + std::to_string(reminder.text))});
    plannedEvent.dispatch();
}

void LocalNotificationManager::tryToAskNotificationsAuthorisation() {
    Notifications& notifications = *Main::instance().services().notifications;
    if (notifications.isSupported() && notifications.permission() == Permission::undecided)
        notifications.askPermission();
    app().get<PushNotificationsManager>().registerForNotifications();
}
