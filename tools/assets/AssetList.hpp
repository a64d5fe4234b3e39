#pragma once

// What the game asks for by name: every atlas with its pictures, every library with its movies.

#include <filesystem>
#include <string>
#include <vector>

struct AssetEntry {
    std::string name;
    int width = 0, height = 0; // 0: none given
    bool isExact = false;
    std::string kind;  // image, movie, static, sample
    std::string needs; // what the code does with it, in words
    int line = 0;

    std::vector<std::string> labels() const; // that its movie must have, in order
};

struct LibraryList {
    std::string name, file; // the file's path in the installed game
    std::vector<AssetEntry> movies;
};

struct AtlasList {
    std::string name;
    std::vector<AssetEntry> pictures;
    std::vector<LibraryList> libraries;
};

struct AssetList {
    explicit AssetList(const std::filesystem::path& file);

    std::vector<AtlasList> atlases;
    std::vector<AssetEntry> single; // pictures in files of their own
};
