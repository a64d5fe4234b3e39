#pragma once

// Makes everything that the game loads out of the art folder; what hasn't changed stays.

#include <filesystem>

struct BuildOptions {
    std::filesystem::path art, output; // the output is the game's folder: assets/ comes into it
    bool isDraft = false;              // what is missing or broken gets a stand-in
};

bool buildArt(const BuildOptions& options); // false: something is missing or wrong, and named
