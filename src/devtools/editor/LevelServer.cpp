#include "devtools/editor/LevelServer.hpp"

#include "platform/files/Files.hpp"

#include <algorithm>
#include <sstream>

namespace {

std::string textOf(const pugi::xml_node& node) {
    std::ostringstream text;
    node.print(text, "\t");
    return text.str();
}

std::string unescape(std::string_view text) {
    std::string result;
    for (size_t i = 0; i < text.size(); ++i) {
        if (text[i] == '%' && i + 2 < text.size()) {
            result += char(std::strtol(std::string(text.substr(i + 1, 2)).c_str(), nullptr, 16));
            i += 2;
        } else {
            result += text[i] == '+' ? ' ' : text[i];
        }
    }
    return result;
}

std::map<std::string, std::string> fieldsOf(const std::string& text) {
    std::map<std::string, std::string> fields;
    std::istringstream all(text);
    for (std::string field; std::getline(all, field, '&');) {
        const size_t equals = std::min(field.find('='), field.size());
        fields[field.substr(0, equals)] = unescape(std::string_view(field).substr(std::min(equals + 1, field.size())));
    }
    return fields;
}

std::string reply(const std::string& status, const std::string& message, int levelId = 0) {
    pugi::xml_document document;
    pugi::xml_node root = document.append_child("answer");
    root.append_attribute("status") = status.c_str();
    root.append_attribute("msg") = message.c_str();
    if (levelId > 0) root.append_attribute("levelId") = levelId;
    return textOf(root);
}

std::string refuse(const std::string& message) {
    return reply("error", message);
}

void read(pugi::xml_document& document, const std::filesystem::path& file) {
    if (const auto parsed = document.load_file(file.c_str()); !parsed)
        throw std::runtime_error(file.string() + ": " + parsed.description());
}

} // namespace

LevelServer::LevelServer(std::filesystem::path gameLevels, std::filesystem::path ownLevels, DeveloperSettings settings)
    : _gameFile(std::move(gameLevels)),
      _ownFile(std::move(ownLevels)),
      _settings(std::move(settings)),
      _server([this](const std::string& request) { return answer(request); }) {}

// The game's levels have their numbers as ids.
void LevelServer::load() {
    pugi::xml_document game, own;
    read(game, _gameFile);
    if (std::filesystem::exists(_ownFile)) read(own, _ownFile); // what can't be read would be lost with the next save
    for (const pugi::xml_node& entry : own.document_element().children())
        if (entry.name() != std::string_view("levelVal"))
            throw std::runtime_error(_ownFile.string() + ": " + entry.name() + " is no levelVal");
    _document.reset();
    _levels = _document.append_child("levels");
    std::map<int, pugi::xml_node> byId;
    for (const pugi::xml_node& level : game.document_element().children("level")) {
        pugi::xml_node entry = _levels.append_child("levelVal");
        const int num = level.attribute("num").as_int();
        entry.append_attribute("levelId") = num;
        entry.append_attribute("author") = _settings.uploadUser.c_str();
        entry.append_copy(level);
        byId[num] = entry;
    }
    for (const pugi::xml_node& entry : own.document_element().children("levelVal")) {
        if (const auto old = byId.find(entry.attribute("levelId").as_int()); old != byId.end())
            _levels.remove_child(old->second);
        pugi::xml_node kept = _levels.append_copy(entry);
        if (!kept.attribute("own")) kept.append_attribute("own") = true; // somebody may have edited the file
    }
}

void LevelServer::write() const {
    pugi::xml_document own;
    pugi::xml_node root = own.append_child("levels");
    for (const pugi::xml_node& entry : _levels.children())
        if (entry.attribute("own")) root.append_copy(entry);
    Files::write(_ownFile, textOf(root));
}

std::string LevelServer::answer(const std::string& request) {
    try {
        load(); // somebody may have edited the file
        const std::string path = request.substr(0, request.find(" HTTP/"));
        const Form query = fieldsOf(path.substr(std::min(path.find('?') + 1, path.size())));
        const auto value = [&](const char* name) { return query.contains(name) ? query.at(name) : ""; };
        if (query.contains("check"))
            return value("check") == _settings.allLevelsCode ? getEverything() : refuse("Wrong code!");
        Form form = fieldsOf(request.substr(std::min(request.find("\r\n\r\n") + 4, request.size())));
        if (form["gameId"] != _settings.gameId) return refuse("Wrong game ID!");
        if (form["userId"].empty() && value("type") != "getAll") return refuse("User is undefined!");
        if (value("type") == "save") return save(form);
        if (value("type") == "removeOne") return removeOne(form);
        if (value("type") == "getAll") return getAll(form);
        return refuse("Unknown request!");
    } catch (const std::exception& error) {
        return refuse(error.what());
    }
}

std::string LevelServer::save(const Form& form) {
    pugi::xml_document level;
    if (!level.load_string(form.at("levelXML").c_str())) return refuse("Wrong level!");
    pugi::xml_node entry;
    if (form.contains("levelId")) {
        entry = _levels.find_child_by_attribute("levelId", form.at("levelId").c_str());
        if (!entry.child("level")) return refuse("No such level!");
        _levels.remove_child(entry);
    }
    int id = form.contains("levelId") ? std::stoi(form.at("levelId")) : 1;
    if (!form.contains("levelId"))
        for (const pugi::xml_node& other : _levels.children())
            id = std::max(id, other.attribute("levelId").as_int() + 1);
    entry = _levels.append_child("levelVal");
    entry.append_attribute("levelId") = id;
    entry.append_attribute("author") = form.at("userId").c_str();
    entry.append_attribute("isPrivate") = form.at("isPrivate").c_str();
    entry.append_attribute("own") = true;
    entry.append_copy(level.document_element());
    write();
    return reply("success", "Level saved", id);
}

std::string LevelServer::removeOne(const Form& form) {
    pugi::xml_node entry = _levels.find_child_by_attribute("levelId", form.at("levelId").c_str());
    if (!entry.remove_child("level")) return refuse("No such level!");
    if (!entry.attribute("own")) entry.append_attribute("own") = true; // or the game's would come back
    write();
    return reply("success", "Level removed");
}

// The player's private levels, or everybody's others; by their numbers.
std::string LevelServer::getAll(const Form& form) const {
    const bool isPrivate = form.at("isPrivate") == "1";
    std::vector<pugi::xml_node> found;
    for (const pugi::xml_node& entry : _levels.children())
        if (entry.child("level") && entry.attribute("isPrivate").as_bool() == isPrivate &&
            (!isPrivate || entry.attribute("author").value() == form.at("userId")))
            found.push_back(entry);
    const auto num = [](const pugi::xml_node& entry) { return entry.child("level").attribute("num").as_int(); };
    std::ranges::stable_sort(found, {}, num);

    const int count = std::stoi(form.at("levelsPerPage")), first = (std::stoi(form.at("pageNum")) - 1) * count;
    pugi::xml_document document;
    pugi::xml_node root = document.append_child("levels");
    root.append_attribute("status") = "success";
    root.append_attribute("count") = int(found.size());
    for (int i = std::max(first, 0); i < std::min(first + count, int(found.size())); ++i) root.append_copy(found[i]);
    return textOf(root);
}

std::string LevelServer::getEverything() const {
    pugi::xml_document document;
    pugi::xml_node root = document.append_child("levels");
    for (const pugi::xml_node& entry : _levels.children()) {
        if (!entry.child("level")) continue;
        pugi::xml_node level = root.append_copy(entry.child("level"));
        for (const char* name : {"levelId", "author"}) {
            level.remove_attribute(name);
            level.append_attribute(name) = entry.attribute(name).value();
        }
    }
    return textOf(root);
}
