#include "cloud/ParseDB.hpp"

#include "app/Application.hpp"
#include "app/Config.hpp"
#include "cloud/ErrorReports.hpp"
#include "cloud/Parse.hpp"
#include "player/AppData.hpp"

using nlohmann::json;

namespace {

constexpr int ANDROID = 2;

json playerPointer() { // null while the server doesn't know the player
    const std::string& id = app().data().playerId;
    if (id.empty()) return nullptr;
    return {{"__type", "Pointer"}, {"className", "Player"}, {"objectId", id}};
}

} // namespace

void ParseDB::saveErrorData(Object* owner, const ErrorRecord& error, std::function<void(bool)> then) {
    json row{{"version", Config::CONFIG.version}, {"message", error.message}, {"platform", ANDROID}};
    if (const json player = playerPointer(); !player.is_null()) row["playerId"] = player;
    if (error.id != ErrorRecord::NO_ID) row["errorId"] = error.id;
    if (!error.name.empty()) row["name"] = error.name;
    if (!error.stack.empty()) row["stacktrace"] = error.stack;
    if (const std::string where = getErrorDescription(); !where.empty()) row["description"] = where;
    const auto tell = [then](bool hasArrived) {
        if (then) then(hasArrived);
    };
    Parse::Call(
        owner, "classes/Errors", "POST", row, [tell](const json& reply) { tell(reply.contains("objectId")); },
        [tell] { tell(false); });
}
