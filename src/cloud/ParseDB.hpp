#pragma once

// The rows that the game keeps on the makers' server. Whoever gives an owner is answered while that lives; a request goes out
// and arrives all the same.

#include "cloud/CloudRecords.hpp"
#include "cloud/ErrorRecord.hpp"

#include "base/Object.hpp"
#include "base/TimeUtils.hpp"

#include <functional>
#include <nlohmann/json_fwd.hpp>

class ParseDB : public Object {
public:
    template <class R> using Found = std::function<void(const Rows<R>& rows)>;
    using Done = std::function<void(bool hasArrived)>;

    // The player
    void findPlayer(Object* owner, const std::string& objectId, Found<PlayerRecord> then);
    // With what is here, but for the balance; with an account unless that is empty. Answers objectId and createdAt.
    void createNewPlayer(Object* owner, const std::string& account, int diamonds, Found<PlayerRecord> then);
    // Also tells how often the game was played. Answers the new updatedAt of the row; none when it has failed.
    void updatePlayer(nlohmann::json fields, Object* owner, std::function<void(const std::string* updatedAt)> then);
    void updatePlayer(nlohmann::json fields);

    void removePlayer(Object* owner, const std::string& objectId, const std::string& newId, Done then);
    void removeAllDataFromParseClass(Object* owner, const std::string& className, Done then); // the player's rows there

    // The device, which leads back to the player after a reinstall
    void isDeviceIFAinDB(Object* owner, Found<DeviceRecord> then);
    void getDeviceCountLinkedToFb(Object* owner, const std::string& fbId, Found<DeviceRecord> then);
    void createNewDevice(Object* owner, Found<DeviceRecord> then);
    void updateDevice(Object* owner, Done then);
    void updateDeviceName(Object* owner, Done then);
    void removeDevice(Object* owner, const std::string& deviceId, Done then);

    // Friends
    void findPlayersByFbIds(Object* owner, const std::vector<std::string>& fbIds, Found<PlayerRecord> then);
    void getCloudScoresByLevelNumWithinFriends(Object* owner, int num, const std::vector<std::string>& playerIds,
                                               Found<FriendScoreRecord> then); // the best ones first

    // Scores
    void getAllCloudScoresByPlayerId(Object* owner, const std::string& playerId, Found<LevelRecord> then);
    void removeLevelData(Object* owner, const std::string& playerId, Done then); // of a player who goes
    static nlohmann::json createBatchRequestForLevelData(const std::string& itemId, LevelRecord level); // "": a new row
    static nlohmann::json createBatchRequestForLevelRemove(const std::string& itemId);
    // In as many batches as it takes, one after the other. After a failure the rest stays behind.
    void runBatchRequests(Object* owner, const nlohmann::json& requests, Done then);

    // The player's answers to personalised advertisements, and those that are still owed
    void sendConsent(bool isAccepted);
    void sendConsents();

    // A request to delete the account; a new one without an id, or when its row is gone. Answers the id.
    struct DeletionState {
        bool askedDeletion = true, canceledDeletion = false, deletedAccount = false;
    };
    void saveAccountDeletionRequest(Object* owner, const std::string& objectId, DeletionState state,
                                    std::function<void(const std::string* objectId)> then);

    void registerInstallation(); // for push messages
    void getTimeStamp(Object* owner, std::function<void(std::optional<Date> serverTime)> then);

    // A row for the makers, with who and which version it comes from.
    void saveSimpleDataToParseClass(nlohmann::json fields, const std::string& className);
    // With where the player is just now.
    void saveErrorData(Object* owner, const ErrorRecord& error, Done then = {});

private:
    bool _isSendingConsents = false;
    Date _lastRegistration = 0; // when it was last tried
};
