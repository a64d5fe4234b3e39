#include "services/PushNotificationsManager.hpp"

#include "app/Application.hpp"
#include "app/Config.hpp"
#include "app/Main.hpp"
#include "cloud/ParseDB.hpp"
#include "platform/services/Services.hpp"
#include "services/PrivacyManager.hpp"
#include "services/RIZizuzuRever.hpp"
#include "store/GiftBoostersManager.hpp"

#include <limits>
#include <nlohmann/json.hpp>

using nlohmann::json;

namespace {
PushMessages& messages() {
    return *Main::instance().services().pushMessages;
}
} // namespace

void PushNotificationsManager::onMake() {
    using Manager = PushNotificationsManager;
    messages().permissionEvent.addListener<&Manager::onPermission>(this);
    messages().tokenEvent.addListener<&Manager::onPushNotificationRegistered>(this);
    messages().selectedEvent.addListener<&Manager::onPushNotificationPushed>(this);
    app().get<PrivacyManager>().acceptedPPEvent.addListener<&Manager::giveGifts>(this);
}

void PushNotificationsManager::registerForNotifications() {
    if (!messages().isSupported()) return;
    if (messages().permission() == Permission::undecided)
        messages().askPermission();
    else
        onPermission();
}

void PushNotificationsManager::onPermission() {
    if (messages().permission() == Permission::granted) messages().registerDevice(Config::CONFIG.batchsenderid);
}

void PushNotificationsManager::onPushNotificationRegistered(PushMessages*, const std::string& deviceToken) {
    auto& phone = app().get<RIZizuzuRever>();
    phone.saved().deviceToken = deviceToken;
    phone.saveData();
    app().get<ParseDB>().registerInstallation();
}

void PushNotificationsManager::onPushNotificationPushed(PushMessages*, const std::string& message) {
    auto& phone = app().get<RIZizuzuRever>();
    phone.saved().pushedGifts.push_back(message);
    phone.saveData();
    if (app().get<PrivacyManager>().isPolicyAccepted()) giveGifts();
}

void PushNotificationsManager::giveGifts() {
    auto& phone = app().get<RIZizuzuRever>();
    for (const std::string& message : std::exchange(phone.saved().pushedGifts, {})) {
        const json payload = json::parse(message, nullptr, false);
        if (!payload.is_object()) continue;
        const json item = payload.value("rewardItem", json()), amount = payload.value("rewardAmount", json());
        if (!item.is_string() || !amount.is_number_integer() || amount < 1 || amount > std::numeric_limits<int>::max())
            continue;
        app().get<GiftBoostersManager>().setGiftFromPush(item, amount);
    }
    phone.saveData();
}
