/*
 * Deletes the player in a chain of requests, each started by the success of the one before: level
 * scores, device rows, the player's row, then the note on the deletion request. Only after that is
 * the data on this device cleared. A failed removal leads straight to end(false), which leaves the
 * player id here, so that a new call can start the chain again.
 */
#include "cloud/PlayerEraseManager.hpp"

#include "app/Application.hpp"
#include "app/Config.hpp"
#include "cloud/CloudManager.hpp"
#include "cloud/ExternalConfig.hpp"
#include "cloud/Parse.hpp"
#include "cloud/ParseDB.hpp"
#include "player/AppData.hpp"
#include "services/Banner.hpp"
#include "services/RIZizuzuRever.hpp"
#include "settings/AccountDeletionLocalData.hpp"

void PlayerEraseManager::deleteUserAccount() {
    // A call while a deletion is under way is dropped; its caller hears the completed event of the
    // one that is running.
    if (std::exchange(_isBusy, true)) return;
    app().get<CloudManager>().stop();
    // A copy, because the callbacks run later and the id in AppData is cleared at the end.
    const std::string player = app().data().playerId;
    if (!Parse::hasServer() || player.empty()) return closeRequest(); // all there is lies here
    auto& db = app().get<ParseDB>();
    const auto removePlayer = [this, &db, player](bool areDevicesRemoved) {
        if (!areDevicesRemoved) return end(false);
        db.removePlayer(this, player, player, [this](bool isRemoved) { isRemoved ? closeRequest() : end(false); });
    };
    // The player's row goes last. The lambda copies removePlayer, since the local one is gone by
    // the time the answer comes.
    db.removeLevelData(this, player, [=, this, &db](bool areScoresRemoved) {
        areScoresRemoved ? db.removeAllDataFromParseClass(this, "Device", removePlayer) : end(false);
    });
}

// The last that the server hears of the player. They are gone there, whether it arrives or not.
void PlayerEraseManager::closeRequest() {
    const auto& request = app().data().accountDeletionLocalData;
    if (!request) return forget();
    app().get<ParseDB>().saveAccountDeletionRequest(this, request->parseObjectId, {.deletedAccount = true},
                                                    [this](auto) { forget(); });
}

void PlayerEraseManager::forget() {
    forgetHere();
    end(true);
}

void PlayerEraseManager::forgetHere() {
    AppData& data = app().data();
    data.clear();
    data.deviceToken.clear();
    data.installDateTime.clear();
    Config::CONFIG.paid = false;
    Banner::show();
    app().get<RIZizuzuRever>().clearSavedData();
    ExternalConfig::setRemoteConfig();
}

void PlayerEraseManager::end(bool isRemoved) {
    // Cleared before the event goes out, so that a listener can start another attempt from inside
    // its handler.
    _isBusy = false;
    completed.dispatch(isRemoved);
}
