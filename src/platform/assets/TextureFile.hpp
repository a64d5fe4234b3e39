#pragma once

// Pictures as files. The game's own pages are "FVT1", width and height (32 bits, little end first), then the rows, packed
// with zstd; what comes from servers is PNG or JPEG.

#include "platform/display/Texture.hpp"

#include <filesystem>

Pixels readTexture(const std::filesystem::path& path); // throws, naming the path
// PNG or JPEG by its content. Throws, also for one with a longer side than that, before it takes any room.
Pixels decodePicture(const std::string& file, int largest = 8192);
// The same as a page, uploaded. It keeps the file for a renderer that has lost it.
std::shared_ptr<TexturePage> pageOfPicture(const std::string& file, int largest = 8192);
