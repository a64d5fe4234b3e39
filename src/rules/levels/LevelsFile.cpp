#include "rules/levels/LevelsFile.hpp"

#include "rules/levels/LevelCheck.hpp"
#include "rules/levels/XML2LevelDataParser.hpp"

#include <algorithm>
#include <cstdlib>
#include <pugixml.hpp>

namespace {

constexpr std::string_view LEVEL = "<level"; // and a blank: the list around them is called levels

// The value of an attribute in the tag that begins there; empty when it has none of that name.
std::string attribute(std::string_view text, std::size_t tag, const char* name) {
    const std::string head(text.substr(tag, text.find('>', tag) - tag));
    pugi::xml_document document; // what was read before the tag breaks off counts
    document.load_string((head + "/>").c_str());
    return document.document_element().attribute(name).value();
}

void blankComments(std::string& text) { // an older drawing may stand there
    static constexpr std::string_view END = "-->";
    for (std::size_t at = text.find("<!--"); at != text.npos; at = text.find("<!--", at)) {
        const std::size_t end = text.find(END, at);
        if (end == text.npos) return;
        std::fill(text.begin() + at, text.begin() + end + END.size(), ' ');
    }
}

} // namespace

std::unique_ptr<LevelsFile> LevelsFile::read(std::string text) {
    blankComments(text);
    std::unique_ptr<LevelsFile> file(new LevelsFile);
    file->_text = std::move(text);
    const std::string_view all = file->_text;
    for (std::size_t at = all.find(LEVEL); at != all.npos; at = all.find(LEVEL, at + 1)) {
        if (all.find_first_of(" \t\r\n", at) != at + LEVEL.size()) continue;
        file->_byNum.emplace(std::atoi(attribute(all, at, "num").c_str()), at);
    }
    const std::string_view end = all.find("<levels") == all.npos ? "</level>" : "</levels>"; // or it breaks off before
    return file->_byNum.empty() || all.rfind(end) == all.npos ? nullptr : std::move(file);
}

bool LevelsFile::isXML(std::string_view text) {
    pugi::xml_document document;
    return bool(document.load_buffer(text.data(), text.size()));
}

std::optional<LevelData> LevelsFile::getLevelByNum(int num, std::vector<std::string>& problems) const {
    const auto found = _byNum.find(num);
    if (found == _byNum.end()) return {};
    static constexpr std::string_view END = "</level>";
    const std::size_t end = _text.find(END, found->second);
    pugi::xml_document document;
    if (end != _text.npos && document.load_buffer(_text.data() + found->second, end + END.size() - found->second)) {
        LevelData data = XML2LevelDataParser::parseLevel(document.document_element(), problems);
        if (isPlayable(data)) return data;
    }
    problems.push_back("level " + std::to_string(num) + ": not playable");
    return {};
}

std::string LevelsFile::count() const {
    const std::size_t root = _text.find("<levels");
    return root == _text.npos ? "" : attribute(_text, root, "count");
}
