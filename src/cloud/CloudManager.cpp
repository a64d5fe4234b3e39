#include "cloud/CloudManager.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "cloud/BalanceSync.hpp"
#include "cloud/ErrorReports.hpp"
#include "cloud/Parse.hpp"
#include "cloud/ParseDB.hpp"
#include "cloud/ParseLog.hpp"
#include "cloud/PlayerMerge.hpp"
#include "cloud/ScoreSync.hpp"
#include "platform/services/Services.hpp"
#include "play/LevelResults.hpp"
#include "player/AppData.hpp"
#include "player/BonusesBank.hpp"

#include <nlohmann/json.hpp>

using nlohmann::json;

namespace {

ParseDB& db() {
    return app().get<ParseDB>();
}

} // namespace

void CloudManager::begin() {
    _balance = make<BalanceSync>();
    _scores = make<ScoreSync>();
    _turns = make<OneAtATime>([this] { run(); });
}

void CloudManager::onMake() {
    begin();
    app().get<LevelResults>().wonEvent.addListener(this, [this] { sync(); });
    app().bonusesBank().diamondsOwedEvent.addListener(this, [this] {
        if (Parse::isOpen() && !_isAnswering) _turns->ask();
    });
}

void CloudManager::onDestroy() {
    _turns.reset();
    _scores.reset();
    _balance.reset();
}

void CloudManager::stop() {
    onDestroy();
    _turns = make<OneAtATime>([] {});
}

void CloudManager::startAnew() {
    onDestroy();
    _isAllWanted = _isAnswering = _isJoining = _isDeviceTold = _isClearingTold = false;
    _leftAccount.clear();
    _goneId = std::exchange(app().data().playerId, ""); // the device's row still leads there
    begin();
}

bool CloudManager::isCloudCreated() const {
    return !app().data().playerId.empty();
}

void CloudManager::announce(Event CloudManager::*event) {
    Main::instance().services().state->whenActive(
        this, [this, event] { Errors::boundary("news of the cloud", [&] { (this->*event).dispatch(); }); });
}

void CloudManager::sync(bool shouldLogUserSession) {
    if (shouldLogUserSession) {
        ++app().data().offlineSessionsCount;
        app().data().write();
    }
    if (!Parse::isOpen()) return;
    _isAllWanted = true;
    _turns->ask();
}

void CloudManager::syncDiamonds(Object* owner, OneAtATime::Then then) {
    if (!Parse::isOpen()) return then(true);
    _turns->ask(owner, std::move(then));
}

void CloudManager::clearProgress() {
    app().data().setDelayedOnlineClearData(true);
    _isClearingTold = false; // an earlier time may still be under way
    sync();
}

void CloudManager::logIAP(double price, int product, int location) {
    ParseLog::logIAP(price, product, location, ++_purchaseCount);
    db().updatePlayer({{"IAPs", {{"__op", "Increment"}, {"amount", 1}}}});
}

void CloudManager::run() {
    _isAll = std::exchange(_isAllWanted, false);
    _isCreated = false;
    isCloudCreated() ? linkAccount() : findPlayer();
}

void CloudManager::fail() {
    if (!_isAll) announce(&CloudManager::onDiamondsSyncFailedEvent);
    _turns->end(false);
}

// After a reinstall the device's row still leads to the player. A failed look-up isn't "none": that would make a second
// player.
void CloudManager::findPlayer() {
    db().isDeviceIFAinDB(_turns.get(), [this](const Rows<DeviceRecord>& devices) {
        if (!devices) return fail();
        if (devices->empty()) return findSocialPlayer();
        const DeviceRecord& device = devices->front();
        app().data().deviceId = app().data().deviceName = device.objectId;
        const std::string& player = device.playerId.objectId;
        player.empty() || player == _goneId ? findSocialPlayer() : adopt(player);
    });
}

void CloudManager::findSocialPlayer() {
    if (!app().data().isFacebookConnected) return createPlayer();
    db().getDeviceCountLinkedToFb(_turns.get(), app().data().facebookUserId, [this](const Rows<DeviceRecord>& devices) {
        if (!devices) return fail();
        const std::string player = devices->empty() ? "" : devices->front().playerId.objectId;
        player.empty() || player == _goneId ? createPlayer() : adopt(player);
    });
}

void CloudManager::createPlayer() {
    db().createNewPlayer(_turns.get(), [this, told = BalanceSync::owed()](const Rows<PlayerRecord>& created) {
        if (!created) return fail();
        _isCreated = true;
        _isDeviceTold = false;
        app().data().playerId = created->front().objectId;
        app().data().installDateTime = created->front().createdAt;
        BalanceSync::forget(told);
        _leftAccount.clear();
        linkAccount();
    });
}

void CloudManager::adopt(const std::string& playerId) {
    AppData& data = app().data();
    data.playerId = playerId;
    data.spentDiamondCount = 0; // of those that a new install begins with
    data.balanceSentAt.clear();
    data.takenGifts.clear();
    _purchaseCount = 0;
    _isDeviceTold = false;
    linkAccount();
}

void CloudManager::fbConnected() {
    if (_leftAccount == app().data().facebookUserId) _leftAccount.clear();
    _isJoining = true;
    sync();
}

void CloudManager::disconnectFb(const std::string& fbId) {
    _isJoining = false;
    _leftAccount = fbId;
    sync();
}

// Each asks for itself, and a failed look-up isn't "none": what couldn't be settled is left to the next run.
void CloudManager::linkAccount() {
    if (!_leftAccount.empty()) return leaveAccount();
    _isJoining ? joinAccount() : readPlayer();
}

void CloudManager::joinAccount() {
    const std::string account = app().data().facebookUserId;
    db().getDeviceCountLinkedToFb(_turns.get(), account, [this, account](const Rows<DeviceRecord>& devices) {
        if (!devices) return onAccountUnknown();
        if (!devices->empty()) {
            const bool needRemove = !app().data().isConnectedToPlayerWithSocialSave;
            return joinPlayer(devices->front().playerId.objectId, account, needRemove);
        }
        db().findPlayersByFbIds(_turns.get(), {account}, [this, account](const Rows<PlayerRecord>& players) {
            if (!players) return onAccountUnknown();
            joinPlayer(players->empty() ? "" : players->front().objectId, account, true);
        });
    });
}

// Without another one the own player becomes that of the account, with the merge that follows.
void CloudManager::joinPlayer(const std::string& playerId, const std::string& account, bool needRemove) {
    if (!_isJoining || account != app().data().facebookUserId) return linkAccount(); // it has changed meanwhile
    _isJoining = false;
    const std::string old = app().data().playerId;
    if (playerId.empty() || playerId == old || playerId == _goneId) return readPlayer();
    app().data().deviceToken.clear(); // messages have to find the new one
    switchPlayerEvent.dispatch();
    if (needRemove) {
        db().removeLevelData(old);
        db().removePlayer(&db(), old, playerId, {});
    }
    adopt(playerId);
}

// Other installs may go on with the player of the account: then this one gets a player of its own, with all it has.
void CloudManager::leaveAccount() {
    db().getDeviceCountLinkedToFb(_turns.get(), _leftAccount, [this](const Rows<DeviceRecord>& devices) {
        if (!devices) return onAccountUnknown();
        if (devices->size() > 1) return createPlayer();
        db().updatePlayer({{"fbActive", false}}, _turns.get(), [this](const std::string* updatedAt) {
            if (!updatedAt) return fail();
            _leftAccount.clear();
            linkAccount();
        });
    });
}

// Progress waits until it's clear whose it is, but spending doesn't.
void CloudManager::onAccountUnknown() {
    _isAll ? fail() : readPlayer();
}

void CloudManager::readPlayer() {
    sendDevice();
    db().findPlayer(_turns.get(), app().data().playerId, [this](const Rows<PlayerRecord>& players) {
        if (!players) return fail();
        if (players->empty()) return onPlayerGone();
        try {
            merge(players->front());
        } catch (...) { // somebody who shows the news has failed: that must not keep the next sync from running
            fail();
            throw;
        }
    });
}

// Somebody has removed the player: the progress here is that of a new one. The device's row would lead back to the old one.
void CloudManager::onPlayerGone() {
    if (_isCreated) return fail(); // just now: the server is out of order
    AppData& data = app().data();
    _goneId = std::exchange(data.playerId, "");
    const std::string device = std::exchange(data.deviceId, "");
    data.deviceName.clear();
    data.write();
    db().removeLevelData(_goneId);
    if (device.empty()) return findPlayer();
    db().removeDevice(_turns.get(), device, [this](bool isRemoved) { isRemoved ? findPlayer() : fail(); });
}

// Once in a run of the game, and for each new player.
void CloudManager::sendDevice() {
    AppData& data = app().data();
    if (std::exchange(_isDeviceTold, true)) return;
    if (data.deviceId.empty()) {
        db().createNewDevice(_turns.get(), [this, &data](const Rows<DeviceRecord>& created) {
            _isDeviceTold = bool(created);
            if (!created) return;
            data.deviceId = created->front().objectId;
            data.isProperDeviceName = true;
            data.write();
            announce(&CloudManager::onUserIDsGathered);
        });
        return;
    }
    db().updateDevice(_turns.get(), [this, &data](bool hasArrived) {
        _isDeviceTold = hasArrived;
        if (hasArrived) return;
        db().isDeviceIFAinDB(_turns.get(), [&data](const Rows<DeviceRecord>& devices) { // the row may be gone
            if (devices) data.deviceId = devices->empty() ? "" : devices->front().objectId;
        });
    });
    if (data.isProperDeviceName) return;
    db().updateDeviceName(_turns.get(), [&data](bool hasArrived) {
        data.isProperDeviceName = hasArrived;
        data.write();
    });
}

void CloudManager::merge(PlayerRecord player) {
    _balance->merge(player);
    _isAnswering = true;
    announce(&CloudManager::onDiamondsSyncedEvent);
    _turns->answer(true);
    _isAnswering = false;
    if (!_isAll) return _balance->send({}, [this](bool hasArrived) { _turns->end(hasArrived); });

    _purchaseCount = std::max(_purchaseCount, player.IAPs);
    announce(&CloudManager::onUserIDsGathered);
    db().registerInstallation();
    json clearing;
    if (app().data().isProgressClearedOffline() && !_isClearingTold) {
        clearing = {
            {"maxDoneLevel", 0}, {"hardModesCount", 0}, {"resetProgress", {{"__op", "Increment"}, {"amount", 1}}}};
        ParseLog::resetProgress(player.maxDoneLevel);
        player.maxDoneLevel = 0;
    }
    const json news = mergePlayer(player);
    _balance->send(clearing, [this, news, isClearing = !clearing.is_null()](bool hasArrived) {
        if (!hasArrived) return _turns->end(false);
        _isClearingTold = _isClearingTold || isClearing;
        sendNews(news);
    });
}

void CloudManager::sendNews(const json& news) {
    db().updatePlayer(news, _turns.get(), [this](const std::string* updatedAt) {
        if (updatedAt) onPlayerMerged();
        Main::instance().errors().sendWaiting();
        db().sendConsents();
        _scores->sync(_turns.get(), [this](bool haveArrived) {
            if (haveArrived && std::exchange(_isClearingTold, false)) app().data().setDelayedOnlineClearData(false);
        });
        _turns->end(updatedAt);
    });
}
