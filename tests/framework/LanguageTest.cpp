/*
 * Checks the lookup of texts by id, first with a small made-up file, then with the real one
 * against the ids that the sources ask for. Both tests share the texts that read() stores and the
 * function current, which chooses the language. The first test must run first, as it also asks
 * before anything has been read.
 */
#include "framework/Language.hpp"

#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <regex>

using namespace Language;

namespace {

std::string contentOf(const std::filesystem::path& path) {
    std::ifstream in(path);
    return {std::istreambuf_iterator<char>(in), {}};
}

TEST(LanguageTest, GivesTextsInThePlayersLanguage) {
    EXPECT_EQ(getText("moves"), "NOT INITIALIZED");
    EXPECT_EQ(getTextByLanguage("moves", 0), "");
    EXPECT_THROW(read("<LocalisedText><textItem"), std::runtime_error);

    read("\xef\xbb\xbf<LocalisedText>"
         "<textItem identifier=\"moves\"><eng>[x] of [y], [x]!</eng><ger>\n\n un\ndeux \n</ger><dut/></textItem>"
         "<textItem identifier=\"moves\"><eng>second</eng></textItem></LocalisedText>");
    EXPECT_EQ(getText("moves"), "[x] of [y], [x]!");
    EXPECT_EQ(getText("moves", "3"), "3 of [y], 3!");
    // The first insert gives "[y] of [y], [y]!", in which the second replaces each [y].
    EXPECT_EQ(getText("moves", "[y]", "[x]"), "[x] of [x], [x]!"); // the first insert goes in first
    EXPECT_EQ(getText("none"), "_ERROR_none");

    int language = 2; // French, written in the element "ger"
    current = [&] { return language; };
    EXPECT_EQ(getText("moves"), "un\ndeux");
    language = 7;
    EXPECT_EQ(getText("moves"), "no text");
    EXPECT_EQ(getTextByLanguage("moves", 2), "un\ndeux");
    EXPECT_EQ(getTextByLanguage("none", 2), "_ERROR_");
    // The function set above refers to a local variable, so it must be replaced before the test
    // returns.
    current = [] { return 0; };
}

// A misspelt id would only be seen by whoever opens that window.
TEST(LanguageTest, HasEveryTextThatTheCodeAsksFor) {
    const std::filesystem::path root = PROJECT_ROOT;
    read(contentOf(root / "art/texts/localization.xml"));
    // Finds only an id written as a literal on the line of its call; the comma or bracket after it
    // leaves out ids that are put together with +.
    const std::regex comment("\\s*//.*"), call("getText(?:ByLanguage)?\\(\"([^\"]+)\"[,)]");
    int calls = 0;
    for (const auto& file : std::filesystem::recursive_directory_iterator(root / "src")) {
        if (!file.is_regular_file()) continue;
        std::ifstream code(file.path());
        for (std::string line; std::getline(code, line);) {
            if (std::regex_match(line, comment)) continue;
            for (std::sregex_iterator id(line.begin(), line.end(), call), end; id != end; ++id, ++calls)
                EXPECT_FALSE(getText((*id)[1]).starts_with("_ERROR_")) << file.path() << ": " << (*id)[1];
        }
    }
    // A search that finds no call would otherwise pass.
    EXPECT_GT(calls, 0);
}

} // namespace
