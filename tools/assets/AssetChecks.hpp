#pragma once

// Whether a drawing or a movie is what the list asks for.

#include "assets/AssetList.hpp"
#include "assets/Recipe.hpp"

// Kind, labels and their order, and the frames that the board's own times count on.
void checkMovie(const AssetEntry& entry, const Recipe& recipe, std::vector<std::string>& faults);

// The code relies on some sizes. The list may allow another one: "may be drawn at 320 x 320".
bool hasSize(const Drawing& drawing, const AssetEntry& entry);
