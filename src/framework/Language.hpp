#pragma once

// All texts of the game by id, in eleven languages.

#include <functional>
#include <string>
#include <vector>

namespace Language {

// In the order of the languages' numbers, with the names that the players' language switches know them by.
constexpr const char* NAMES[] = {"eng", "ger", "fra", "esp", "por", "ita", "dut", "ukr", "swe", "dan", "nor"};

// The number of the language for those that a player prefers, as systems name them (de-AT); English for all others.
int numberFor(const std::vector<std::string>& preferred);

void read(const std::string& xml); // the localisation file; throws when it isn't XML
bool isRead();

// The number of the player's language. The application points it at the save data.
inline std::function<int()> current = [] { return 0; };

// In the player's language, with what stands for [x] and [y] in it. An unknown id gives "_ERROR_" and the id.
std::string getText(const std::string& id, const std::string& x = "[x]", const std::string& y = "[y]");
std::string getTextByLanguage(const std::string& id, int language);

} // namespace Language

using Language::getText;
