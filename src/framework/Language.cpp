/*
 * Reads the localisation XML into a table from id to one text per language, and answers look-ups
 * from it. The language numbers are indexes into NAMES, and numberFor() finds one from the
 * system's preferences. Until read() has filled the table, getText() gives a fixed notice and
 * getTextByLanguage() an empty string.
 */
#include "framework/Language.hpp"

#include <array>
#include <pugixml.hpp>
#include <stdexcept>
#include <string_view>
#include <unordered_map>

namespace {

// The element of the file that holds each language of NAMES. Most are named after another one: German stands in <ukr>.
constexpr const char* ELEMENTS[] = {"eng", "ukr", "ger", "fra", "esp", "por", "ita", "dut", "swe", "dan", "nor"};

// How systems name them.
constexpr const char* CODES[] = {"en", "de", "fr", "es", "pt", "it", "nl", "uk", "sv", "da", "nb"};

// The three lists share one index, so a new language goes to the same place in each. This checks
// their lengths only, not their order.
static_assert(std::size(ELEMENTS) == std::size(Language::NAMES) && std::size(CODES) == std::size(Language::NAMES));

using Texts = std::array<std::string, std::size(ELEMENTS)>;
std::unordered_map<std::string, Texts> table;

// A text of nothing but blanks becomes empty, which textOf() later shows as "no text".
std::string trimmed(std::string_view text) {
    constexpr const char* BLANKS = " \t\r\n";
    const size_t begin = text.find_first_not_of(BLANKS);
    if (begin == std::string_view::npos) return {};
    return std::string(text.substr(begin, text.find_last_not_of(BLANKS) + 1 - begin));
}

void replaceAll(std::string& text, std::string_view mark, const std::string& insert) {
    // The search goes on behind the inserted text. By default [x] is replaced by "[x]" itself, and
    // searching from the same place again would never end.
    for (size_t at = 0; (at = text.find(mark, at)) != std::string::npos; at += insert.size())
        text.replace(at, mark.size(), insert);
}

std::string textOf(const Texts& texts, int language) {
    // at() throws for a number outside the list; a negative one becomes a huge index and throws as
    // well.
    const std::string& text = texts.at(size_t(language));
    return text.empty() ? "no text" : text;
}

} // namespace

int Language::numberFor(const std::vector<std::string>& preferred) {
    for (size_t i = 0; i < std::size(CODES) && !preferred.empty(); ++i)
        if (preferred[0].starts_with(CODES[i])) return int(i);
    return 0;
}

void Language::read(const std::string& xml) {
    pugi::xml_document document;
    if (const auto result = document.load_string(xml.c_str()); !result)
        throw std::runtime_error("localization.xml: " + std::string(result.description()) + " at byte " +
                                 std::to_string(result.offset));
    // Emptied only after the parsing has succeeded, so a broken file leaves the earlier texts in
    // place.
    table.clear();
    for (const pugi::xml_node item : document.document_element().children("textItem")) {
        Texts texts;
        for (size_t i = 0; i < texts.size(); ++i) texts[i] = trimmed(item.child_value(ELEMENTS[i]));
        table.emplace(item.attribute("identifier").value(), std::move(texts)); // the first of two stays
    }
}

bool Language::isRead() {
    return !table.empty();
}

std::string Language::getText(const std::string& id, const std::string& x, const std::string& y) {
    if (!isRead()) return "NOT INITIALIZED";
    const auto it = table.find(id);
    if (it == table.end()) return "_ERROR_" + id;
    std::string text = textOf(it->second, current());
    // [x] goes first, so a [y] inside the text given for x is replaced in the next step too.
    replaceAll(text, "[x]", x);
    replaceAll(text, "[y]", y);
    return text;
}

std::string Language::getTextByLanguage(const std::string& id, int language) {
    if (!isRead()) return "";
    const auto it = table.find(id);
    return it == table.end() ? "_ERROR_" : textOf(it->second, language);
}
