/*
 * Compares the player's row from the server with the data of this install, field by field. What is
 * better there is written into AppData, and what is better here is collected in a JSON object of
 * changed fields, which the caller has to send. Once the server has taken them, onPlayerMerged
 * must be called, as it ends the bookkeeping of gifts. An empty object means that the server has
 * nothing to learn.
 */
#include "cloud/PlayerMerge.hpp"

#include "app/Application.hpp"
#include "app/Config.hpp"
#include "cloud/CloudManager.hpp"
#include "cloud/CloudRecords.hpp"
#include "cloud/Locations.hpp"
#include "player/AppData.hpp"
#include "player/BonusesBank.hpp"
#include "store/GiftBoostersManager.hpp"
#include "store/PurchaseManager.hpp"

#include <nlohmann/json.hpp>

using nlohmann::json;

namespace {

void mergeProgress(const PlayerRecord& player, json& news) {
    AppData& data = app().data();
    const int done = std::min(player.maxDoneLevel, AppData::LEVEL_COUNT);
    // Equal levels need nothing. A higher level from the server is ignored after progress was
    // cleared offline, or the clearing would be undone.
    if (done < data.maxDoneLevel) {
        news["maxDoneLevel"] = data.maxDoneLevel;
    } else if (done > data.maxDoneLevel && !data.isProgressClearedOffline()) {
        data.maxDoneLevel = done;
        app().get<CloudManager>().announce(&CloudManager::maxDoneLevelUpdatedEvent);
    }
}

// Boosters that the makers give, or take when below 0. Until the server has heard that they have arrived it goes on offering
// them: what was taken over is remembered for so long.
void mergeGifts(const PlayerRecord& player, json& news) {
    AppData& data = app().data();
    BonusesBank& bank = app().bonusesBank();
    // After onPlayerMerged the list is empty; the resize fills it with zeros, which stand for
    // nothing taken yet.
    data.takenGifts.resize(Goods::BOOSTERS);
    Rewards gifts;
    const int offered[] = {player.extraB1, player.extraB2, player.extraB3, player.extraB4};
    for (int i = 0; i < Goods::BOOSTERS; ++i) {
        int& taken = data.takenGifts[size_t(i)];
        // An offer that has grown away from zero since last time counts as the same one, and only
        // the difference is due: 3 taken and 5 offered gives 2. If it has shrunk or changed sign
        // it is a new offer and counts in full: 3 taken and 2 offered gives 2.
        const bool isSameOffer = taken > 0 ? offered[i] >= taken : offered[i] <= taken;
        const int count = offered[i] - (isSameOffer ? taken : 0);
        taken = offered[i];
        const int booster = Bomb1Id + i;
        if (count > 0) gifts.push_back({booster, count});
        // Taking away stops at zero: with 3 held and -5 offered, none are left.
        if (count < 0) bank.setCount(booster, std::max(bank.count(booster) + count, 0));
        news["extraB" + std::to_string(booster)] = 0;
    }
    if (gifts.empty()) return;
    bank.grant(gifts, {Economy::GOT, Locations::getLocation()});
    app().get<GiftBoostersManager>().rewardUserWithBonus(gifts);
}

void mergeSessions(const PlayerRecord& player, json& news) {
    AppData& data = app().data();
    const int sessions = std::min(player.sessionsCount, AppData::MOST);
    // 40 sessions there and 2 offline give 42, which is sent. With none offline the 40 is taken
    // over and nothing is sent. A server count of 0 gets an answer in any case.
    if (sessions) data.savedSessionsCount = sessions;
    if (sessions && !data.offlineSessionsCount) return;
    data.savedSessionsCount = sessions + data.offlineSessionsCount;
    news["sessionsCount"] = data.savedSessionsCount;
}

} // namespace

json mergePlayer(const PlayerRecord& player) {
    AppData& data = app().data();
    json news = json::object();
    if (player.isPaid && !data.wasAnyPurchase) app().get<PurchaseManager>().disableAds();
    if (!player.isPaid && data.wasAnyPurchase) news["isPaid"] = true;
    if (!player.createdAt.empty()) data.installDateTime = player.createdAt;
    mergeProgress(player, news);
    if (player.version != Config::CONFIG.version) news["version"] = Config::CONFIG.version;
    if (!player.iOS) news["iOS"] = false;
    if (!player.android) news["android"] = true;
    mergeGifts(player, news);
    if (player.fbReward) data.wasFbLoaded = true;
    if (!player.fbReward && data.wasFbLoaded) news["fbReward"] = true;
    if (data.isFacebookConnected && !(player.fbActive && player.fbId == data.facebookUserId)) {
        news["fbId"] = data.facebookUserId;
        news["fbActive"] = true;
    }
    if (data.appleUserId.empty()) data.appleUserId = player.appleUID;
    data.isConnectedToPlayerWithSocialSave =
        !(player.appleUID.empty() && player.fbId.empty()) && !data.isFacebookConnected;
    mergeSessions(player, news);
    // Saved before the caller can send the news, so that gifts already granted are still known as
    // taken if the sending fails or the game is closed.
    data.write();
    return news;
}

void onPlayerMerged() {
    app().data().takenGifts.clear();
    app().data().write();
}
