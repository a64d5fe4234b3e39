#include "player/AppData.hpp"

#include "app/Main.hpp"
#include "base/Fields.hpp"
#include "cloud/ConsentRecord.hpp"
#include "cloud/ErrorReports.hpp"
#include "events/ChestEventData.hpp"
#include "events/SafeEventManager.hpp"
#include "events/SavedEvents.hpp"
#include "framework/Language.hpp"
#include "platform/files/Records.hpp"
#include "settings/AccountDeletionLocalData.hpp"
#include "settings/RateUsData.hpp"
#include "store/SpecialOfferSaveData.hpp"

#include <numeric>

using TimeUtils::NEVER;

namespace {

constexpr int START_BOMB_COUNT = 2, START_MITTEN_COUNT = 2;
constexpr int HINT_TIME = AppData::HINT_TIMES[2];
constexpr int MOST_STARS = 3; // of a level

int& at(std::vector<int>& values, int index) { // the list grows as needed
    if (index >= int(values.size())) values.resize(size_t(index) + 1);
    return values[size_t(index)];
}

void raise(int& value, int to) {
    value = std::max(value, to);
}

} // namespace

struct AppData::FeatureData {
    std::optional<AccountDeletionLocalData> accountDeletionLocalData;
    std::vector<PushSaleConfig> iapPushData;
    std::vector<ConsentRecord> consentDataRecordedOffline;
    std::vector<ErrorRecord> localErrorsVector;
    SpecialOfferSaveData specialOffers;
    ChestEventSavableData chestEventData;
    BuildEventSavedData buildEvent;
    LevelUpSavableData levelUp;

    static const Fields<FeatureData>& fields() {
        using D = FeatureData;
        static const Fields<D> fields = Fields<D>()
                                            .add("iapPushData", &D::iapPushData)
                                            .add("accountDeletionLocalData", &D::accountDeletionLocalData)
                                            .add("consentDataRecordedOffline", &D::consentDataRecordedOffline)
                                            .add("localErrorsVector", &D::localErrorsVector)
                                            .add("specialOffers", &D::specialOffers)
                                            .add("chestsEventData", &D::chestEventData)
                                            .add("buildEvent", &D::buildEvent)
                                            .add("levelUp", &D::levelUp);
        return fields;
    }
};

const Fields<LevelResultLists>& LevelResultLists::fields() {
    using D = LevelResultLists;
    static const std::vector<int> levels(AppData::LEVEL_COUNT);
    static const Fields<D> fields = Fields<D>()
                                        .both("scores", &D::scores, levels)
                                        .both("stars", &D::stars, levels)
                                        .both("loses", &D::loses, levels);
    return fields;
}

// Key, member, value in a new game, value when a saved game lacks it.
const Fields<AppData>& AppData::fields() {
    using D = AppData;
    static const Fields<D> fields = Fields<D>()
                                        .add("maxDoneLevel", &D::maxDoneLevel)

                                        .both("diamondCount", &D::diamondCount, START_DIAMOND_COUNT)
                                        .add("extraDiamondCount", &D::extraDiamondCount)
                                        .add("spentDiamondCount", &D::spentDiamondCount)
                                        .add("ownDiamondCount", &D::ownDiamondCount, 0, -1)
                                        .add("balanceSentAt", &D::balanceSentAt)
                                        .add("sentDiamondCount", &D::sentDiamondCount)
                                        .add("balanceSentUntil", &D::balanceSentUntil)
                                        .add("bomb1Count", &D::bomb1Count, START_BOMB_COUNT)
                                        .add("bomb2Count", &D::bomb2Count, START_BOMB_COUNT)
                                        .add("bomb3Count", &D::bomb3Count, START_BOMB_COUNT)
                                        .add("mittenCount", &D::mittenCount, START_MITTEN_COUNT)
                                        .add("isNewDiamonds", &D::isNewDiamonds, true)
                                        .add("wasAnyPurchase", &D::wasAnyPurchase)
                                        .add("boughtMagicPack", &D::boughtMagicPack)
                                        .add("boughtBrilliantPack", &D::boughtBrilliantPack)
                                        .add("boughtVIPPack", &D::boughtVIPPack)
                                        .both("lastBoostersPurchasedDate", &D::lastBoostersPurchasedDate, NEVER)
                                        .add("usedPlayOn", &D::usedPlayOn)
                                        .add("seenDiamondTip2", &D::seenDiamondTip2)
                                        .add("adsCount", &D::adsCount)

                                        .both("lastDailyBonusDate", &D::lastDailyBonusDate, NEVER)
                                        .both("lastSmartDailyBonusDate", &D::lastSmartDailyBonusDate, NEVER)
                                        .add("smartDailyBonusIndex", &D::smartDailyBonusIndex)
                                        .both("adForDiamondsLastResetData", &D::adForDiamondsLastResetData, NEVER)
                                        .both("adForMovesLastResetData", &D::adForMovesLastResetData, NEVER)
                                        .add("adForDiamondsShownCount", &D::adForDiamondsShownCount)
                                        .add("adForMovesShownCount", &D::adForMovesShownCount)

                                        .add("diamondsInSafe", &D::_diamondsInSafe)
                                        .add("seenEmptySafe", &D::seenEmptySafe)
                                        .add("seenHalfSafe", &D::seenHalfSafe)
                                        .both("seenFullSafeData", &D::seenFullSafeData, NEVER)

                                        .both("needShowStory", &D::needShowStory, true)
                                        .add("isPaidForStorySale", &D::isPaidForStorySale)
                                        .add("boughtPack1StorySale", &D::boughtPack1StorySale)
                                        .add("boughtPack2StorySale", &D::boughtPack2StorySale)
                                        .add("boughtPack3StorySale", &D::boughtPack3StorySale)
                                        .add("storySaleIteration", &D::storySaleIteration)
                                        .both("storySaleStartDate", &D::storySaleStartDate, -1)
                                        .both("lastSeenStorySaleDate", &D::lastSeenStorySaleDate, NEVER)
                                        .both("firstStorySalePurchaseDate", &D::firstStorySalePurchaseDate, NEVER)
                                        .add("seenStorySaleDialog", &D::seenStorySaleDialog)
                                        .add("loggedToFlurryStorySaleShow", &D::loggedToFlurryStorySaleShow)
                                        .add("loggedToFlurryStorySaleTap", &D::loggedToFlurryStorySaleTap)
                                        .add("loggedToFlurryStorySalePack2Tap", &D::loggedToFlurryStorySalePack2Tap)
                                        .add("loggedToFlurryStorySalePack3Tap", &D::loggedToFlurryStorySalePack3Tap)

                                        .add("playerId", &D::playerId)
                                        .add("deviceId", &D::deviceId)
                                        .add("deviceName", &D::deviceName)
                                        .add("isProperDeviceName", &D::isProperDeviceName)
                                        .add("savedSessionsCount", &D::savedSessionsCount)
                                        .add("sessionsCount", &D::offlineSessionsCount)
                                        .add("takenGifts", &D::takenGifts)
                                        .both("isServerTimeEnabled", &D::isServerTimeEnabled, true)

                                        .add("isFacebookConnected", &D::isFacebookConnected)
                                        .add("wasFBConnected", &D::wasFBConnected)
                                        .add("wasFbLoaded", &D::wasFbLoaded)
                                        .add("isConnectedToPlayerWithSocialSave", &D::isConnectedToPlayerWithSocialSave)
                                        .add("facebookUserId", &D::facebookUserId)
                                        .add("leftAccount", &D::leftAccount)
                                        .add("appleUserId", &D::appleUserId)
                                        .add("appleActive", &D::appleActive)
                                        .both("canShowFbDialog", &D::canShowFbDialog, true)
                                        .add("friendsBehindYouIds", &D::friendsBehindYouIds)
                                        .add("seenFriends", &D::seenFriends)

                                        .add("PRIVACY_wasCheckedForGDPRRegion", &D::PRIVACY_wasCheckedForGDPRRegion)
                                        .add("PRIVACY_isUserInsideGDPRRegion", &D::PRIVACY_isUserInsideGDPRRegion, true)

                                        .add("currLangNum", &D::_currLangNum)
                                        .add("languageUpdated", &D::languageUpdated, true)
                                        .both("hintTime", &D::hintTime, HINT_TIME)

                                        .add("personName", &D::personName)
                                        .add("editorLevelNum", &D::editorLevelNum, 1)
                                        .add("isPrivateLevels", &D::isPrivateLevels);
    return fields;
}

// They outlive an erased game, since the phone, its store and the server still know them.
const Fields<AppData>& AppData::lastingFields() {
    static const Fields<AppData> fields = Fields<AppData>()
                                              .add("deviceToken", &AppData::deviceToken)
                                              .add("installDateTime", &AppData::installDateTime)
                                              .add("grantedPurchases", &AppData::grantedPurchases);
    return fields;
}

AppData::AppData(Records& records)
    : _featureData(std::make_unique<FeatureData>()),
      iapPushData(_featureData->iapPushData),
      localErrorsVector(_featureData->localErrorsVector),
      consentDataRecordedOffline(_featureData->consentDataRecordedOffline),
      accountDeletionLocalData(_featureData->accountDeletionLocalData),
      specialOffers(_featureData->specialOffers),
      chestEventData(_featureData->chestEventData),
      buildEvent(_featureData->buildEvent),
      levelUp(_featureData->levelUp),
      _records(records),
      _record(records.open("fv")) {
    fields().clear(*this);
    LevelResultLists::fields().clear(*this);
}

AppData::~AppData() = default;

void AppData::onDestroy() {
    _records.writeNow();
    _record.release();
}

bool AppData::wasPlayed() const {
    return _record.has("wasPlay") || _record.has("maxDoneLevel");
}

void AppData::initialize() {
    constexpr double MADE = 1'767'225'600'000; // 2026: a clock before it is behind, as after an empty battery
    const double first = _record.get<double>("firstlaunchtime"), now = double(TimeUtils::now());
    const bool wasClockWrong = first < MADE || first > now;
    if (first <= 0 || (wasClockWrong && now >= MADE)) _record.values["firstlaunchtime"] = Date(now);
    const bool isNew = !wasPlayed();
    _record.values["wasPlay"] = true;
    isNew ? clear() : read();
    _record.hold([this] {
        return [some = fields().copy(*this), lasting = lastingFields().copy(*this), features = *_featureData,
                lists = LevelResultLists(*this)](nlohmann::json& saved) {
            some(saved), lasting(saved);
            FeatureData::fields().write(features, saved);
            LevelResultLists::fields().write(lists, saved);
        };
    });
    write();
}

void AppData::read() {
    fields().read(*this, _record.values);
    LevelResultLists::fields().read(*this, _record.values);
    FeatureData::fields().read(*_featureData, _record.values);
    lastingFields().read(*this, _record.values);
    for (auto* perLevel : {&scores, &stars, &loses}) { // loses may be longer
        if (perLevel->size() < size_t(LEVEL_COUNT)) perLevel->resize(LEVEL_COUNT);
        for (int& value : *perLevel) value = std::clamp(value, 0, perLevel == &stars ? MOST_STARS : MOST);
    }
    using D = AppData;
    for (int D::*count :
         {&D::maxDoneLevel, &D::diamondCount, &D::extraDiamondCount, &D::spentDiamondCount, &D::bomb1Count,
          &D::bomb2Count, &D::bomb3Count, &D::mittenCount, &D::adsCount, &D::smartDailyBonusIndex,
          &D::adForDiamondsShownCount, &D::adForMovesShownCount, &D::savedSessionsCount, &D::offlineSessionsCount})
        this->*count = std::clamp(this->*count, 0, MOST);
    ownDiamondCount = std::clamp(ownDiamondCount, -1, diamondCount);
    isFacebookConnected = isFacebookConnected && !facebookUserId.empty(); // nobody has no account
    maxDoneLevel = std::min(maxDoneLevel, LEVEL_COUNT);
    setDiamondsInSafe(_diamondsInSafe);
    setCurrLangNum(_currLangNum);
    if (std::find(std::begin(HINT_TIMES), std::end(HINT_TIMES), hintTime) == std::end(HINT_TIMES)) hintTime = HINT_TIME;
    std::erase_if(consentDataRecordedOffline, [](auto& entry) { return entry.acceptionDateUTC.empty(); }); // sent ones
    chestEventData.repair();
}

void AppData::write() {
    _record.write();
}

bool AppData::writeNow() {
    return _record.writeNow();
}

void AppData::clear() {
    saveVO(_records, RateUsData());
    fields().clear(*this);
    LevelResultLists::fields().clear(*this);
    FeatureData::fields().clear(*_featureData);
    _record.values["lastUpdateVersionSkipped"] = 0;
    write();
}

void AppData::clearProgress() {
    maxDoneLevel = 0;
    scores.assign(LEVEL_COUNT, 0);
    stars.assign(LEVEL_COUNT, 0);
    friendsBehindYouIds.clear();
    lastDailyBonusDate = lastSmartDailyBonusDate = NEVER;
    smartDailyBonusIndex = 0;
    levelUp.data = {};
    write();
}

bool AppData::writeWin(int levelNum, int score, int starCount) {
    raise(at(scores, levelNum - 1), score);
    raise(at(stars, levelNum - 1), starCount);
    const bool isFirst = levelNum > maxDoneLevel;
    raise(maxDoneLevel, levelNum);
    return isFirst;
}

int AppData::writeLoss(int levelNum) {
    return ++at(loses, levelNum);
}
int AppData::getLoses(int levelNum) const {
    return levelNum >= 0 && levelNum < int(loses.size()) ? loses[size_t(levelNum)] : 0;
}
void AppData::clearLoses(int levelNum) {
    at(loses, levelNum) = 0;
}

int AppData::getStarCount(int levelNum) const {
    return stars.at(size_t(levelNum - 1));
}
int AppData::getTotalStarCount() const {
    return std::accumulate(stars.begin(), stars.end(), 0);
}

void AppData::setDiamondsInSafe(int count) {
    _diamondsInSafe = std::clamp(count, 0, SafeEventManager::MAX_DIAMONDS_IN_SAFE);
}
void AppData::setCurrLangNum(int language) {
    _currLangNum = language >= 0 && language < int(std::size(Language::NAMES)) ? language : 0;
}

bool AppData::flag(const char* key) const {
    return _record.get<bool>(key);
}
Date AppData::number(const char* key) const {
    return _record.get<Date>(key);
}
void AppData::keep(const char* key, bool value) {
    _record.values[key] = value;
    write();
}
void AppData::keep(const char* key, Date value) {
    _record.values[key] = value;
    write();
}
