#pragma once

// Files read and written at once. What goes wrong is an ArtError with the file's name.

#include <filesystem>
#include <string>

std::string readWhole(const std::filesystem::path& file);
void writeWhole(const std::filesystem::path& file, std::string_view bytes); // new file, then renamed
