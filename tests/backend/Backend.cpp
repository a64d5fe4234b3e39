/*
 * Turns the text of an HTTP request into the text of a reply. answer() takes the request apart,
 * writes it down, looks for a trouble that is meant for it and passes it on to serveFile() or
 * carryOut(); the latter works on _rows through create(), update(), find(), runBatch() and call().
 * These throw a Refusal where the protocol is broken, and answer() or, for one entry, runBatch()
 * makes an error reply of it. The public methods reach the same state from the test's side, so one
 * recursive mutex guards it; the private methods that answer() leads to count on its being held.
 */
#include "backend/Backend.hpp"

#include <algorithm>
#include <sstream>

using Json = nlohmann::json;

namespace {

// Requests below this path are the protocol, all others are files. Entries of a batch have to
// carry it as well.
const std::string ROOT = "/1/";
// A larger batch is refused as a whole. The other number caps the rows of a query that names no
// limit.
constexpr size_t LARGEST_BATCH = 50, USUAL_LIMIT = 100;

// Fields and their kinds; with a question mark a null will do, too. Every class also takes "playerId version".
const std::map<std::string, std::string> CLASSES = {
    {"Player", "maxDoneLevel:int newDiamonds:int diamonds:int fbId:text fbActive:bool appleUID:text appleActive:bool "
               "isPaid:bool iOS:bool android:bool extraB1:int extraB2:int extraB3:int extraB4:int fbReward:bool "
               "sessionsCount:int GDPR:bool IAPs:int invitesSent:int resetProgress:int hardModesCount:int "
               "wasInvited:bool"},
    {"Device", "uniqueId:text adId:text? name:text os:text platform:text"},
    {"LevelData", "num:int score:int stars:int"},
    {"IAPs", "price:number levelNum:int product:text location:text maxDoneLevel:int levelMode:int installDateTime:date "
             "counter:int platform:int diamondsLeft:int"},
    {"Errors", "message:text errorId:int name:text stacktrace:text description:text platform:int"},
    {"Consent", "type:text accepted:bool acceptionDateUTC:text deviceId:pointer"},
    {"AccountDeletion", "askedDeletion:bool canceledDeletion:bool deletedAccount:bool deviceId:pointer"},
    {"DecorationEvent", "itemName:text currencyType:int price:int state:int levelNum:int maxDoneLevel:int isPaid:bool "
                        "installDateTime:date platform:int"},
    {"DialogsShowing", "dialogName:text dialogType:text maxDoneLevel:int platform:int"},
    {"Invites", "fbId:text location:text levelNum:int maxDoneLevel:int"},
    {"Victories", "levelNum:int levelVersion:int scores:int stars:int bomb1:int bomb2:int bomb3:int mitten:int "
                  "continues:int levelMode:int movesLeft:int loses:int isPaid:bool extraMove:int installDateTime:date "
                  "platform:int"},
    {"Failures", "levelNum:int levelVersion:int scores:int stars:int bomb1:int bomb2:int bomb3:int mitten:int "
                 "continues:int levelMode:int loses:int fuuu:int isPaid:bool extraMove:int installDateTime:date "
                 "platform:int"},
    {"ResetProgress", "maxDoneLevel:int"},
    {"FbUsers", "location:text maxDoneLevel:int"},
    {"FreeBonus", "product:text count:int type:text levelNum:int maxDoneLevel:int diamondsLeft:int"},
    {"BoostersPurchased", "product:text location:text levelNum:int loses:int? maxDoneLevel:int diamondsLeft:int"},
    {"GameEconomy", "action:int itemType:int itemAmount:int itemPType:int itemPAmount:int location:int levelNum:int "
                    "levelMode:int loses:int installDateTime:date maxDoneLevel:int platform:int isPaid:bool"},
    {"installations", "appIdentifier:text appName:text appVersion:text deviceType:text channels:list pushType:text "
                      "deviceToken:text timeZone:text"},
};

// The colon is part of the comparison, so "price" can't match a longer name that begins alike. For
// "loses" of BoostersPurchased the result is "int?", question mark included. objectId, createdAt
// and updatedAt are in no list, so a request that tries to set them is refused by check().
std::string kindOf(const std::string& name, const std::string& field) { // empty: there is none
    std::istringstream all("playerId:pointer version:int " + CLASSES.at(name));
    for (std::string entry; all >> entry;)
        if (entry.starts_with(field + ":")) return entry.substr(field.size() + 1);
    return "";
}

bool hasType(const Json& value, const char* type) {
    return value.is_object() && value.contains("__type") && value["__type"] == type;
}

// strptime stops behind the seconds, so a fraction is left unread: of "2024-01-02T03:04:05.678Z"
// the rest ".678Z" remains, and only its closing Z is asked for.
bool isDate(const Json& value) {
    const std::string iso = value.value("iso", "");
    std::tm t{};
    const char* end = strptime(iso.c_str(), "%Y-%m-%dT%H:%M:%S", &t);
    return end && iso.ends_with("Z");
}

// The kind is taken by value because the question mark is cut off before the comparisons below.
bool fits(const Json& value, std::string kind) {
    if (kind.ends_with('?')) {
        if (value.is_null()) return true;
        kind.pop_back();
    }
    // A whole number may also come as a change to the kept one, such as {"__op": "Increment",
    // "amount": -3}. Any other object fails here, before update() could store it in a number's
    // place.
    if (kind == "int" && value.is_object())
        return value.value("__op", "") == "Increment" && value["amount"].is_number_integer();
    if (kind == "int") return value.is_number_integer();
    if (kind == "number") return value.is_number();
    if (kind == "bool") return value.is_boolean();
    if (kind == "text") return value.is_string();
    if (kind == "list") return value.is_array();
    if (kind == "date") return hasType(value, "Date") && isDate(value);
    // What is left is "pointer". The class it points to is not compared with anything, it only has
    // to be named.
    return hasType(value, "Pointer") && value.contains("objectId") && value.contains("className");
}

// Pointers are the same when they lead to the same row, whatever other fields they carry. All
// other values are compared whole.
bool isSame(const Json& kept, const Json& wanted) {
    if (hasType(kept, "Pointer") && hasType(wanted, "Pointer"))
        return kept["objectId"] == wanted["objectId"] && kept["className"] == wanted["className"];
    return kept == wanted;
}

// All conditions have to hold, so an empty object matches every row. A row without the field
// fails, even if null is wanted. {"levelNum": {"$in": [3, 4]}} takes rows with 3 or 4; an object
// without "$in" is compared as a plain value.
bool matches(const Json& row, const Json& where) {
    return std::all_of(where.items().begin(), where.items().end(), [&](auto& condition) {
        const auto it = row.find(condition.key());
        if (it == row.end()) return false;
        const Json& wanted = condition.value();
        if (!wanted.is_object() || !wanted.contains("$in")) return isSame(*it, wanted);
        return std::any_of(wanted["$in"].begin(), wanted["$in"].end(), [&](auto& one) { return isSame(*it, one); });
    });
}

Json pointerTo(const std::string& name, const std::string& id) {
    return {{"__type", "Pointer"}, {"className", name}, {"objectId", id}};
}

// Undoes the escaping of a query: "a%20b+c" becomes "a b c". A percent sign with fewer than two
// characters behind it stays as it is.
std::string unescaped(const std::string& text) {
    std::string all;
    for (size_t i = 0; i < text.size(); ++i) {
        if (text[i] == '%' && i + 2 < text.size())
            all += char(std::stoi(text.substr(i + 1, 2), nullptr, 16)), i += 2;
        else
            all += text[i] == '+' ? ' ' : text[i];
    }
    return all;
}

// The length counts bytes, as HTTP wants it. runBatch() relies on the blank line to find the body
// again.
std::string http(int status, const std::string& body, const char* type = "application/json") {
    return "HTTP/1.1 " + std::to_string(status) + " \r\nContent-Type: " + type +
           "\r\nContent-Length: " + std::to_string(body.size()) + "\r\nConnection: close\r\n\r\n" + body;
}

// Both forms are prefixes: "classes/Player" catches every method, "PUT classes/Player" also
// catches a PUT to a single row below it. Empty text catches everything. Paths of the protocol are
// written down without ROOT, those of files with their leading slash.
bool isMeant(const std::string& what, const Json& request) {
    const std::string path = request["path"], method = request["method"];
    return path.starts_with(what) || (method + " " + path).starts_with(what);
}

} // namespace

Backend::Backend(Options options) : _options(std::move(options)) {
    if (!_options.log.empty()) _log.open(_options.log);
    // Without a folder the path would be a plain "config.json" in the working directory; the test
    // for emptiness keeps that one from being read. If there is no such file, the parameters stay
    // an empty object; one that can't be parsed makes the constructor throw.
    if (std::ifstream config(_options.files / "config.json"); !_options.files.empty() && config)
        _config = Json::parse(config);
    // Comes after the log and the parameters, because answer() uses both. The address is asked of
    // the server, since port 0 leaves the choice of a port open until then.
    _server = std::make_unique<Server>([this](const std::string& request) { return answer(request); }, _options.port);
    url = _server->url + ROOT;
}

std::vector<Json> Backend::rows(const std::string& name) const {
    // find() and call() come here while answer() already holds the lock, which is why the mutex
    // has to be recursive. The result is a copy, so callers may go through it while rows change.
    std::lock_guard lock(_mutex);
    const auto it = _rows.find(name);
    return it == _rows.end() ? std::vector<Json>() : it->second;
}

// Goes through create(), so the fields are checked as strictly as those of a request, and a wrong
// one throws into the test.
std::string Backend::add(const std::string& name, const Json& fields) {
    std::lock_guard lock(_mutex);
    return create(name, fields)["objectId"];
}

void Backend::change(const std::string& name, const std::string& id, const Json& fields) {
    std::lock_guard lock(_mutex);
    Json* changed = row(name, id);
    if (!changed) throw Refusal(404, 101, "there is no " + id);
    // Unlike update(), this checks no field and no kind, so a test can bring about rows that a
    // request could not. Nested objects are merged instead of replaced.
    changed->merge_patch(fields);
    (*changed)["updatedAt"] = now();
}

void Backend::remove(const std::string& name, const std::string& id) {
    std::lock_guard lock(_mutex);
    // An unknown id is no error here, whereas a DELETE request for it gets a 404.
    std::erase_if(_rows[name], [&](auto& row) { return row["objectId"] == id; });
}

void Backend::setConfig(const Json& params) {
    std::lock_guard lock(_mutex);
    _config = params;
}

void Backend::setTime(std::int64_t time) {
    std::lock_guard lock(_mutex);
    using namespace std::chrono;
    // Only the distance to the real clock is kept, so time runs on by itself.
    _ahead = time - duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
    // Needed for going back: now() never goes below _written + 1. Had the last change been at 9000
    // and the new time 5000, the next one would still get 9001.
    _written = 0;
}

void Backend::setGDPR(bool isInside) {
    std::lock_guard lock(_mutex);
    _isGDPR = isInside;
}

void Backend::trouble(const std::string& what, const std::string& kind, int times) {
    std::lock_guard lock(_mutex);
    // Troubles wait in the order they were added. A "fail" and then a "lose" for the same path,
    // once each, make the first request fail and the second get lost.
    _troubles.push_back({what, kind, times});
}

void Backend::endTroubles() {
    std::lock_guard lock(_mutex);
    _troubles.clear();
}

std::vector<Json> Backend::requests(const std::string& what) const {
    std::lock_guard lock(_mutex);
    std::vector<Json> found;
    std::copy_if(_requests.begin(), _requests.end(), std::back_inserter(found),
                 [&](auto& request) { return isMeant(what, request); });
    return found;
}

std::vector<std::string> Backend::refused() const {
    std::lock_guard lock(_mutex);
    return _refused;
}

// Leaves the reasons in _refused alone; those gather for the whole life of the object.
void Backend::takeRequests() {
    std::lock_guard lock(_mutex);
    _requests.clear();
}

// Of a change. Each has its own, so that rows tell whether they have changed.
std::string Backend::now() {
    using namespace std::chrono;
    const auto clock = duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count() + _ahead;
    // Two calls within one millisecond get different times: with the clock at 5000 the first is
    // 5000, the second 5001.
    _written = std::max(_written + 1, std::int64_t(clock));
    const std::time_t seconds = _written / 1000;
    char date[24], text[40];
    std::strftime(date, sizeof date, "%Y-%m-%dT%H:%M:%S", std::gmtime(&seconds));
    // The padding keeps the width fixed, 7 milliseconds being ".007Z", so that dates sort as texts
    // in the order of time.
    std::snprintf(text, sizeof text, "%s.%03dZ", date, int(_written % 1000));
    return text;
}

std::string Backend::answer(const std::string& request) {
    // Held until the reply is ready, so requests are carried out one after another and a test
    // never sees half a change.
    std::lock_guard lock(_mutex);
    const size_t head = request.find("\r\n\r\n");
    std::istringstream first(request);
    std::string method, address;
    first >> method >> address;
    // Without a question mark find() gives npos; cutting it to the length makes the path the whole
    // address and the query empty. The same is done for the equals sign below, so "flag" alone
    // becomes a variable with an empty value.
    const size_t mark = std::min(address.find('?'), address.size());
    Json query = Json::object();
    std::istringstream variables(address.substr(std::min(mark + 1, address.size())));
    for (std::string variable; std::getline(variables, variable, '&');) {
        const size_t equals = std::min(variable.find('='), variable.size());
        query[unescaped(variable.substr(0, equals))] =
            unescaped(variable.substr(std::min(equals + 1, variable.size())));
    }
    const std::string body = head == std::string::npos ? "" : request.substr(head + 4);
    std::string path = address.substr(0, mark);
    const bool isProtocol = path.starts_with(ROOT);
    // "/1/classes/Player" becomes "classes/Player". Paths of files keep their slash, which
    // serveFile() needs.
    if (isProtocol) path.erase(0, ROOT.size());
    // Parsing is told not to throw, so that a broken body can still be written down, as raw text,
    // and be refused later. No body at all counts as null, not as broken.
    const Json content = body.empty() ? Json() : Json::parse(body, nullptr, false);
    const Json written{{"time", now()},
                       {"method", method},
                       {"path", path},
                       {"query", query},
                       {"body", content.is_discarded() ? Json(body) : content}};
    // Comes before the troubles, so requests() also shows those that failed or got lost.
    _requests.push_back(written);
    if (_log.is_open()) _log << written.dump() << std::endl;

    std::string trouble;
    for (Trouble& one : _troubles)
        if (one.times > 0 && isMeant(one.what, written)) {
            // One request uses up one turn of one trouble, the first that fits and has turns left.
            --one.times;
            trouble = one.kind;
            break;
        }
    // These three return before anything is carried out, so the rows stay as they were.
    if (trouble == "hang up") return "";
    if (trouble == "fail") return http(500, R"({"code": 1, "message": "out of order"})");
    if (trouble == "refuse") return http(400, R"({"code": 111, "error": "refused"})");

    std::string reply;
    try {
        // Files return at once: the troubles that spoil a finished reply, further below, don't
        // touch them, though a turn has been used.
        if (!isProtocol) return serveFile(path, query);
        const std::string header = "\r\nX-Parse-Application-Id: ";
        // The header has to begin before the blank line, so the same text in a body doesn't count.
        // If it is missing, npos is not below head and the key stays empty. The search for the
        // line's end starts at + 2 to pass over the match's own line break.
        const size_t at = request.find(header);
        const std::string key =
            at < head ? request.substr(at + header.size(), request.find('\r', at + 2) - at - header.size()) : "";
        // This reply is given directly and therefore doesn't show up in refused().
        if (key.empty() || (!_options.key.empty() && key != _options.key))
            return http(403, R"({"error":"unauthorized"})");
        if (content.is_discarded()) throw Refusal{400, 107, "the body is no JSON"};
        reply = carryOut(method, path, query, content);
    } catch (const Refusal& refusal) {
        _refused.push_back(path + ": " + refusal.what());
        // Code 0 marks what lies outside the protocol, which is answered with a page instead of
        // JSON.
        if (!refusal.code) return http(refusal.status, "<html>" + std::string(refusal.what()) + "</html>", "text/html");
        return http(refusal.status, Json{{"code", refusal.code}, {"error", std::string(refusal.what())}}.dump());
    } catch (const std::exception& error) { // a body that no check expects
        _refused.push_back(path + ": " + error.what());
        return http(400, Json{{"code", 107}, {"error", error.what()}}.dump());
    }
    // By now the request has been carried out and its changes are kept; only the reply suffers.
    // Refused requests have returned above.
    if (trouble == "lose") return "";
    if (trouble == "empty") return http(200, "");
    if (trouble == "garble") return http(200, "<html>Welcome to the airport's network</html>", "text/html");
    // "late " has five characters, the rest is the number of seconds.
    if (trouble.starts_with("late ")) return Server::late(std::stod(trouble.substr(5)), reply);
    return reply;
}

// Expects the path without ROOT and gives a whole HTTP reply, for entries of a batch, too.
// "classes/Player/P000000012" is split into the kind "classes", the name "Player" and the id
// behind it.
std::string Backend::carryOut(const std::string& method, const std::string& path, const Json& query, const Json& body) {
    const Refusal unknownPath{404, 0, "there is nothing at " + path};
    const auto ok = [](const Json& reply) { return http(200, reply.dump()); };
    const size_t slash = path.find('/');
    const std::string kind = path.substr(0, slash), rest = slash == std::string::npos ? "" : path.substr(slash + 1);
    if (path == "config" && method == "GET") return ok({{"params", _config}});
    if (path == "batch" && method == "POST") return ok(runBatch(body));
    if (path == "installations" && method == "POST") return http(201, create("installations", body).dump());
    if (kind == "functions" && method == "POST") return ok(call(rest, body));
    if (kind != "classes") throw unknownPath;

    const size_t end = rest.find('/');
    const std::string name = rest.substr(0, end), id = end == std::string::npos ? "" : rest.substr(end + 1);
    // installations is among the classes only so that create() can check its fields; it has an
    // address of its own above.
    if (!CLASSES.contains(name) || name == "installations") throw Refusal{400, 119, "unknown class " + name};
    if (end == std::string::npos && method == "GET") return ok(find(name, query));
    if (end == std::string::npos && method == "POST") return http(201, create(name, body).dump());
    // "classes/Player/" with nothing behind the slash gets here and is refused instead of passing
    // for the whole class.
    if (id.empty()) throw unknownPath;
    if (method == "PUT") return ok(update(name, id, body));
    if (method != "DELETE") throw unknownPath;
    // Asked first, because erasing nothing would look like success.
    if (!row(name, id)) throw Refusal{404, 101, "Object not found."};
    std::erase_if(_rows[name], [&](auto& row) { return row["objectId"] == id; });
    return ok(Json::object());
}

// Throws at the first wrong field and changes nothing, so callers run it before they touch a row.
// An empty object passes, null doesn't.
void Backend::check(const std::string& name, const Json& fields) const {
    if (!fields.is_object()) throw Refusal{400, 107, "no fields"};
    // dump() writes the character U+0000 as this escape, so one search covers names and values at
    // any depth.
    if (fields.dump().find("\\u0000") != std::string::npos) throw Refusal{400, 111, "a text holds U+0000"};
    for (auto& [field, value] : fields.items()) {
        const std::string kind = kindOf(name, field);
        if (kind.empty()) throw Refusal{400, 119, "unknown field " + field + " of " + name};
        if (!fits(value, kind))
            throw Refusal{400, 111, "schema mismatch for " + name + "." + field + "; expected " + kind};
    }
}

// The pointer leads into the vector: it holds only until a row of that class is added or removed.
// Null if there is no such id.
Json* Backend::row(const std::string& name, const std::string& id) {
    auto& rows = _rows[name];
    const auto it = std::find_if(rows.begin(), rows.end(), [&](auto& row) { return row["objectId"] == id; });
    return it == rows.end() ? nullptr : &*it;
}

Json Backend::create(const std::string& name, const Json& fields) {
    check(name, fields);
    // The class's first letter and nine digits: the twelfth row is "P000000012" if it is a Player.
    // One counter serves all classes, so ids differ even where first letters agree.
    const std::string number = std::to_string(++_ids), id = name[0] + std::string(9 - number.size(), '0') + number;
    const std::string date = now();
    // The row starts bare and update() fills it in, so increments and empty pointers are treated
    // as in a later change. update() asks for the time anew, which puts updatedAt after createdAt.
    _rows[name].push_back({{"objectId", id}, {"createdAt", date}, {"updatedAt", date}});
    update(name, id, fields);
    return {{"objectId", id}, {"createdAt", date}};
}

Json Backend::update(const std::string& name, const std::string& id, const Json& fields) {
    // All fields are checked before the first is written, so a refused change leaves the row
    // whole.
    check(name, fields);
    Json* changed = row(name, id);
    if (!changed) throw Refusal{404, 101, "Object not found."};
    for (auto& [field, value] : fields.items()) {
        // An increment adds to the kept number, or to 0 if the field is missing: 5 diamonds and an
        // amount of -3 leave 2.
        const bool isIncrease = value.is_object() && value.contains("__op");
        // A pointer with an empty objectId is kept as an empty text. It then equals no pointer in
        // a query, and "include" passes over it.
        const bool isNoPointer = hasType(value, "Pointer") && value["objectId"] == "";
        (*changed)[field] = isIncrease    ? Json(changed->value(field, std::int64_t()) + value["amount"].get<int>())
                            : isNoPointer ? Json("")
                                          : value;
    }
    (*changed)["updatedAt"] = now();
    return {{"updatedAt", (*changed)["updatedAt"]}};
}

Json Backend::find(const std::string& name, const Json& query) const {
    // The conditions arrive as JSON within the query's text. Without any, all rows of the class
    // are wanted.
    const Json where = Json::parse(query.value("where", "{}"), nullptr, false);
    if (!where.is_object()) throw Refusal{400, 107, "the query can't be read"};
    std::vector<Json> found;
    for (const Json& row : rows(name))
        if (matches(row, where)) found.insert(found.begin(), row); // nobody may count on an order
    if (query.contains("order")) {
        std::string field = query["order"];
        const bool isFalling = field.starts_with('-');
        if (isFalling) field.erase(0, 1);
        // Sorts by whole numbers, a missing field counting as 0; reading a text as a number
        // throws, which answer() turns into a refusal. "-score" puts 30 before 20. Equal rows keep
        // their order.
        std::stable_sort(found.begin(), found.end(), [&](const Json& a, const Json& b) {
            return isFalling ? b.value(field, 0) < a.value(field, 0) : a.value(field, 0) < b.value(field, 0);
        });
    }
    // Comes after sorting, so that the limit keeps the foremost rows. The smaller number is taken
    // because resize() would otherwise add nulls: a limit of 10 leaves 3 rows at 3.
    found.resize(
        std::min(found.size(), query.contains("limit") ? std::stoul(query["limit"].get<std::string>()) : USUAL_LIMIT));
    if (query.contains("include"))
        for (Json& row : found) {
            const std::string field = query["include"];
            if (!row.contains(field) || !hasType(row[field], "Pointer")) continue;
            // The pointer is taken out and replaced by the row it leads to. If that row is gone,
            // the field stays away. Only the copies in the reply change, not the kept rows.
            const Json pointer = std::exchange(row[field], Json());
            row.erase(field);
            for (const Json& other : rows(pointer["className"]))
                if (other["objectId"] == pointer["objectId"]) row[field] = other;
        }
    return {{"results", found}};
}

// The entries are carried out as they come to hand.
Json Backend::runBatch(const Json& body) {
    const Json& requests = body.at("requests");
    if (requests.size() > LARGEST_BATCH) throw Refusal{400, 107, "too many requests in one batch"};
    Json replies(requests.size(), Json());
    // Runs from the last entry to the first, with three entries as 2, 1, 0, while each reply goes
    // to its entry's place. So no entry may build on one before it in the same batch.
    for (size_t i = requests.size(); i-- > 0;) {
        const Json& one = requests[i];
        try {
            const std::string path = one.at("path");
            if (!path.starts_with(ROOT)) throw Refusal{404, 101, "unknown path"};
            const std::string reply =
                carryOut(one.at("method"), path.substr(ROOT.size()), Json::object(), one.value("body", Json()));
            // What is cut out still begins with the blank line, which the JSON parser skips as
            // white space.
            replies[i] = {{"success", Json::parse(reply.substr(reply.find("\r\n\r\n")))}};
        } catch (const Refusal& refusal) {
            // A refused entry gets its error in its own place and the others are still carried
            // out.
            _refused.push_back(one.dump() + ": " + refusal.what());
            replies[i] = {{"error", {{"code", refusal.code}, {"error", std::string(refusal.what())}}}};
        }
    }
    return replies;
}

Json Backend::call(const std::string& function, const Json& parameters) {
    const auto result = [](const Json& value) { return Json{{"result", value}}; };
    // A missing parameter or one that is no text throws, and answer() makes an error reply of it.
    const auto text = [&](const char* name) { return parameters.at(name).get<std::string>(); };
    const auto select = [this](const std::string& name, auto isWanted) {
        Json found = Json::array();
        for (const Json& row : rows(name))
            if (isWanted(row)) found.push_back(row);
        return found;
    };
    // Goes in two steps, first the players with that id, then the devices that point to one of
    // them. A device is listed once, however many players share the id.
    const auto devicesOf = [&](const char* field, const std::string& id) { // whose player has that social id
        const Json players = select("Player", [&](auto& player) { return player.value(field, "") == id; });
        return select("Device", [&](auto& device) {
            return std::any_of(players.begin(), players.end(), [&](auto& player) {
                return isSame(device.value("playerId", Json()), pointerTo("Player", player["objectId"]));
            });
        });
    };
    const auto playersWith = [&](const char* field, const Json& ids) {
        return select("Player", [&](auto& player) {
            return std::find(ids.begin(), ids.end(), player.value(field, Json())) != ids.end();
        });
    };
    if (function == "isDeviceIFAinDB")
        return result(select("Device", [&](auto& row) { return row.value("uniqueId", "") == text("uniqueId"); }));
    // The result is the list of devices itself, not their number; the same goes for the next
    // function.
    if (function == "getDeviceCountLinkedToFb") return result(devicesOf("fbId", text("fbId")));
    if (function == "getDeviceCountLinkedToAppleUserId") return result(devicesOf("appleUID", text("userId")));
    if (function == "findPlayersByFbIds") return result(playersWith("fbId", parameters.at("fbIds")));
    if (function == "findPlayersByAppleUIDs") return result(playersWith("appleUID", parameters.at("appleUIDs")));
    if (function == "timestamp") {
        // Called for its effect on _written, which then holds the present time in milliseconds;
        // the text it returns isn't needed.
        now();
        return result(_written);
    }
    if (function == "isGDPR") return result(_isGDPR);
    if (function == "removePlayer") {
        remove("Player", text("playerId"));
        return Json::object();
    }
    if (function == "removeDevice") {
        remove("Device", text("deviceId"));
        return Json::object();
    }
    if (function == "removeClassEntries") {
        const Json owner = pointerTo("Player", text("playerId"));
        // Takes the rows of one class that belong to the player and tells how many there were.
        // Rows without a playerId compare as null and stay.
        const auto found = std::erase_if(_rows[text("className")],
                                         [&](auto& row) { return isSame(row.value("playerId", Json()), owner); });
        return result({{"found", found}});
    }
    throw Refusal{400, 141, "unknown function " + function};
}

// Files, and the addresses of players' pictures in the social network.
std::string Backend::serveFile(const std::string& path, const Json& query) const {
    // The address in the reply leads back here without "redirect", so the next request for it gets
    // the picture's file.
    if (path.ends_with("/picture") && query.contains("redirect"))
        return http(200, Json{{"data", {{"url", _server->url + path + "?type=large"}}}}.dump());
    // "/7/picture" becomes "/7.png".
    std::string name = path.ends_with("/picture") ? path.substr(0, path.rfind('/')) + ".png" : path; // /7/picture
    // Removes six characters and leaves the second slash: "/v12.0/7.png" becomes "/7.png".
    if (name.starts_with("/v12.0/")) name.erase(0, 6);
    if (_options.files.empty() || name.find("..") != std::string::npos) throw Refusal{404, 0, "no files"};
    // Joined as text because the name begins with a slash: the path operator would take it for an
    // absolute path and drop the folder.
    std::ifstream file(_options.files.string() + name, std::ios::binary);
    if (!file) throw Refusal{404, 0, "no file"};
    return http(200, {std::istreambuf_iterator<char>(file), {}}, "application/octet-stream");
}
