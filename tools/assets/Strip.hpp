#pragma once

// Shows frames of a movie side by side, drawn from the very keyframes that the game gets.

#include <filesystem>
#include <optional>

struct StripOptions {
    int frames = 12;
    std::optional<double> scale;
};

void drawStrip(const std::filesystem::path& movie, const std::filesystem::path& output, const StripOptions& options);
