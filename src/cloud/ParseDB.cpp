#include "cloud/ParseDB.hpp"

#include "app/Application.hpp"
#include "app/Config.hpp"
#include "app/Main.hpp"
#include "base/Fields.hpp"
#include "cloud/ConsentRecord.hpp"
#include "cloud/ErrorReports.hpp"
#include "cloud/Parse.hpp"
#include "platform/services/Device.hpp"
#include "platform/services/Services.hpp"
#include "player/AppData.hpp"
#include "services/RIZizuzuRever.hpp"

#include <deque>
#include <memory>

using nlohmann::json;

namespace {

constexpr int ANDROID = 2;
constexpr const char* PLATFORM = "Android";
constexpr int ALL_LEVELS = 5000;
constexpr int MOST_LEADERS = 50;
constexpr size_t LARGEST_BATCH = 50;

json pointerTo(const char* className, const std::string& id) {
    return {{"__type", "Pointer"}, {"className", className}, {"objectId", id}};
}

json ownPlayer() {
    return pointerTo("Player", app().data().playerId);
}

void addOwner(json& fields) {
    if (!app().data().playerId.empty()) fields["playerId"] = ownPlayer();
}

template <class R> Parse::Answer answerRows(std::any (*read)(const json&), ParseDB::Found<R> then) {
    return {read, [then = std::move(then)](const std::any& rows) {
                then(rows.has_value() ? Rows<R>(std::any_cast<const std::vector<R>&>(rows)) : Rows<R>());
            }};
}

// One without an id is no row: then the reply says nothing.
template <class R> std::any checked(std::vector<R> rows) {
    const bool areRows = std::none_of(rows.begin(), rows.end(), [](const R& row) { return row.objectId.empty(); });
    return areRows ? std::any(std::move(rows)) : std::any();
}

template <class R> Parse::Answer answerFound(ParseDB::Found<R> then) { // by a query, or by a function
    const auto read = [](const json& reply) -> std::any {
        std::vector<R> rows;
        const auto list = reply.find(reply.contains("results") ? "results" : "result");
        return list != reply.end() && Stored::read(*list, rows) ? checked(std::move(rows)) : std::any();
    };
    return answerRows<R>(read, std::move(then));
}

template <class R> Parse::Answer answerCreated(ParseDB::Found<R> then) {
    const auto read = [](const json& reply) -> std::any {
        std::vector<R> rows(1);
        return Stored::read(reply, rows[0]) ? checked(std::move(rows)) : std::any();
    };
    return answerRows<R>(read, std::move(then));
}

Parse::Answer answerDone(ParseDB::Done then) {
    return {{}, [then = std::move(then)](const std::any& reply) {
                if (then) then(reply.has_value());
            }};
}

using Batches = std::deque<json>;

void sendBatches(Object* owner, const std::shared_ptr<Batches>& batches, const ParseDB::Done& then) {
    if (batches->empty()) return then(true);
    const json batch = std::move(batches->front());
    batches->pop_front();
    Parse::Batch(owner, batch,
                 answerDone([=](bool hasArrived) { hasArrived ? sendBatches(owner, batches, then) : then(false); }));
}

json describeDevice() {
    const Device& device = Main::instance().services().device;
    return {{"uniqueId", device.id},
            {"adId", device.advertisingId},
            {"name", app().get<RIZizuzuRever>().getDeviceModel()},
            {"os", device.system},
            {"version", Config::CONFIG.version},
            {"platform", PLATFORM}};
}

json only(const json& fields, std::initializer_list<const char*> names) {
    json some;
    for (const char* name : names) some[name] = fields[name];
    return some;
}

} // namespace

void ParseDB::findPlayer(Object* owner, const std::string& objectId, Found<PlayerRecord> then) {
    Parse::Get(owner, "Player", {{"objectId", objectId}}, {}, answerFound(std::move(then)));
}

void ParseDB::createNewPlayer(Object* owner, const std::string& account, int diamonds, Found<PlayerRecord> then) {
    const AppData& data = app().data();
    const json fields{{"maxDoneLevel", data.maxDoneLevel},
                      {"fbId", account},
                      {"fbActive", !account.empty()},
                      {"newDiamonds", diamonds},
                      {"isPaid", data.wasAnyPurchase},
                      {"version", Config::CONFIG.version},
                      {"iOS", false},
                      {"android", true},
                      {"extraB1", 0},
                      {"extraB2", 0},
                      {"extraB3", 0},
                      {"extraB4", 0}};
    Parse::Post(owner, "Player", fields, answerCreated(std::move(then)));
}

void ParseDB::updatePlayer(json fields, Object* owner, std::function<void(const std::string*)> then) {
    AppData& data = app().data();
    const int sessions = std::exchange(data.offlineSessionsCount, 0);
    if (!fields.contains("sessionsCount")) fields["sessionsCount"] = {{"__op", "Increment"}, {"amount", sessions}};
    if (data.PRIVACY_wasCheckedForGDPRRegion) fields["GDPR"] = data.PRIVACY_isUserInsideGDPRRegion;
    const auto read = [](const json& reply) {
        PlayerRecord changed;
        Stored::read(reply, changed);
        return std::any(changed.updatedAt);
    };
    const auto onAnswer = [sessions, owner = Link<Object>(owner), then = std::move(then)](const std::any& updatedAt) {
        if (!updatedAt.has_value()) app().data().offlineSessionsCount += sessions;
        if (owner) then(std::any_cast<std::string>(&updatedAt));
    };
    Parse::Put(this, "Player", data.playerId, fields, {read, onAnswer});
}

void ParseDB::updatePlayer(json fields) {
    if (!app().data().playerId.empty()) updatePlayer(std::move(fields), this, [](auto) {});
}

void ParseDB::removePlayer(Object* owner, const std::string& objectId, const std::string& newId, Done then) {
    Parse::Code(owner, "removePlayer", {{"playerId", objectId}, {"newId", newId}}, answerDone(std::move(then)));
}

void ParseDB::removeAllDataFromParseClass(Object* owner, const std::string& className, Done then) {
    Parse::Code(owner, "removeClassEntries",
                {{"className", className}, {"playerId", app().data().playerId}, {"limit", 0}},
                answerDone(std::move(then)));
}

void ParseDB::isDeviceIFAinDB(Object* owner, Found<DeviceRecord> then) {
    const std::string id = app().get<RIZizuzuRever>().getDeviceID();
    if (id.empty()) return then(Rows<DeviceRecord>(std::in_place));
    Parse::Code(owner, "isDeviceIFAinDB", {{"uniqueId", id}}, answerFound(std::move(then)));
}

void ParseDB::getDeviceCountLinkedToFb(Object* owner, const std::string& fbId, Found<DeviceRecord> then) {
    if (fbId.empty()) return then(Rows<DeviceRecord>(std::in_place));
    Parse::Code(owner, "getDeviceCountLinkedToFb", {{"fbId", fbId}}, answerFound(std::move(then)));
}

void ParseDB::findPlayersByFbIds(Object* owner, const std::vector<std::string>& fbIds, Found<PlayerRecord> then) {
    Parse::Code(owner, "findPlayersByFbIds", {{"fbIds", fbIds}}, answerFound(std::move(then)));
}

void ParseDB::getCloudScoresByLevelNumWithinFriends(Object* owner, int num, const std::vector<std::string>& playerIds,
                                                    Found<FriendScoreRecord> then) {
    json players = json::array();
    for (const std::string& id : playerIds) players.push_back(pointerTo("Player", id));
    Parse::Get(owner, "LevelData", {{"num", num}, {"playerId", {{"$in", players}}}},
               {{"limit", MOST_LEADERS}, {"include", "playerId"}, {"order", "-score"}}, answerFound(std::move(then)));
}

void ParseDB::createNewDevice(Object* owner, Found<DeviceRecord> then) {
    json fields = describeDevice();
    addOwner(fields);
    Parse::Post(owner, "Device", fields, answerCreated(std::move(then)));
}

void ParseDB::updateDevice(Object* owner, Done then) {
    json fields = only(describeDevice(), {"uniqueId", "adId", "name", "platform"});
    fields["playerId"] = ownPlayer();
    Parse::Put(owner, "Device", app().data().deviceId, fields, answerDone(std::move(then)));
}

void ParseDB::updateDeviceName(Object* owner, Done then) {
    json fields = only(describeDevice(), {"name", "os", "version", "platform"});
    addOwner(fields);
    Parse::Put(owner, "Device", app().data().deviceId, fields, answerDone(std::move(then)));
}

void ParseDB::removeDevice(Object* owner, const std::string& deviceId, Done then) {
    Parse::Code(owner, "removeDevice", {{"deviceId", deviceId}}, answerDone(std::move(then)));
}

void ParseDB::getAllCloudScoresByPlayerId(Object* owner, const std::string& playerId, Found<LevelRecord> then) {
    Parse::Get(owner, "LevelData", {{"playerId", pointerTo("Player", playerId)}}, {{"limit", ALL_LEVELS}},
               answerFound(std::move(then)));
}

void ParseDB::removeLevelData(Object* owner, const std::string& playerId, Done then) {
    getAllCloudScoresByPlayerId(owner, playerId, [=, this](const Rows<LevelRecord>& levels) {
        if (!levels) return then(false);
        json requests = json::array();
        for (const LevelRecord& level : *levels) requests.push_back(createBatchRequestForLevelRemove(level.objectId));
        runBatchRequests(owner, requests, then);
    });
}

json ParseDB::createBatchRequestForLevelData(const std::string& itemId, LevelRecord level) {
    return {{"method", itemId.empty() ? "POST" : "PUT"},
            {"path", "/1/classes/LevelData" + (itemId.empty() ? "" : "/" + itemId)},
            {"body",
             {{"playerId", ownPlayer()},
              {"num", level.num},
              {"score", level.score},
              {"stars", level.stars},
              {"version", Config::CONFIG.version}}}};
}

json ParseDB::createBatchRequestForLevelRemove(const std::string& itemId) {
    return {{"method", "DELETE"}, {"path", "/1/classes/LevelData/" + itemId}};
}

void ParseDB::runBatchRequests(Object* owner, const json& requests, Done then) {
    const auto batches = std::make_shared<Batches>(); // each of one kind
    for (const json& request : requests) {
        const bool isFull = batches->empty() || batches->back().size() == LARGEST_BATCH;
        if (isFull || batches->back()[0]["method"] != request["method"]) batches->push_back(json::array());
        batches->back().push_back(request);
    }
    sendBatches(owner, batches, std::move(then));
}

void ParseDB::sendConsent(bool isAccepted) {
    app().data().consentDataRecordedOffline.push_back(
        {.accepted = isAccepted, .acceptionDateUTC = TimeUtils::toIso(TimeUtils::now())});
    app().data().write();
    sendConsents();
}

void ParseDB::sendConsents() {
    AppData& data = app().data();
    auto& owed = data.consentDataRecordedOffline;
    if (_isSendingConsents || owed.empty() || data.playerId.empty() || data.deviceId.empty()) return;
    _isSendingConsents = true;
    json row = Stored::from(owed.front());
    row["playerId"] = ownPlayer();
    row["deviceId"] = pointerTo("Device", data.deviceId);
    const auto onAnswer = [this, &data, &owed](const Rows<CloudPointer>& created) {
        _isSendingConsents = false;
        if (!created) return;
        if (!owed.empty()) owed.erase(owed.begin());
        data.write();
        sendConsents();
    };
    Parse::Post(this, "Consent", row, answerCreated<CloudPointer>(onAnswer));
}

void ParseDB::saveAccountDeletionRequest(Object* owner, const std::string& objectId, DeletionState state,
                                         std::function<void(const std::string*)> then) {
    json row{{"askedDeletion", state.askedDeletion},
             {"canceledDeletion", state.canceledDeletion},
             {"deletedAccount", state.deletedAccount}};
    if (!objectId.empty())
        return Parse::Put(owner, "AccountDeletion", objectId, row,
                          answerDone([this, owner = Link<Object>(owner), objectId, state, then](bool hasArrived) {
                              if (hasArrived) return then(&objectId);
                              saveAccountDeletionRequest(owner.get(), "", state, then); // the row may be gone
                          }));
    row["playerId"] = ownPlayer();
    row["deviceId"] = pointerTo("Device", app().data().deviceId);
    row["version"] = Config::CONFIG.version;
    Parse::Post(owner, "AccountDeletion", row, answerCreated<CloudPointer>([then](const Rows<CloudPointer>& created) {
                    then(created ? &created->front().objectId : nullptr);
                }));
}

void ParseDB::registerInstallation() {
    constexpr int PAUSE = 15'000;
    AppData& data = app().data();
    const std::string& token = app().get<RIZizuzuRever>().saved().deviceToken;
    const auto& messages = *Main::instance().services().pushMessages;
    const bool isNew = !token.empty() && token != data.deviceToken && messages.permission() == Permission::granted;
    if (!isNew || data.playerId.empty() || TimeUtils::now() - _lastRegistration <= PAUSE) return;
    _lastRegistration = TimeUtils::now();
    const int hours = TimeUtils::hoursBehindUTC();
    const json row{{"appIdentifier", Config::CONFIG.googleid},
                   {"appName", Config::CONFIG.gameid},
                   {"appVersion", std::to_string(Config::CONFIG.version)},
                   {"deviceType", "android"},
                   {"channels", {""}},
                   {"pushType", "gcm"},
                   {"deviceToken", token},
                   {"timeZone", "Etc/GMT" + std::string(hours > 0 ? "+" : "") + std::to_string(hours)},
                   {"playerId", ownPlayer()}};
    Parse::Call(this, "POST", "installations", row, answerDone([&data, token](bool hasArrived) {
                    if (!hasArrived) return;
                    data.deviceToken = token;
                    data.write();
                }));
}

void ParseDB::getTimeStamp(Object* owner, std::function<void(std::optional<Date>)> then) {
    const auto read = [](const json& reply) {
        const auto result = reply.find("result");
        if (result == reply.end()) return std::any();
        const json& time = result->is_object() ? result->value("iso", json()) : *result; // a date in the server's form
        Date milliseconds = 0;
        if (Stored::read(time, milliseconds)) return std::any(milliseconds);
        const auto date = time.is_string() ? TimeUtils::fromIso(time.get<std::string>()) : std::nullopt;
        return date ? std::any(*date) : std::any();
    };
    Parse::Code(owner, "timestamp", {}, {read, [then = std::move(then)](const std::any& time) {
                                             const Date* date = std::any_cast<Date>(&time);
                                             then(date ? std::optional(*date) : std::nullopt);
                                         }});
}

void ParseDB::saveSimpleDataToParseClass(json fields, const std::string& className) {
    addOwner(fields);
    fields["version"] = Config::CONFIG.version;
    Parse::Post(this, className, fields);
}

void ParseDB::saveErrorData(Object* owner, const ErrorRecord& error, Done then) {
    json row{{"version", Config::CONFIG.version}, {"message", error.message}, {"platform", ANDROID}};
    addOwner(row);
    if (error.id != ErrorRecord::NO_ID) row["errorId"] = error.id;
    if (!error.name.empty()) row["name"] = error.name;
    if (!error.stack.empty()) row["stacktrace"] = error.stack;
    if (const std::string where = getErrorDescription(); !where.empty()) row["description"] = where;
    for (json& value : row) // the server refuses a text with a zero in it
        if (value.is_string()) std::erase(value.get_ref<std::string&>(), '\0');
    Parse::Post(owner, "Errors", row, answerCreated<CloudPointer>([then](const Rows<CloudPointer>& created) {
                    if (then) then(bool(created));
                }));
}
