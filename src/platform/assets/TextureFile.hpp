#pragma once

// Pages of pictures on disk: "FVT1", width and height (32 bits, little end first), then the rows, packed with zstd.

#include "platform/display/Texture.hpp"

#include <filesystem>

Pixels readTexture(const std::filesystem::path& path); // throws, naming the path
