/*
 * Sends the editor's levels to a level server and fetches them, each request being a form whose
 * XML reply is handed on with a problem text, empty if all went well. When the settings name no
 * server, one is started in this program and lives as long as this object. All requests go through
 * one method, which builds the body and checks the reply. A list of levels is uploaded one by one,
 * the next only after the answer to the one before.
 */
#include "devtools/editor/DataBaseManager.hpp"

#include "app/Application.hpp"
#include "app/Launch.hpp"
#include "app/Main.hpp"
#include "devtools/editor/EditorNotices.hpp"
#include "devtools/editor/LevelServer.hpp"
#include "platform/files/Records.hpp"
#include "platform/net/Http.hpp"
#include "player/AppData.hpp"
#include "rules/levels/LevelData.hpp"
#include "rules/levels/XML2LevelDataParser.hpp"
#include "screens/GameBlocker.hpp"

#include <pugixml.hpp>

namespace {

const std::string LEVELS = "/dev/index.php?action=levels&type=";

// In the words that the makers know.
std::string problemIn(const pugi::xml_node& reply) {
    // A reply without a status counts as a success, since a missing attribute reads as an empty
    // text.
    if (std::string_view(reply.attribute("status").value()) != "error") return "";
    const std::string message = reply.attribute("msg").value();
    if (message == "User is undefined!") return "error: User is endefined!";
    if (message == "Device is undefined!") return "error: Device is endefined!";
    return "error: " + message;
}

} // namespace

DataBaseManager::DataBaseManager() : _settings(DeveloperSettings::read()), _address(_settings.levelServer) {
    if (!_address.empty()) return;
    Main& main = Main::instance();
    _standIn = std::make_unique<LevelServer>(main.launch().levelsFile(), main.records().folder() / "level-server.xml",
                                             _settings);
    _address = _standIn->url();
}

DataBaseManager::~DataBaseManager() = default;

void DataBaseManager::post(Object* owner, const std::string& path, const Form& form, Answer then) {
    constexpr size_t LARGEST = 64 * 1024 * 1024; // all levels at once
    std::string body;
    // Gives "pageNum=2&isPrivate=1". Only the values are escaped, so the names must be plain.
    for (const auto& [name, value] : form) body += (body.empty() ? "" : "&") + name + "=" + escapeUrl(value);
    Main::instance().http().send(
        owner, {.method = "POST", .url = _address + path, .body = std::move(body), .largestReply = LARGEST},
        [then = std::move(then)](const Reply& reply) {
            // Lives only until the callback returns: whoever gets the root must copy what he needs
            // and keep no nodes.
            pugi::xml_document document;
            const bool isXML = reply.ok() && document.load_buffer(reply.body.data(), reply.body.size());
            const pugi::xml_node root = document.document_element();
            // The callback is called in either case. After a failed request the root may be empty,
            // so the problem has to be looked at first.
            then(root, isXML ? problemIn(root) : "error: no answer from the level server");
        });
}

DataBaseManager::Form DataBaseManager::user() const {
    const AppData& data = app().data();
    return {{"userId", data.personName}, {"deviceId", data.deviceName}, {"gameId", _settings.gameId}};
}

void DataBaseManager::saveLeveltoDB(Object* owner, const LevelData& level, int levelId, Answer then) {
    Form form = user();
    form.emplace_back("levelNum", std::to_string(level.num));
    form.emplace_back("isPrivate", std::to_string(app().data().isPrivateLevels));
    form.emplace_back("levelXML", XML2LevelDataParser::getXMLFromLevel(level));
    // -1 stands for a level that has no id yet, and then none is sent.
    if (levelId != -1) form.emplace_back("levelId", std::to_string(levelId));
    post(owner, LEVELS + "save", form, std::move(then));
}

void DataBaseManager::removeLevelFromDB(Object* owner, int levelId, Answer then) {
    Form form = user();
    form.emplace_back("levelId", std::to_string(levelId));
    post(owner, LEVELS + "removeOne", form, std::move(then));
}

void DataBaseManager::loadLevelsFromDB(Object* owner, int pageNum, Answer then) {
    const AppData& data = app().data();
    post(owner, LEVELS + "getAll",
         {{"gameId", _settings.gameId},
          {"userId", data.personName},
          {"isPrivate", std::to_string(data.isPrivateLevels)},
          {"pageNum", std::to_string(pageNum)},
          {"levelsPerPage", std::to_string(LEVELS_PER_PAGE)}},
         std::move(then));
}

void DataBaseManager::loadAllLevels(Object* owner, Answer then) {
    // Comes as one reply without pages, for which the large limit in post is meant.
    post(owner, "/dev/?check=" + _settings.allLevelsCode + "&game=fv", {}, std::move(then));
}

void DataBaseManager::saveLevelsFromXMLToDB(int fromNum, std::vector<std::string> levels) {
    // A second list is dropped while one is under way. The block from the GameBlocker is held in
    // the upload and goes with it, at the end or at a failure.
    if (_upload) return;
    _upload = Upload{fromNum, std::move(levels), 0, app().get<GameBlocker>().createBlock(false)};
    uploadNext();
}

void DataBaseManager::uploadNext() {
    constexpr double PAUSE = 0.05; // seconds between two
    // Also ends an empty list at once. Three levels from number 5 go out as 5, 6 and 7, and the
    // fourth call stops here.
    if (_upload->done == _upload->levels.size()) return _upload.reset();
    // Both counters move on before the answer comes, so the callback keeps its own copy of the
    // number for the notice.
    const int num = _upload->num++;
    post(this, LEVELS + "save",
         {{"userId", _settings.uploadUser},
          {"deviceId", _settings.uploadDevice},
          {"gameId", _settings.gameId},
          {"levelNum", std::to_string(num)},
          {"isPrivate", "1"},
          {"levelXML", _upload->levels[_upload->done++]}},
         [this, num](const pugi::xml_node&, const std::string& problem) {
             if (problem.empty()) {
                 addDelayedCall(PAUSE, [this] { uploadNext(); });
             } else {
                 // The first problem ends the upload: the levels already sent stay on the server,
                 // the rest are not tried.
                 _upload.reset();
                 showNotice("level " + std::to_string(num) + ": " + problem);
             }
         });
}
