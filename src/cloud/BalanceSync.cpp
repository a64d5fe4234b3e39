#include "cloud/BalanceSync.hpp"

#include "app/Application.hpp"
#include "cloud/CloudRecords.hpp"
#include "cloud/ParseDB.hpp"
#include "player/AppData.hpp"
#include "player/BonusesBank.hpp"

#include <limits>
#include <nlohmann/json.hpp>

namespace {
constexpr const char* AT_SOME_TIME = "?"; // the server doesn't say when a row has changed
}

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
    if (!data.balanceSentAt.empty() && data.balanceSentAt != player.updatedAt) data.spentDiamondCount = 0;
    data.balanceSentAt.clear();
    if (!player.newDiamonds) data.isNewDiamonds = false;

    const std::int64_t there = std::max(player.newDiamonds.value_or(player.diamonds), 0);
    std::int64_t balance = there + data.extraDiamondCount - data.spentDiamondCount;
    if (!data.isNewDiamonds)
        balance = std::max<std::int64_t>(balance, data.diamondCount); // it knew less of the balance
    balance = std::clamp<std::int64_t>(balance, 0, std::numeric_limits<int>::max());
    if (balance != data.diamondCount) app().bonusesBank().setDiamondCount(int(balance));
    data.write();
}

void BalanceSync::send(nlohmann::json fields, std::function<void(bool)> then) {
    AppData& data = app().data();
    const Owed sent = owed();
    if (fields.is_null() && !sent && data.isNewDiamonds) return then(true);
    fields["newDiamonds"] = data.diamondCount;
    data.balanceSentAt = _updatedAt.empty() ? AT_SOME_TIME : _updatedAt;
    data.write();
    const auto onAnswer = [this, sent, then = std::move(then)](const std::string* updatedAt) {
        if (!updatedAt) return then(false);
        _updatedAt = *updatedAt;
        forget(sent);
        send({}, then);
    };
    app().get<ParseDB>().updatePlayer(fields, this, onAnswer);
}
