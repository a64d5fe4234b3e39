#include "rules/levels/LevelsFile.hpp"

#include "rules/levels/LevelCheck.hpp"
#include "rules/levels/XML2LevelDataParser.hpp"

std::unique_ptr<LevelsFile> LevelsFile::read(std::string_view text) {
    std::unique_ptr<LevelsFile> file(new LevelsFile);
    if (!file->_document.load_buffer(text.data(), text.size())) return nullptr;
    for (const pugi::xml_node& level : file->_document.document_element().children("level"))
        file->_byNum.emplace(level.attribute("num").as_int(), level);
    return file;
}

std::optional<LevelData> LevelsFile::getLevelByNum(int num, std::vector<std::string>& problems) const {
    const auto level = _byNum.find(num);
    if (level == _byNum.end()) return {};
    LevelData data = XML2LevelDataParser::parseLevel(level->second, problems);
    if (isPlayable(data)) return data;
    problems.push_back("level " + std::to_string(num) + ": not playable");
    return {};
}

std::string LevelsFile::count() const {
    return _document.document_element().attribute("count").value();
}

std::optional<LevelServerList> LevelServerList::read(std::string_view text, std::vector<std::string>& problems) {
    pugi::xml_document document;
    if (!document.load_buffer(text.data(), text.size())) return {};
    const pugi::xml_node root = document.document_element();
    if (std::string_view(root.attribute("status").value()) == "error") return {};

    LevelServerList list{.count = root.attribute("count").as_int()};
    for (const pugi::xml_node& entry : root.children("levelVal")) {
        LevelData level = XML2LevelDataParser::parseLevel(entry.child("level"), problems);
        level.id = entry.attribute("levelId").as_int();
        level.author = entry.attribute("author").value();
        level.completedByUser = entry.attribute("completedByUser").as_int();
        level.completedTotal = entry.attribute("totalCompleted").as_int();
        list.levels.push_back(std::move(level));
    }
    return list;
}
