#pragma once

// Friends of the social network who play, too: how far they have come, their faces, and their scores. All of it lives
// as long as the player is connected.

#include "base/EventSender.hpp"
#include "cloud/CloudRecords.hpp"
#include "cloud/OneAtATime.hpp"
#include "platform/display/Texture.hpp"

#include <map>

struct FriendData {
    std::string id;       // in the social network
    std::string playerId; // on the makers' server
    std::string name;
    int maxDoneLevel = 0;
    TextureRef picture;
};

class FriendsManager : public Object {
public:
    void requestFriendsDataFromFacebook();
    void getAllFriends(); // asks how far they have come by now
    bool isLoading() const { return _isLoading; }
    void clearFriends();
    void addFriend(FriendData known) { _friends.push_back(std::move(known)); } // besides those of the network

    const std::vector<FriendData>& fbFriendsData() const { return _friends; }
    const FriendData* getFriendDataById(const std::string& id) const; // null for nobody

    // Who has passed the player since the last look. Whoever shows them empties it.
    std::vector<std::string> friendsBeatenYouIds;

    // The best score of each friend in a level, counted from 0, the highest first.
    struct Score {
        const FriendData* whose;
        int score;
    };
    std::vector<Score> getPreLoadedScoreDataByLevel(int levelNum) const;
    void processCloud(int levelNum); // fetches them, unless some are there

    EventSender<FriendsManager> startSyncEvent{this};
    EventSender<FriendsManager> friendsAvatarsLoadedEvent{this}; // the look has ended
    EventSender<FriendsManager, int> scoresLoadedEvent{this};    // of this level

private:
    void onMake() override { clearFriends(); }
    void onDestroy() override { _looks.reset(); }
    void look();
    void take(const std::vector<PlayerRecord>& players);
    void updateFriendsBehind();
    void loadNextPicture();
    void takeScores(int levelNum, const std::vector<FriendScoreRecord>& rows);

    std::map<std::string, std::string> _names;                           // of all friends, by id
    std::vector<FriendData> _friends;                                    // those who play
    std::vector<FriendData> _newFriends;                                 // they still wait for their picture
    std::map<int, std::map<std::string, int>> _loadedScoresDataByLevels; // by friend; empty: asked for
    Owned<OneAtATime> _looks;                                            // owns all that is asked
    bool _isLoading = false;
};
