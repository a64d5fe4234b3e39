#pragma once

// The player's saved game: progress, balances, settings, dates and the records of events and offers. Everybody reads and
// changes the members, and then calls write().

#include "base/EventSender.hpp"
#include "base/TimeUtils.hpp"

#include <nlohmann/json_fwd.hpp>

struct AccountDeletionLocalData;
struct BuildEventSavedData;
struct ChestEventSavableData;
struct ConsentRecord;
struct ErrorRecord;
struct LevelUpSavableData;
struct PushSaleConfig;
struct SpecialOfferSaveData;
class Record;
class Records;
template <class R> class Fields;

// Each has a value for every level: level n has slot n - 1; only loses counts from the level number itself.
struct LevelResultLists {
    std::vector<int> scores, stars, loses;
    static const Fields<LevelResultLists>& fields();
};

class AppData : public Object, public LevelResultLists {
    struct FeatureData; // its types are only declared here: a feature that uses its own includes it
    const std::unique_ptr<FeatureData> _featureData;

public:
    static constexpr int LEVEL_COUNT = 4800;
    static constexpr int START_DIAMOND_COUNT = 30;
    static constexpr int MOST = 1'000'000'000; // of anything that is counted: beyond it lies the end of an int
    static constexpr int HINT_TIMES[] = {2, 3, 5, 8, -1}; // seconds; -1: no hints

    explicit AppData(Records& records);

    bool wasPlayed() const; // there is a saved game
    void initialize();      // a new game, or the saved one
    void write();           // what has changed until the end of the step; the game doesn't wait for the disk
    bool writeNow();        // waits for it: false when it refuses
    void clear();           // erases the player's game; sound, music and the times of some prompts stay
    void clearProgress();   // back to the first level; what the player owns stays

    // Results of a level. Each raises what is better than before; those of events have numbers beyond the map's.
    bool writeWin(int levelNum, int score, int starCount); // whether it was the first one
    int writeLoss(int levelNum);                           // losses so far, this one among them
    int getLoses(int levelNum) const;
    void clearLoses(int levelNum);
    int getStarCount(int levelNum) const;
    int getTotalStarCount() const;

    // Progress, with the lists of LevelResultLists
    int maxDoneLevel;

    // Economy, changed through the bank
    int diamondCount;
    int extraDiamondCount, spentDiamondCount; // granted and spent here, as far as the server may not know it
    // Granted and not spent while the player has no account: a login takes it along. -1: an older save doesn't tell.
    int ownDiamondCount;
    // A balance that was sent and may not have arrived: the state of the player's row before (empty: there is none), what
    // was sent, and until when it was on its way, by the server's clock.
    std::string balanceSentAt;
    int sentDiamondCount;
    Date balanceSentUntil;
    int bomb1Count, bomb2Count, bomb3Count, mittenCount;
    bool isNewDiamonds; // the cloud keeps the balance in its newer field
    bool wasAnyPurchase;
    std::vector<std::string> grantedPurchases; // ids of the store, until it has consumed them
    bool boughtMagicPack, boughtBrilliantPack, boughtVIPPack;
    Date lastBoostersPurchasedDate;
    bool usedPlayOn, seenDiamondTip2;
    std::vector<PushSaleConfig>& iapPushData;
    int adsCount; // full-screen ones, for the offer to remove them

    // Daily bonus and rewarded advertisements
    Date lastDailyBonusDate, lastSmartDailyBonusDate; // the first is of an older bonus
    int smartDailyBonusIndex;
    Date adForDiamondsLastResetData, adForMovesLastResetData;
    int adForDiamondsShownCount, adForMovesShownCount;

    // Diamond safe
    int diamondsInSafe() const { return _diamondsInSafe; }
    void setDiamondsInSafe(int count);
    bool seenEmptySafe, seenHalfSafe;
    Date seenFullSafeData;

    // Story and its sale
    bool needShowStory; // before the map, when the player presses play
    bool isPaidForStorySale, boughtPack1StorySale, boughtPack2StorySale, boughtPack3StorySale;
    int storySaleIteration;
    Date storySaleStartDate; // -1: not started
    Date lastSeenStorySaleDate, firstStorySalePurchaseDate;
    bool seenStorySaleDialog;
    bool loggedToFlurryStorySaleShow, loggedToFlurryStorySaleTap;
    bool loggedToFlurryStorySalePack2Tap, loggedToFlurryStorySalePack3Tap;

    // Cloud and sessions
    std::string playerId, deviceId, deviceName, deviceToken, installDateTime;
    bool isProperDeviceName;
    int savedSessionsCount;
    int offlineSessionsCount;    // not yet told to the cloud
    std::vector<int> takenGifts; // boosters taken over from the cloud, as long as it may offer them again
    bool isServerTimeEnabled;
    std::vector<ErrorRecord>& localErrorsVector; // wait for a connection

    // Social login
    bool isFacebookConnected, wasFBConnected, wasFbLoaded, isConnectedToPlayerWithSocialSave;
    std::string facebookUserId, appleUserId;
    std::string leftAccount; // of the network, which the makers' server still has to hear of
    bool appleActive;
    bool canShowFbDialog;
    std::vector<std::string> friendsBehindYouIds, seenFriends;

    // Privacy
    bool PRIVACY_wasCheckedForGDPRRegion, PRIVACY_isUserInsideGDPRRegion;
    std::vector<ConsentRecord>& consentDataRecordedOffline;            // answers that the server doesn't know
    std::optional<AccountDeletionLocalData>& accountDeletionLocalData; // none: never asked for

    // Settings
    int currLangNum() const { return _currLangNum; }
    void setCurrLangNum(int language);
    bool languageUpdated; // it was taken from the device once
    int hintTime;         // one of HINT_TIMES

    // Each is kept without a write().
    bool sndMuted() const { return flag("sndMuted"); }
    void setSndMuted(bool muted) { keep("sndMuted", muted); }
    bool musMuted() const { return flag("musMuted"); }
    void setMusMuted(bool muted) { keep("musMuted", muted); }
    Date lastSaleShown() const { return number("lastSaleShown"); }
    void setLastSaleShown(Date date) { keep("lastSaleShown", date); }
    Date nextPushNotShown() const { return number("lastPushNotShown"); }
    void setNextPushNotShown(Date date) { keep("lastPushNotShown", date); }
    int lastUpdateVersionSkipped() const { return int(number("lastUpdateVersionSkipped")); }
    void setLastUpdateVersionSkipped(int version) { keep("lastUpdateVersionSkipped", Date(version)); }
    bool wasLastUpdatedForced() const { return flag("wasLastUpdatedForced"); }
    void setWasLastUpdatedForced(bool forced) { keep("wasLastUpdatedForced", forced); }
    Date firstLaunchTime() const { return number("firstlaunchtime"); }
    // Progress was cleared here: the next synchronisation clears the cloud's, too, and only then takes this mark away.
    bool isProgressClearedOffline() const { return flag("gameProgressWasClearedOffline"); }
    void setDelayedOnlineClearData(bool value) { keep("gameProgressWasClearedOffline", value); }

    // Level editor
    std::string personName;
    int editorLevelNum, isPrivateLevels;

    // Events and offers
    SpecialOfferSaveData& specialOffers;
    ChestEventSavableData& chestEventData;
    BuildEventSavedData& buildEvent;
    LevelUpSavableData& levelUp;

    // Of this run only
    int levelNum = -1;         // the level being played or opened; -1: none so far
    int completeButtonNum = 0; // wins, for what is offered after them by turns

    EventSender<AppData> languageIsChangedEvent{this};

private:
    ~AppData() override;
    void onDestroy() override;
    void read();
    static const Fields<AppData>& fields();
    static const Fields<AppData>& lastingFields();
    bool flag(const char* key) const;
    Date number(const char* key) const;
    void keep(const char* key, bool value);
    void keep(const char* key, Date value);

    Records& _records;
    Record& _record;
    int _diamondsInSafe = 0;
    int _currLangNum = 0;
};
