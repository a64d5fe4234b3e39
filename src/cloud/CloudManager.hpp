#pragma once

// Keeps the player's progress on the makers' server, so that other installs and later ones find it again: the player's row,
// the device that leads to it, and the scores. Everything owed goes out with the next sync that gets through.

#include "base/EventSender.hpp"
#include "cloud/CloudRecords.hpp"
#include "cloud/OneAtATime.hpp"

#include <nlohmann/json_fwd.hpp>

class BalanceSync;
class ScoreSync;

class CloudManager : public Object {
public:
    void sync(bool shouldLogUserSession = false); // with true, one more session is counted
    // Compares the balance of diamonds with that of the server. Without a server the one here counts, and it succeeds at once.
    void syncDiamonds(Object* owner, OneAtATime::Then then);
    bool isCloudCreated() const; // the server knows the player
    // The social account leads to a player: each install that is connected with it goes on with that one.
    void fbConnected();
    void disconnectFb(const std::string& fbId);           // which was the player's
    void logIAP(double price, int product, int location); // a purchase, by the makers' numbers
    void clearProgress();                                 // the server follows with the next sync that gets through
    // The player is being forgotten: nothing is asked in this run any more, and no late answer counts.
    void stop();
    void startAnew(); // this install begins as a new player; no late answer brings the old one back

    using Event = EventSender<CloudManager>;
    Event onUserIDsGathered{this};        // of player and device
    Event maxDoneLevelUpdatedEvent{this}; // another install has come further
    Event starsUpdatedEvent{this};        // another install has better scores
    Event switchPlayerEvent{this};        // this install goes on with another player
    Event onDiamondsSyncedEvent{this};    // for whomever
    Event onDiamondsSyncFailedEvent{this};
    void announce(Event CloudManager::*event); // once the player sees the game

private:
    void onMake() override;
    void onDestroy() override;

    void begin();
    void run();
    void fail();
    void findPlayer();
    void findSocialPlayer();
    void linkAccount();
    void joinAccount();
    void leaveAccount();
    void onAccountUnknown();
    // Someone who still plays, if possible. "": there is nobody; none: that isn't known.
    void findPlayerOf(const std::string& account, std::function<void(std::optional<std::string> playerId)> then);
    void createPlayer(const std::string& account); // "": without one
    void switchPlayer(const std::string& playerId, bool isOldOneKept);
    void adopt(const std::string& playerId);
    void readPlayer();
    void read(std::function<void(const PlayerRecord& own)> then);
    void onPlayerGone();
    void merge(PlayerRecord player);
    void sendNews(const nlohmann::json& news);
    void sendDevice();

    // Spending waits for the player's row, but never for the scores.
    Owned<OneAtATime> _turns; // owns all that is asked
    Owned<BalanceSync> _balance;
    Owned<ScoreSync> _scores;
    bool _isAllWanted = false;    // by the next run, not only the balance
    bool _isAll = false;          // this one
    int _purchaseCount = 0;       // of the player
    bool _isAnswering = false;    // what is bought meanwhile is told by this run
    bool _isCreated = false;      // the player, by this run
    std::string _goneId;          // of a player who has vanished
    bool _isJoining = false;      // the player of the social account is still to be found
    bool _isDeviceTold = false;   // in this run of the game
    bool _isClearingTold = false; // progress was cleared here, and the player's row knows it
};
