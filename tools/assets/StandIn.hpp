#pragma once

// Plain plates for what isn't drawn yet, so that the game can be played meanwhile.

#include "assets/ArtFolder.hpp"
#include "assets/AssetList.hpp"

void standInForPicture(ArtFolder& folder, const AssetEntry& entry, const std::filesystem::path& place);
void standInForMovie(ArtFolder& folder, const AssetEntry& entry, const std::filesystem::path& place);
