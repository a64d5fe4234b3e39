// Watches over the translations: a text that lacks a language, an insert, a line or a letter of the game's fonts
// would otherwise show only to players of that language.

#include <algorithm>
#include <fstream>
#include <gtest/gtest.h>
#include <iterator>
#include <pugixml.hpp>
#include <set>
#include <stdexcept>
#include <string>
#include <vector>

namespace {

const std::string ROOT = PROJECT_ROOT;

pugi::xml_document loadTexts() {
    pugi::xml_document document;
    const pugi::xml_parse_result result = document.load_file((ROOT + "/art/texts/localization.xml").c_str());
    if (!result) throw std::runtime_error(std::string("localization.xml: ") + result.description());
    return document;
}

// The elements of all texts: each text needs every one.
std::set<std::string> languages(const pugi::xml_document& document) {
    std::set<std::string> names;
    for (const pugi::xml_node item : document.document_element().children("textItem"))
        for (const pugi::xml_node text : item) names.insert(text.name());
    return names;
}

std::vector<std::string> inserts(const std::string& text) {
    std::vector<std::string> found;
    for (const char* mark : {"[x]", "[y]", "{0}"})
        for (size_t at = text.find(mark); at != std::string::npos; at = text.find(mark, at + 1)) found.push_back(mark);
    return found;
}

// One string for each letter, since a letter can take several bytes.
std::set<std::string> letters(const std::string& text) {
    std::set<std::string> found;
    for (size_t begin = 0; begin < text.size();) {
        size_t end = begin + 1;
        while (end < text.size() && (static_cast<unsigned char>(text[end]) & 0xC0) == 0x80) ++end;
        found.insert(text.substr(begin, end - begin));
        begin = end;
    }
    return found;
}

TEST(Texts, everyTextIsWholeInEveryLanguage) {
    const pugi::xml_document document = loadTexts();
    const std::set<std::string> elements = languages(document);
    std::set<std::string> identifiers;

    for (const pugi::xml_node item : document.document_element().children("textItem")) {
        const std::string identifier = item.attribute("identifier").value();
        EXPECT_FALSE(identifier.empty());
        EXPECT_TRUE(identifiers.insert(identifier).second) << identifier << " stands there twice";

        const std::string english = item.child_value("eng");
        for (const std::string& element : elements) {
            const std::string text = item.child_value(element.c_str());
            const std::string place = identifier + ", " + element + ": " + text;
            EXPECT_FALSE(text.empty()) << place;
            EXPECT_EQ(inserts(text), inserts(english)) << place;
            EXPECT_EQ(std::count(text.begin(), text.end(), '\n'), std::count(english.begin(), english.end(), '\n'))
                << place;
        }
    }
    EXPECT_FALSE(identifiers.empty());
}

TEST(Texts, fontsHaveEveryLetter) {
    std::ifstream file(ROOT + "/art/fonts/letters.txt", std::ios::binary);
    const std::set<std::string> drawn = letters({std::istreambuf_iterator<char>(file), {}});
    ASSERT_FALSE(drawn.empty());

    const pugi::xml_document document = loadTexts();
    const std::set<std::string> elements = languages(document);
    for (const pugi::xml_node item : document.document_element().children("textItem"))
        for (const std::string& element : elements)
            for (const std::string& letter : letters(item.child_value(element.c_str())))
                EXPECT_TRUE(drawn.count(letter)) << item.attribute("identifier").value() << ", " << element << ": no \""
                                                 << letter << "\" in letters.txt";
}

} // namespace
