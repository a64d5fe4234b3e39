#pragma once

// What earlier runs made, found again by what it was made from.

#include "assets/Drawing.hpp"

#include <filesystem>
#include <functional>
#include <mutex>
#include <set>
#include <string>

// 32 hexadecimal digits that change with the bytes.
std::string hashOf(std::string_view bytes);

// Drawn pictures of one atlas. Those that a run doesn't ask for are thrown away at its end.
class PictureCache {
public:
    explicit PictureCache(std::filesystem::path folder) : _folder(std::move(folder)) {}

    LimbPicture get(const std::string& key, const std::function<LimbPicture()>& draw);
    void forgetOthers();

private:
    std::filesystem::path _folder;
    std::mutex _mutex;
    std::set<std::string> _used;
};

// Packs with zstd, on all cores.
std::string pack(std::string_view bytes);
