#pragma once

// What the makers' server answers with, read and checked.

#include <optional>
#include <string>
#include <vector>

template <class R> class Fields;

// None: the request has failed, and says nothing of what there is. Empty: there is no such row.
template <class R> using Rows = std::optional<std::vector<R>>;

struct CloudPointer {
    std::string objectId; // empty: to nobody

    static const Fields<CloudPointer>& fields();
};

struct PlayerRecord {
    std::string objectId, createdAt;
    std::string updatedAt; // as long as it stays the same, nothing has been written
    int maxDoneLevel = 0;
    std::optional<int> newDiamonds;
    int diamonds = 0; // the balance, while there are no newDiamonds
    std::string fbId, appleUID;
    bool fbActive = false;
    bool isPaid = false, fbReward = false;
    int version = 0;
    bool iOS = false, android = false;
    int extraB1 = 0, extraB2 = 0, extraB3 = 0, extraB4 = 0; // gifts of the makers: boosters by their ids
    int sessionsCount = 0;
    int IAPs = 0;

    bool hasAccount() const { return !fbId.empty() || !appleUID.empty(); } // connected or not
    static const Fields<PlayerRecord>& fields();
};

struct DeviceRecord {
    std::string objectId;
    CloudPointer playerId;

    static const Fields<DeviceRecord>& fields();
};

// Score and stars of one level.
struct LevelRecord {
    std::string objectId;
    int num = -1; // of its slot: the level's number less one
    int score = 0, stars = 0;

    static const Fields<LevelRecord>& fields();
};

// The same of somebody else.
struct FriendScoreRecord {
    std::string objectId;
    int score = 0;
    PlayerRecord playerId; // without an id when that player has been removed

    static const Fields<FriendScoreRecord>& fields();
};
