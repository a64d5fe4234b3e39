#include "settings/AccountDeletionManager.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "cloud/OnlineTimeManager.hpp"
#include "cloud/Parse.hpp"
#include "cloud/PlayerEraseManager.hpp"
#include "friends/FbManager.hpp"
#include "platform/services/Services.hpp"
#include "player/AppData.hpp"
#include "screens/GameBlocker.hpp"
#include "screens/ScreenManager.hpp"
#include "settings/AccountDeletionLocalData.hpp"
#include "ui/AlertDialog.hpp"

namespace {

constexpr int DAYS_BEFORE_CLEAR_DATA = 15;
constexpr double LONGEST_WAIT = 7; // seconds for the server's time

using Question = AccountDeletionInfoDialog::Content;
constexpr Question INFORMATION{"account_deletion_title",
                               {"account_deletion_desc1", "account_deletion_desc2", "account_deletion_desc3"},
                               "play_on_for",
                               true};
constexpr Question REQUEST{"account_deletion_title",
                           {"account_deletion_desc4", "account_deletion_desc5", "account_deletion_desc6"},
                           "account_deletion_btn_delete",
                           true};
constexpr Question RESTART{
    "account_deletion_information_title",
    {"account_deletion_information_desc1", "account_deletion_information_desc2", "account_deletion_information_desc3"},
    "account_deletion_btn_delete"};

// An answer may arrive between two screens. Then the next menu asks what the player wants.
void show(Owned<Dialog> dialog) {
    if (Screen* screen = app().screens().currentScreen()) screen->addDialog(std::move(dialog));
}

AccountDeletionLocalData& request() {
    auto& data = app().data().accountDeletionLocalData;
    return data ? *data : data.emplace();
}

} // namespace

void AccountDeletionManager::onMake() {
    app().get<OnlineTimeManager>().onTimeReceivedEvent.addListener(this, [this] {
        if (_wait) decide();
    });
}

void AccountDeletionManager::onDestroy() {
    _eraser.reset();
}

void AccountDeletionManager::ask(const AccountDeletionInfoDialog::Content& question, Step onAction, Step onCancel) {
    auto dialog = make<AccountDeletionInfoDialog>(question);
    dialog->actionButtonClicked.addListener(this, [this, onAction] { (this->*onAction)(); });
    if (onCancel) dialog->cancelButtonClicked.addListener(this, [this, onCancel] { (this->*onCancel)(); });
    show(std::move(dialog));
}

void AccountDeletionManager::askForDeletion() {
    ask(INFORMATION, &AccountDeletionManager::askAgain);
}
void AccountDeletionManager::askAgain() {
    ask(REQUEST, &AccountDeletionManager::sendDeletionRequest);
}

void AccountDeletionManager::sendDeletionRequest() {
    tellServer("", {}, [this](bool hasArrived) {
        if (!hasArrived) return show(makeNoInternetDialog());
        request().requestTimestamp = app().get<OnlineTimeManager>().getTimeNow();
        app().data().write();
        endAfter(make<AccountDeletionConfirmDialog>());
    });
}

bool AccountDeletionManager::isRequested() const {
    const auto& data = app().data().accountDeletionLocalData;
    return data && data->requestTimestamp;
}

// The device's clock may be wrong, and what is deleted doesn't come back: the server's counts, if it can be had.
bool AccountDeletionManager::resume() {
    if (!isRequested()) return false;
    if (Parse::hasServer() && !app().get<OnlineTimeManager>().isOnlineTimeReceived()) {
        _block = app().get<GameBlocker>().createBlock(false);
        _wait = addDelayedCall(LONGEST_WAIT, [this] { decide(); });
    } else {
        decide();
    }
    return true;
}

void AccountDeletionManager::decide() {
    if (_wait) _wait->destroy();
    _block.reset();
    const ScreenManager& screens = app().screens();
    const bool isInMenu = !screens.isChangingProcess() && screens.currentScreen()->name() == ScreenNames::MAIN_MENU;
    if (!isInMenu) return; // the player has gone on: the next menu asks again
    const Date now = app().get<OnlineTimeManager>().getTimeNow();
    if (TimeUtils::getDaysBetween(*request().requestTimestamp, now) >= DAYS_BEFORE_CLEAR_DATA)
        deleteAccountCompletely();
    else
        ask(RESTART, &AccountDeletionManager::quit, &AccountDeletionManager::discardDeletionRequest);
}

void AccountDeletionManager::discardDeletionRequest() {
    tellServer(request().parseObjectId, {.canceledDeletion = true}, [this](bool hasArrived) {
        if (!hasArrived) return endAfter(makeNoInternetDialog());
        request().requestTimestamp.reset();
        app().data().write();
        app().get<FbManager>().resume(); // a login that has expired was of no matter until now
    });
}

void AccountDeletionManager::deleteAccountCompletely() {
    const Alert news{
        getText("account_deletion_data_title"), getText("account_deletion_data_desc"), {getText("BTN_OK")}};
    _block = app().get<GameBlocker>().createBlock(false);
    _eraser = make<PlayerEraseManager>();
    _eraser->completed.addListener(this, [this, news](PlayerEraseManager*, bool isErased) {
        _block.reset();
        _accountDeleted = isErased;
        if (!isErased) return endAfter(makeNoInternetDialog()); // it stays due
        auto farewell = make<AlertDialog>(news);
        farewell->answerEvent.addListener<&AccountDeletionManager::quit>(this);
        show(std::move(farewell));
    });
    _eraser->deleteUserAccount();
}

void AccountDeletionManager::tellServer(const std::string& rowId, ParseDB::DeletionState state,
                                        std::function<void(bool)> then) {
    if (!Parse::hasServer()) return then(true); // the request concerns only what lies here
    _block = app().get<GameBlocker>().createBlock(false);
    app().get<ParseDB>().saveAccountDeletionRequest(this, rowId, state, [this, then](const std::string* objectId) {
        _block.reset();
        if (objectId) request().parseObjectId = *objectId;
        then(objectId);
    });
}

void AccountDeletionManager::endAfter(Owned<Dialog> lastWords) {
    lastWords->removeEvent.addListener<&AccountDeletionManager::quit>(this);
    show(std::move(lastWords));
}

void AccountDeletionManager::quit() {
    Main::instance().services().state->quit();
}
