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
    _isJoining = app().data().isFacebookConnected; // another phone may have gone on with the account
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
    _purchaseCount = 0;
    app().data().leftAccount.clear();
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
        if (player.empty() || player == _goneId) return findSocialPlayer();
        adopt(player);
        app().data().ownDiamondCount = -1; // the player's row tells
        linkAccount();
    });
}

void CloudManager::findSocialPlayer() {
    const std::string account = app().data().isFacebookConnected ? app().data().facebookUserId : "";
    if (account.empty()) return createPlayer("");
    findPlayerOf(account, [this, account](const std::optional<std::string>& player) {
        if (!player) return fail();
        if (player->empty()) return createPlayer(account);
        adopt(*player);
        linkAccount();
    });
}

void CloudManager::findPlayerOf(const std::string& account, std::function<void(std::optional<std::string>)> then) {
    db().getDeviceCountLinkedToFb(_turns.get(), account, [=, this](const Rows<DeviceRecord>& devices) {
        if (!devices) return then({});
        for (const DeviceRecord& device : *devices)
            if (const std::string& id = device.playerId.objectId; !id.empty() && id != _goneId) return then(id);
        db().findPlayersByFbIds(_turns.get(), {account}, [=, this](const Rows<PlayerRecord>& players) {
            if (!players) return then({});
            for (const PlayerRecord& player : *players)
                if (player.objectId != _goneId) return then(player.objectId);
            then("");
        });
    });
}

// With all there is here.
void CloudManager::createPlayer(const std::string& account) {
    const auto onCreated = [=, this, told = BalanceSync::owed()](const Rows<PlayerRecord>& created) {
        if (!created) return fail();
        AppData& data = app().data();
        _isCreated = true;
        _isDeviceTold = false;
        data.playerId = created->front().objectId;
        data.installDateTime = created->front().createdAt;
        if (account.empty()) data.leftAccount.clear();
        BalanceSync::forget(told);
        linkAccount();
    };
    db().createNewPlayer(_turns.get(), account, app().data().diamondCount, onCreated);
}

// Goes on with another player, who has a balance of their own.
void CloudManager::adopt(const std::string& playerId) {
    AppData& data = app().data();
    data.playerId = playerId;
    BalanceSync::bringAlong();
    data.takenGifts.clear();
    data.write();
    _purchaseCount = 0;
    _isDeviceTold = false;
}

void CloudManager::fbConnected() {
    AppData& data = app().data();
    if (data.leftAccount == data.facebookUserId) data.leftAccount.clear();
    _isJoining = true;
    sync();
}

void CloudManager::disconnectFb(const std::string& fbId) {
    std::string& left = app().data().leftAccount;
    if (left.empty()) left = fbId; // else the player is still that of an earlier one
    app().data().write();
    _isJoining = false;
    sync();
}

// Each asks for itself, and a failed look-up isn't "none": what couldn't be settled is left to the next run.
void CloudManager::linkAccount() {
    if (!app().data().leftAccount.empty()) return leaveAccount();
    _isJoining ? joinAccount() : readPlayer();
}

// The own player becomes that of the account when nobody else is. But a player never goes from one account to another.
void CloudManager::joinAccount() {
    const std::string account = app().data().facebookUserId;
    const auto hasChanged = [this, account] { return !_isJoining || account != app().data().facebookUserId; };
    findPlayerOf(account, [=, this](const std::optional<std::string>& player) {
        if (!player) return onAccountUnknown();
        read([=, this](const PlayerRecord& own) {
            if (hasChanged()) return linkAccount();
            // Older versions have left two players with one account: then each install stays with its own.
            if (own.fbId == account || own.objectId == *player || (own.fbId.empty() && player->empty())) {
                _isJoining = false;
                sendDevice();
                return merge(own);
            }
            _balance->settle(own, [=, this](bool isSettled) {
                if (!isSettled) return onAccountUnknown();
                if (hasChanged()) return linkAccount();
                const bool isSomebodys = own.hasAccount() || app().data().isConnectedToPlayerWithSocialSave;
                if (!player->empty()) return switchPlayer(*player, isSomebodys);
                const auto onCreated = [=, this](const Rows<PlayerRecord>& created) {
                    if (!created) return onAccountUnknown();
                    hasChanged() ? linkAccount() : switchPlayer(created->front().objectId, isSomebodys);
                };
                db().createNewPlayer(_turns.get(), account, AppData::START_DIAMOND_COUNT, onCreated);
            });
        });
    });
}

void CloudManager::switchPlayer(const std::string& playerId, bool isOldOneKept) {
    _isJoining = false;
    const std::string old = app().data().playerId;
    app().data().deviceToken.clear(); // messages have to find the new one
    adopt(playerId);
    Errors::boundary("news of the cloud", [this] { switchPlayerEvent.dispatch(); });
    if (!isOldOneKept) {
        db().removeLevelData(&db(), old, [](bool) {});
        db().removePlayer(&db(), old, playerId, {});
    }
    linkAccount();
}

// Other installs may go on with the player of the account: then this one gets a player of its own, with all it has.
void CloudManager::leaveAccount() {
    const std::string account = app().data().leftAccount;
    const auto onLeft = [this, account] {
        if (app().data().leftAccount == account) app().data().leftAccount.clear();
        app().data().write();
        linkAccount();
    };
    db().getDeviceCountLinkedToFb(_turns.get(), account, [=, this](const Rows<DeviceRecord>& devices) {
        if (!devices) return onAccountUnknown();
        read([=, this](const PlayerRecord& own) {
            if (own.fbId != account) return onLeft(); // the login was never settled
            _balance->settle(own, [=, this](bool isSettled) {
                if (!isSettled) return onAccountUnknown();
                if (app().data().leftAccount != account) return linkAccount(); // connected again
                const auto isHere = [&](auto& device) { return device.playerId.objectId == own.objectId; };
                if (std::ranges::count_if(*devices, isHere) > 1) return createPlayer("");
                db().updatePlayer({{"fbActive", false}}, _turns.get(), [=, this](const std::string* updatedAt) {
                    updatedAt ? onLeft() : onAccountUnknown();
                });
            });
        });
    });
}

// Progress waits until it's clear whose it is, but spending doesn't.
void CloudManager::onAccountUnknown() {
    _isAll ? fail() : readPlayer();
}

void CloudManager::readPlayer() {
    sendDevice();
    read([this](const PlayerRecord& player) { merge(player); });
}

void CloudManager::read(std::function<void(const PlayerRecord& own)> then) {
    db().findPlayer(_turns.get(), app().data().playerId, [this, then](const Rows<PlayerRecord>& players) {
        if (!players) return fail();
        if (players->empty()) return onPlayerGone();
        try {
            then(players->front());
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
    db().removeLevelData(&db(), _goneId, [](bool) {});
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
    if (!_isAll || _isJoining) // a login that has come meanwhile asks for another run
        return _balance->send({}, [this](bool hasArrived) { _turns->end(hasArrived); });

    _purchaseCount = std::max(_purchaseCount, std::min(player.IAPs, AppData::MOST));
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
