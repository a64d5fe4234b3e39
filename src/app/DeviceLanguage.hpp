#pragma once

#include <string>
#include <vector>

// The number of the game's language for the player's preferred ones, as systems name them (de-AT); English for all others.
int deviceLanguage(const std::vector<std::string>& preferred);
