#pragma once

// Whole files, and the folders in which the game finds its own and the player's.

#include <filesystem>
#include <stdexcept>
#include <string>

namespace Files {

std::filesystem::path installFolder(); // where the program lies, with the packaged files beside it
std::filesystem::path playerFolder(const std::string& maker, const std::string& game); // made when missing

std::string read(const std::filesystem::path& file); // throws, with the path
// Hands the content on; what is wrong with it is thrown with the path, too.
template <class F> auto read(const std::filesystem::path& file, F&& use) {
    std::string content = read(file);
    try {
        return use(std::move(content));
    } catch (const std::exception& error) {
        throw std::runtime_error(file.string() + ": " + error.what());
    }
}
// A file's content, used where the system holds it. The constructor throws, with the path.
class MappedFile {
public:
    explicit MappedFile(const std::filesystem::path& file);
    MappedFile(const MappedFile&) = delete;
    ~MappedFile();
    std::string_view content() const { return _content; }

private:
    std::string_view _content;
};
// New file, flush, rename: after a crash there is the old content or the new one, never a part. Throws, with the path.
void write(const std::filesystem::path& file, std::string_view content);

// One program at a time has a folder; it is free again when that ends, however it ends.
class FolderLock {
public:
    explicit FolderLock(const std::filesystem::path& folder);
    FolderLock(const FolderLock&) = delete;
    ~FolderLock();
    bool isTaken() const { return _isTaken; } // by another one

private:
    int _folder = -1;
    bool _isTaken = false;
};

} // namespace Files
