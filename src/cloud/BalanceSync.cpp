#include "cloud/BalanceSync.hpp"

#include "app/Application.hpp"
#include "cloud/CloudRecords.hpp"
#include "cloud/OnlineTimeManager.hpp"
#include "cloud/ParseDB.hpp"
#include "player/AppData.hpp"
#include "player/BonusesBank.hpp"

#include <limits>
#include <nlohmann/json.hpp>

namespace {
constexpr const char* AT_SOME_TIME = "?"; // the server doesn't say when a row has changed
constexpr int LONGEST_WAY = 10'000;       // of a request, in milliseconds
constexpr int CLOCKS_APART = 1'000;       // of the server's machines, in milliseconds

// The last moment at which the server can have written it. Without its clock that may be any.
Date latestArrival(int way) {
    const Date time = app().get<OnlineTimeManager>().latestServerTime();
    return time ? time + way : std::numeric_limits<Date>::max();
}
} // namespace

BalanceSync::Owed BalanceSync::owed() {
    return {app().data().extraDiamondCount, app().data().spentDiamondCount};
}

void BalanceSync::forget(Owed arrived) {
    AppData& data = app().data();
    data.extraDiamondCount -= arrived.granted;
    data.spentDiamondCount -= arrived.spent;
    data.balanceSentAt.clear();
    data.isNewDiamonds = true;
    data.write();
}

void BalanceSync::merge(const PlayerRecord& player) {
    AppData& data = app().data();
    _updatedAt = player.updatedAt;
    if (!data.balanceSentAt.empty() && data.balanceSentAt != player.updatedAt) {
        // The row has changed. Did it while the balance was on its way, and holds just that, only the answer was lost. Later
        // another install may have come to the same number by itself.
        const auto changedAt = TimeUtils::fromIso(player.updatedAt);
        const bool hasArrived =
            changedAt && *changedAt <= data.balanceSentUntil && player.newDiamonds == data.sentDiamondCount;
        const int since = data.diamondCount - data.sentDiamondCount;
        if (hasArrived) data.extraDiamondCount = std::max(since, 0);
        data.spentDiamondCount = hasArrived ? std::max(-since, 0) : 0;
    }
    data.balanceSentAt.clear();
    if (!player.newDiamonds) data.isNewDiamonds = false;

    const std::int64_t there = std::max(player.newDiamonds.value_or(player.diamonds), 0);
    std::int64_t balance = there + data.extraDiamondCount - data.spentDiamondCount;
    if (!data.isNewDiamonds)
        balance = std::max<std::int64_t>(balance, data.diamondCount); // it knew less of the balance
    balance = std::clamp<std::int64_t>(balance, 0, std::numeric_limits<int>::max());
    if (balance != data.diamondCount) app().bonusesBank().setDiamondCount(int(balance));
    if (player.hasAccount())
        data.ownDiamondCount = 0;
    else if (data.ownDiamondCount < 0) // who was connected once may have a copy of an account's
        data.ownDiamondCount = player.fbReward ? 0 : std::max(data.diamondCount - AppData::START_DIAMOND_COUNT, 0);
    data.write();
}

void BalanceSync::settle(const PlayerRecord& player, std::function<void(bool)> then) {
    merge(player);
    send({}, std::move(then));
}

void BalanceSync::bringAlong() {
    AppData& data = app().data();
    data.extraDiamondCount = std::max({data.ownDiamondCount, data.extraDiamondCount - data.spentDiamondCount, 0});
    data.spentDiamondCount = 0;
    data.balanceSentAt.clear();
}

void BalanceSync::send(nlohmann::json fields, std::function<void(bool)> then) {
    AppData& data = app().data();
    const Owed sent = owed();
    if (fields.is_null() && !sent && data.isNewDiamonds) return then(true);
    fields["newDiamonds"] = data.diamondCount;
    data.balanceSentAt = _updatedAt.empty() ? AT_SOME_TIME : _updatedAt;
    data.sentDiamondCount = data.diamondCount;
    data.balanceSentUntil = latestArrival(LONGEST_WAY); // should the game end
    data.write();
    const auto onAnswer = [sent, then = std::move(then)](const std::string* updatedAt) {
        if (!updatedAt) {
            app().data().balanceSentUntil = latestArrival(CLOCKS_APART);
            app().data().write();
            return then(false);
        }
        forget(sent);
        then(true); // what has changed meanwhile has asked for another run, which reads the row anew
    };
    app().get<ParseDB>().updatePlayer(fields, this, onAnswer);
}
