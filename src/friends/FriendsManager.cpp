#include "friends/FriendsManager.hpp"

#include "app/Application.hpp"
#include "app/Config.hpp"
#include "app/Main.hpp"
#include "base/Fields.hpp"
#include "cloud/ParseDB.hpp"
#include "friends/FbProfilePicture.hpp"
#include "platform/services/GraphReply.hpp"
#include "platform/services/Services.hpp"
#include "player/AppData.hpp"

namespace {

struct NameRecord {
    std::string id, name;

    static const Fields<NameRecord>& fields() {
        static const auto fields = Fields<NameRecord>().add("id", &NameRecord::id).add("first_name", &NameRecord::name);
        return fields;
    }
};

} // namespace

void FriendsManager::clearFriends() {
    _names.clear();
    _friends.clear();
    _newFriends.clear();
    _loadedScoresDataByLevels.clear();
    friendsBeatenYouIds.clear();
    _looks = make<OneAtATime>([this] { look(); });
    if (std::exchange(_isLoading, false)) friendsAvatarsLoadedEvent.dispatch();
}

void FriendsManager::requestFriendsDataFromFacebook() {
    auto& network = *Main::instance().services().socialLogin;
    network.request(_looks.get(), "/me/friends", {"first_name"}, [this](const GraphReply& reply) {
        std::vector<NameRecord> names;
        if (reply.data.is_object()) Stored::read(reply.data.value("data", nlohmann::json()), names);
        for (const NameRecord& name : names)
            if (!name.id.empty() && name.id != app().data().facebookUserId) _names[name.id] = name.name;
        getAllFriends();
    });
}

void FriendsManager::getAllFriends() {
    if (_names.empty()) return;
    if (!std::exchange(_isLoading, true)) startSyncEvent.dispatch();
    _looks->ask();
}

void FriendsManager::look() {
    std::vector<std::string> ids;
    for (const auto& [id, name] : _names) ids.push_back(id);
    app().get<ParseDB>().findPlayersByFbIds(_looks.get(), ids, [this](const Rows<PlayerRecord>& players) {
        take(players.value_or(std::vector<PlayerRecord>()));
        updateFriendsBehind();
        loadNextPicture();
    });
}

void FriendsManager::take(const std::vector<PlayerRecord>& players) {
    const AppData& data = app().data();
    const auto& behind = data.friendsBehindYouIds;
    for (const PlayerRecord& player : players) {
        const auto name = _names.find(player.fbId);
        if (name == _names.end()) continue;
        const int done = std::clamp(player.maxDoneLevel, 0, AppData::LEVEL_COUNT);
        const auto isSame = [&](const FriendData& other) { return other.id == player.fbId; };
        const auto known = std::find_if(_friends.begin(), _friends.end(), isSame);
        if (known != _friends.end()) {
            const bool wasBehind = std::find(behind.begin(), behind.end(), player.fbId) != behind.end();
            if (wasBehind && done > data.maxDoneLevel) friendsBeatenYouIds.push_back(player.fbId);
            known->maxDoneLevel = done;
        } else if (std::none_of(_newFriends.begin(), _newFriends.end(), isSame)) {
            _newFriends.push_back({player.fbId, player.objectId, name->second, done, nullptr});
        }
    }
}

void FriendsManager::updateFriendsBehind() {
    AppData& data = app().data();
    if (_friends.empty()) return;
    data.friendsBehindYouIds.clear();
    for (const FriendData& friendData : _friends)
        if (friendData.maxDoneLevel <= data.maxDoneLevel) data.friendsBehindYouIds.push_back(friendData.id);
    data.write();
}

// Whose picture doesn't come is new again the next time.
void FriendsManager::loadNextPicture() {
    if (_newFriends.empty()) {
        _isLoading = false;
        friendsAvatarsLoadedEvent.dispatch();
        return _looks->end(true);
    }
    const std::string address = Config::CONFIG.graph + "/" + _newFriends.front().id + "/picture?type=large";
    FbProfilePicture::load(_looks.get(), address, [this](const TextureRef& picture) {
        _newFriends.front().picture = picture;
        if (picture) _friends.push_back(_newFriends.front());
        _newFriends.erase(_newFriends.begin());
        loadNextPicture();
    });
}

const FriendData* FriendsManager::getFriendDataById(const std::string& id) const {
    const auto found = std::find_if(_friends.begin(), _friends.end(), [&](auto& other) { return other.id == id; });
    return found == _friends.end() ? nullptr : &*found;
}

void FriendsManager::processCloud(int levelNum) {
    std::vector<std::string> players;
    for (const FriendData& friendData : _friends) players.push_back(friendData.playerId);
    if (_isLoading || players.empty() || !_loadedScoresDataByLevels.try_emplace(levelNum).second) return;
    const auto take = [this, levelNum](const Rows<FriendScoreRecord>& rows) {
        if (rows && !rows->empty()) return takeScores(levelNum, *rows);
        _loadedScoresDataByLevels.erase(levelNum); // the next one may ask again
    };
    app().get<ParseDB>().getCloudScoresByLevelNumWithinFriends(_looks.get(), levelNum, players, take);
}

void FriendsManager::takeScores(int levelNum, const std::vector<FriendScoreRecord>& rows) {
    auto& scores = _loadedScoresDataByLevels[levelNum];
    for (const FriendScoreRecord& row : rows) {
        int& score = scores[row.playerId.fbId];
        score = std::max(score, row.score);
    }
    scoresLoadedEvent.dispatch(levelNum);
}

std::vector<FriendsManager::Score> FriendsManager::getPreLoadedScoreDataByLevel(int levelNum) const {
    std::vector<Score> scores;
    const auto found = _loadedScoresDataByLevels.find(levelNum);
    if (found == _loadedScoresDataByLevels.end()) return scores;
    for (const auto& [id, score] : found->second)
        if (const FriendData* whose = getFriendDataById(id)) scores.push_back({whose, score});
    std::stable_sort(scores.begin(), scores.end(), [](auto& a, auto& b) { return a.score > b.score; });
    return scores;
}
