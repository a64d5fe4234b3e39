#pragma once

// Pictures as files. The game's own pages are "FVT2", width and height (32 bits, little end first), then the rows, packed
// with zstd; each pixel, channel by channel, is the difference from the one before. What comes from servers is PNG or JPEG.

#include "platform/display/Texture.hpp"

#include <filesystem>

// Throws, naming the path. At half the size, each pixel is the mean of four. Light is another file, whose first column is laid
// over the whole picture.
Pixels readTexture(const std::filesystem::path& path, bool isHalved = false, const std::filesystem::path& light = {});
Pixels readTextureSize(const std::filesystem::path& path, bool isHalved = false); // without the pixels themselves
// PNG or JPEG by its content. Throws, also for one with a longer side than that, before it takes any room.
Pixels decodePicture(const std::string& file, int largest = 8192);
// The same as a page, uploaded. It keeps the file for a renderer that has lost it.
std::shared_ptr<TexturePage> pageOfPicture(const std::string& file, int largest = 8192);
