/*
 * Brings level scores and stars into line on both sides, one run at a time through OneAtATime. A
 * run reads the player's rows, raises the local values where the server has better ones, and then
 * sends whatever changes make the server's rows match. Each path has to finish with end on _turns,
 * which reports whether it went well.
 */
#include "cloud/ScoreSync.hpp"

#include "app/Application.hpp"
#include "cloud/CloudManager.hpp"
#include "cloud/ParseDB.hpp"
#include "player/AppData.hpp"

#include <nlohmann/json.hpp>

namespace {

constexpr int FIRST_OF_OTHERS = 10000; // rows from here on belong to other clients
constexpr int MOST_STARS = 3;

bool isOnMap(const LevelRecord& row) {
    return row.num >= 0 && row.num < AppData::LEVEL_COUNT;
}

} // namespace

void ScoreSync::onMake() {
    _turns = make<OneAtATime>([this] { read(); });
}

void ScoreSync::read() {
    const std::string& player = app().data().playerId;
    if (player.empty()) return _turns->end(false);
    app().get<ParseDB>().getAllCloudScoresByPlayerId(this, player, [this, player](const Rows<LevelRecord>& rows) {
        // The player may have changed while the request was out; rows of the former one must not
        // be mixed into the present data.
        const bool isSamePlayer = player == app().data().playerId;
        rows&& isSamePlayer ? merge(*rows) : _turns->end(false);
    });
}

bool ScoreSync::take(const std::vector<LevelRecord>& rows) {
    AppData& data = app().data();
    bool isBetter = false;
    for (const LevelRecord& row : rows) {
        if (!isOnMap(row) || row.num >= data.maxDoneLevel) continue;
        int &score = data.scores[size_t(row.num)], &stars = data.stars[size_t(row.num)];
        isBetter |= row.score > score;
        score = std::max(score, row.score);
        stars = std::max(stars, std::min(row.stars, MOST_STARS));
    }
    data.write();
    return isBetter;
}

void ScoreSync::merge(const std::vector<LevelRecord>& rows) {
    using nlohmann::json;
    const AppData& data = app().data();
    // Has to come before the comparison below, which relies on the local values already being the
    // better ones. After progress was cleared offline nothing is taken over, and the local values
    // overwrite the server's.
    if (!data.isProgressClearedOffline() && take(rows))
        app().get<CloudManager>().announce(&CloudManager::starsUpdatedEvent);

    json changed = json::array(), missing = json::array(), surplus = json::array();
    const auto here = [&](int num) { return LevelRecord{"", num, data.scores[size_t(num)], data.stars[size_t(num)]}; };
    std::vector<bool> isThere(AppData::LEVEL_COUNT);
    for (const LevelRecord& row : rows) {
        if (row.num < 0 || row.num >= FIRST_OF_OTHERS) continue;
        const bool isWanted =
            isOnMap(row) && row.num < data.maxDoneLevel && (here(row.num).score > 0 || row.score == 0);
        // Second rows for a level are removed. With 200 here and rows of 300 and 500, take has
        // raised the local score to 500, so the first row is changed to 500 and the second can go.
        // The order of the test matters too: isThere is only indexed once the row is known to be
        // on the map.
        if (!isWanted || isThere[size_t(row.num)]) {
            surplus.push_back(ParseDB::createBatchRequestForLevelRemove(row.objectId));
            continue;
        }
        isThere[size_t(row.num)] = true;
        const LevelRecord level = here(row.num);
        if (row.score != level.score || row.stars != level.stars)
            changed.push_back(ParseDB::createBatchRequestForLevelData(row.objectId, level));
    }
    for (int num = 0; num < std::min(data.maxDoneLevel, AppData::LEVEL_COUNT); ++num)
        if (!isThere[size_t(num)] && here(num).score > 0)
            missing.push_back(ParseDB::createBatchRequestForLevelData("", here(num)));

    // Removals go last. Batches stop at the first failure, so rows are dropped only after the
    // better values have been sent.
    for (const json& more : {missing, surplus}) changed.insert(changed.end(), more.begin(), more.end());
    app().get<ParseDB>().runBatchRequests(this, changed, [this](bool haveArrived) { _turns->end(haveArrived); });
}
