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
    const json payload = json::parse(message, nullptr, false);
    if (!payload.is_object()) return;
    const json item = payload.value("rewardItem", json()), amount = payload.value("rewardAmount", json());
    if (!item.is_string() || !amount.is_number_integer() || amount < 1 || amount > std::numeric_limits<int>::max())
        return;
    const auto give = [item, amount] { app().get<GiftBoostersManager>().setGiftFromPush(item, amount); };
    auto& privacy = app().get<PrivacyManager>();
    privacy.isPolicyAccepted() ? give() : privacy.acceptedPPEvent.listenOnce(this, give);
}
