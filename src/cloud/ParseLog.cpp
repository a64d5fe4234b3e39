/*
 * Turns what happens in the game into flat JSON rows and hands each one to ParseDB under a class
 * name, without waiting for an answer. Wins, losses and bank entries come in through listeners set
 * up in onMake; the rest is called directly through static functions that need no instance. Rows
 * leave through post, or through postDated when they also carry the platform and the install date.
 * One bank entry can give several rows, because onEconomy feeds boosterPurchased and freeBonus
 * before it writes its own. Nothing is kept here between calls: the values are read from AppData
 * and LogHelper at the moment of sending.
 */
#include "cloud/ParseLog.hpp"

#include "app/Application.hpp"
#include "cloud/ExternalConfig.hpp"
#include "cloud/Locations.hpp"
#include "cloud/LogHelper.hpp"
#include "cloud/ParseDB.hpp"
#include "events/BuildEventConfig.hpp"
#include "play/GameModes.hpp"
#include "play/LevelResults.hpp"
#include "player/AppData.hpp"
#include "player/BonusesBank.hpp"
#include "rules/BoardState.hpp"

#include <nlohmann/json.hpp>

using nlohmann::json;

namespace {

constexpr int ANDROID = 2;

void post(const char* className, const json& fields) {
    app().get<ParseDB>().saveSimpleDataToParseClass(fields, className);
}

// Takes the fields by value, since it adds to them before they go on to post.
void postDated(const char* className, json fields) {
    fields["platform"] = ANDROID;
    // An install without a known date leaves the field out altogether, rather than sending a date
    // with an empty text. The nested object with __type and iso is how Parse takes a date; a bare
    // string would be stored as text.
    if (const std::string& date = app().data().installDateTime; !date.empty())
        fields["installDateTime"] = {{"__type", "Date"}, {"iso", date}};
    post(className, fields);
}

// The part that wins and losses share. The callers add score, stars and whatever belongs to one
// outcome only, so a field put in here appears in both classes.
json describeLevel(const LevelRun& run, const BoardState& state, int loses) {
    const AppData& data = app().data();
    const bool isGarden = run.mode == GameMode::BUILD_EVENT;
    // Garden levels are numbered in their own way in the run and are converted for the row; other
    // modes send the number as it is.
    return {{"levelNum", isGarden ? BuildEventConfig::convertLevelNumToNormal(run.num) : run.num},
            {"levelVersion", state.levelData.version},
            {"bomb1", state.boostersUsed[0]},
            {"bomb2", state.boostersUsed[1]},
            {"bomb3", state.boostersUsed[2]},
            {"mitten", state.boostersUsed[3]},
            {"continues", state.continuesUsed},
            {"levelMode", LogHelper::getLevelMode(run)},
            {"loses", loses},
            {"isPaid", data.wasAnyPurchase},
            {"extraMove", state.movesCountAddedByAd}};
}

} // namespace

void ParseLog::onMake() {
    auto& results = app().get<LevelResults>();
    results.wonEvent.addListener(this, [this](LevelResults*, const LevelWin& win) { onWon(win); });
    results.lostEvent.addListener(this, [this](LevelResults*, const LevelLoss& loss) { onLost(loss); });
    app().bonusesBank().economyEvent.addListener(
        this, [this](BonusesBank*, const Economy::Entry& entry) { onEconomy(entry); });
}

void ParseLog::onWon(const LevelWin& win) {
    // The key won in a chest event level is entered by hand through the same path as a bank entry,
    // so its GameEconomy row goes out before the Victories row.
    if (win.run.mode == GameMode::CHEST_EVENT) onEconomy({Economy::GOT, Economy::KEY, 1, Economy::INLEVEL});
    json row = describeLevel(win.run, win.state, win.loses);
    row["movesLeft"] = win.state.leftMovesAfterWinMove;
    const bool isGarden = win.run.mode == GameMode::BUILD_EVENT; // where every win has all stars
    // All rows of the map's and the chest event's levels have them the wrong way round, and so it stays.
    row[isGarden ? "scores" : "stars"] = win.state.levelScore;
    // With a score of 5000 and 2 stars, a map level is stored as stars 5000 and scores 2, while a
    // garden level is stored as scores 5000 and stars 3. Whoever reads the class has to look at
    // levelMode first. Losses are not swapped.
    row[isGarden ? "stars" : "scores"] = isGarden ? 3 : win.state.goals.starCount;
    postDated("Victories", std::move(row));
}

void ParseLog::onLost(const LevelLoss& loss) {
    json row = describeLevel(loss.run, loss.state, loss.loses);
    row["scores"] = loss.state.levelScore;
    row["stars"] = loss.state.goals.starCount;
    row["fuuu"] = loss.state.calculateFUUUFactor();
    postDated("Failures", std::move(row));
}

// An entry has two sides, what was received or spent (item) and what was bought (boughtItem), and
// each is looked at on its own. The more specific rows are sent first; the GameEconomy row follows
// for whatever entry came in.
void ParseLog::onEconomy(const Economy::Entry& entry) {
    const AppData& data = app().data();
    const LogHelper& last = app().get<LogHelper>();
    // The entry does not say which mode it comes from, so the mode of the level played last
    // decides.
    const bool isGarden = last.getLastLevelMode() == GameModes::dataOf(GameMode::BUILD_EVENT).logNumber;
    // The count becomes part of the product name only above one: a single continue is "continue",
    // three are "continue3".
    if (entry.boughtItem == Economy::CONTINUE)
        boosterPurchased("continue" + (entry.boughtCount > 1 ? std::to_string(entry.boughtCount) : ""),
                         isGarden ? "preDefeat-decoration" : "preDefeatDialog");
    // The table of goods translates economy codes into the names that the other two classes use.
    // An item that is not in the table gets no row there, only the general one below.
    for (const Good& good : Goods::all()) {
        if (entry.item == good.economyItem && entry.place == Economy::DAILYBONUS)
            freeBonus(good.bonusName, entry.count, "dailyReward");
        if (entry.boughtItem == good.economyItem)
            boosterPurchased(good.product, isGarden ? "inLevel-decoration" : Locations::getLocationName(entry.place));
    }
    // Here the codes of the entry go out untranslated, unlike the product and location names
    // above.
    postDated("GameEconomy", {{"action", entry.action},
                              {"itemType", entry.item},
                              {"itemAmount", entry.count},
                              {"itemPType", entry.boughtItem},
                              {"itemPAmount", entry.boughtCount},
                              {"location", entry.place},
                              {"levelNum", last.lastPlayedLevel()},
                              {"levelMode", last.getLastLevelMode()},
                              {"loses", data.getLoses(data.levelNum)},
                              {"maxDoneLevel", data.maxDoneLevel},
                              {"isPaid", data.wasAnyPurchase}});
}

// The level comes from the caller and is not read from AppData, so the row does not depend on how
// far the reset has got.
void ParseLog::resetProgress(int maxDoneLevel) {
    post("ResetProgress", {{"maxDoneLevel", maxDoneLevel}});
}

void ParseLog::freeBonus(const std::string& product, int count, const std::string& rewardType) {
    const AppData& data = app().data();
    post("FreeBonus", {{"product", product},
                       {"count", count},
                       {"type", rewardType},
                       {"levelNum", data.levelNum},
                       {"maxDoneLevel", data.maxDoneLevel},
                       {"diamondsLeft", data.diamondCount}});
}

void ParseLog::fbUser(const std::string& location) {
    post("FbUsers", {{"location", location}, {"maxDoneLevel", app().data().maxDoneLevel}});
}

void ParseLog::logDialogsShowing(const std::string& dialogName, const std::string& dialogType) {
    // As long as there is no external config, the defaults of GeneralConfig decide whether
    // anything is logged.
    const GeneralConfig config = ExternalConfig::general.value_or(GeneralConfig());
    const auto& types = config.dialogTypesToLog;
    // A missing list of types lets all types through, whereas an empty list lets none through. The
    // switch dialogsLogging comes before both.
    if (!config.dialogsLogging || (types && std::find(types->begin(), types->end(), dialogType) == types->end()))
        return;
    // Sent through post, so the platform is added by hand and there is no install date.
    post("DialogsShowing", {{"dialogName", dialogName},
                            {"dialogType", dialogType},
                            {"maxDoneLevel", app().data().maxDoneLevel},
                            {"platform", ANDROID}});
}

void ParseLog::logDecorationEvent(const DecorationLog& decoration) {
    postDated("DecorationEvent", {{"itemName", decoration.itemName},
                                  {"currencyType", decoration.currencyType},
                                  {"price", decoration.price},
                                  {"state", decoration.state},
                                  {"levelNum", decoration.levelNum},
                                  {"maxDoneLevel", app().data().maxDoneLevel},
                                  {"isPaid", app().data().wasAnyPurchase}});
}

// Level number and mode come from LogHelper, that is from the level played last, while
// boosterPurchased and freeBonus send levelNum from AppData.
void ParseLog::logIAP(double price, int product, int location, int counter) {
    const AppData& data = app().data();
    const LogHelper& last = app().get<LogHelper>();
    postDated("IAPs", {{"price", price},
                       {"product", std::to_string(product)}, // texts, as they are stored
                       {"location", std::to_string(location)},
                       {"counter", counter},
                       {"levelNum", last.lastPlayedLevel()},
                       {"levelMode", last.getLastLevelMode()},
                       {"maxDoneLevel", data.maxDoneLevel},
                       {"diamondsLeft", data.diamondCount}});
}

void ParseLog::boosterPurchased(const std::string& product, const std::string& location) {
    const AppData& data = app().data();
    // Losses are looked up only for a level number above 0. Otherwise the field is still sent, but
    // as null, which keeps "no level" apart from "no losses".
    post("BoostersPurchased", {{"product", product},
                               {"location", location},
                               {"levelNum", data.levelNum},
                               {"loses", data.levelNum > 0 ? json(data.getLoses(data.levelNum)) : json()},
                               {"maxDoneLevel", data.maxDoneLevel},
                               {"diamondsLeft", data.diamondCount}});
}
