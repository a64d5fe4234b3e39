#pragma once

// A fault in the art, with the file and, where there is one, the line that it stands in.

#include <filesystem>
#include <stdexcept>
#include <string>

struct ArtError : std::runtime_error {
    ArtError(const std::filesystem::path& file, const std::string& text)
        : std::runtime_error(file.string() + ": " + text) {}
    ArtError(const std::filesystem::path& file, int line, const std::string& text)
        : std::runtime_error(file.string() + ":" + std::to_string(line) + ": " + text) {}
};
