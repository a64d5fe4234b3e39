#pragma once

// The drawings and movies that one atlas can use: its own folder, then the shared drawings.

#include "assets/Drawing.hpp"

#include <filesystem>
#include <map>
#include <memory>
#include <mutex>
#include <string>

// The folder that holds the shared definitions: above the file, else the project's own.
std::filesystem::path artFolderOf(const std::filesystem::path& file);

class ArtFolder {
public:
    ArtFolder(const std::filesystem::path& art, const std::string& atlas, const std::string& sharedDefs);

    // Files from elsewhere, in place of those that aren't drawn yet.
    void useDrawing(const std::string& name, const std::filesystem::path& file);
    void useMovie(const std::string& name, const std::filesystem::path& file) { _movies[name] = file; }

    // The file's name without its ending, from the atlas folder on ("parts/halo") or "shared/…".
    // A name without a folder is found in the folders below too, if only one has it. Empty: there is none.
    std::string findDrawing(const std::string& name) const;
    const Drawing& drawing(const std::string& name) const; // under the name that findDrawing gives
    // Movies go by their file's name alone.
    bool hasMovie(const std::string& name) const { return _movies.contains(name); }
    std::filesystem::path movieFile(const std::string& name) const { return _movies.at(name); }

private:
    using Files = std::map<std::string, std::filesystem::path>;

    void add(const std::filesystem::path& folder, const std::string& prefix);

    const std::string& _sharedDefs;
    Files _drawings, _movies;
    mutable std::mutex _mutex;
    mutable std::map<std::string, std::unique_ptr<Drawing>> _loaded;
};
