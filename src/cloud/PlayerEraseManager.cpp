#include "cloud/PlayerEraseManager.hpp"

#include "app/Application.hpp"
#include "app/Config.hpp"
#include "cloud/ExternalConfig.hpp"
#include "cloud/Parse.hpp"
#include "cloud/ParseDB.hpp"
#include "player/AppData.hpp"
#include "screens/GameBlocker.hpp"
#include "services/Banner.hpp"
#include "services/RIZizuzuRever.hpp"

void PlayerEraseManager::deleteUserAccount() {
    if (std::exchange(_isBusy, true)) return;
    const std::string player = app().data().playerId;
    if (!Parse::hasServer() || player.empty()) return end(true); // all there is lies here
    auto& db = app().get<ParseDB>();
    db.removeAllDataFromParseClass(this, "Device", [this, &db, player](bool isRemoved) {
        if (!isRemoved) return end(false);
        db.removePlayer(this, player, player, [this](bool isPlayerRemoved) { end(isPlayerRemoved); });
    });
}

void PlayerEraseManager::end(bool isRemoved) {
    _isBusy = false;
    if (isRemoved) clearProgress();
    app().get<GameBlocker>().destroyBlock();
    completed.dispatch(isRemoved);
}

void PlayerEraseManager::clearProgress() {
    AppData& data = app().data();
    data.playerId.clear();
    data.deviceId.clear();
    data.wasAnyPurchase = false;
    data.maxDoneLevel = 0;
    data.scores.assign(AppData::LEVEL_COUNT, 0);
    data.stars.assign(AppData::LEVEL_COUNT, 0);
    Config::CONFIG.paid = false;
    Banner::show();
    app().get<RIZizuzuRever>().clearSavedData();
    ExternalConfig::setRemoteConfig();
}
