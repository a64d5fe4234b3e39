#pragma once

// Previews for those who draw: many pictures side by side, each with its name and size.

#include <filesystem>
#include <optional>
#include <vector>

struct SheetOptions {
    std::optional<double> scale; // of the design size; without it large pictures are made to fit
    bool limbs = false;          // also each limb on its own, its joint marked
};

// Prints what is wrong with the drawings; true when nothing is.
bool drawSheet(const std::vector<std::filesystem::path>& sources, const std::filesystem::path& output,
               const SheetOptions& options);
