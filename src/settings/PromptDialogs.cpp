#include "settings/PromptDialogs.hpp"

#include "app/Application.hpp"
#include "app/Config.hpp"
#include "app/Main.hpp"
#include "cloud/ExternalConfig.hpp"
#include "framework/ImageUtil.hpp"
#include "platform/services/Services.hpp"
#include "player/AppData.hpp"
#include "services/PushNotificationsManager.hpp"
#include "services/RIZizuzuRever.hpp"
#include "sound/SoundManager.hpp"

namespace {
constexpr int FIRST_LEVEL = 7;                   // that asks for notifications once it is finished
constexpr Date PAUSE = 5 * Date(TimeUtils::DAY); // until they are asked for again
} // namespace

void PromptDialog::build(const Content& content, bool canBeClosed) {
    Dialog::onMake();
    setSize(1008, 1180);
    createBlackBack();
    createDialog(canBeClosed);
    createTitle(getText(content.title));
    clock().add(addPart(ImageUtil::createLoopPlayMovie(content.movie, app().uiLib()), {504, 400}).get());
    addText(getText(content.text), {504, 720}, {.size = 60, .maxWidth = 780, .vertical = "center"});
    addButton(content.button, {504, 940}, {.color = ButtonImagesData::BLUE, .maxTextWidth = 540, .minTextWidth = 300},
              Action<>(this, [this] { onAccept(); }));
    if (canBeClosed) createCloseButton();
    present({});
}

bool PushNotificationsDialog::shouldBeShown() {
    const Notifications& notifications = *Main::instance().services().notifications;
    const bool isAllowed = notifications.permission() == Permission::granted;
    const AppData& data = app().data();
    return notifications.isSupported() && !isAllowed && data.maxDoneLevel >= FIRST_LEVEL &&
           TimeUtils::hasPassed(PAUSE, data.nextPushNotShown() - PAUSE);
}

void PushNotificationsDialog::onMake() {
    build({"notifications_title", "NotificationIconMc", "notifications_desc", "receve_notifications"});
    app().data().setNextPushNotShown(TimeUtils::now() + PAUSE);
}

void PushNotificationsDialog::onAccept() {
    onClose();
    Main::instance().services().notifications->askPermission();
    app().get<PushNotificationsManager>().registerForNotifications();
}

std::optional<UpdatesDialog::Update> UpdatesDialog::shouldBeShown() {
    const auto& config = ExternalConfig::general;
    if (!config || config->version <= Config::CONFIG.version) return {};
    const AppData& data = app().data();
    const bool mustBe = config->forceupdate && !data.wasLastUpdatedForced();
    if (!mustBe && config->version <= data.lastUpdateVersionSkipped()) return {};
    return Update{config->version, config->forceupdate};
}

void UpdatesDialog::onMake() {
    const bool canBeHad = !Config::CONFIG.googleid.empty();
    build({"updates_title", "updatesIconMc", "updates_title_desc", "update"}, !_update.isForced || !canBeHad);
}

void UpdatesDialog::onAccept() {
    app().snd().playSound("ClickS");
    if (!app().get<RIZizuzuRever>().openStoreForUpdate() && !_closeBtn) createCloseButton();
}

void UpdatesDialog::onClose() {
    app().data().setLastUpdateVersionSkipped(_update.version);
    app().data().setWasLastUpdatedForced(_update.isForced);
    PromptDialog::onClose();
}
