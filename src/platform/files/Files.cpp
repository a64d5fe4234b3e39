/*
 * Reads and replaces whole files, finds the game's folders through SDL and marks a folder as in
 * use. Readers get all of the content or an exception. write() leaves the old file alone until the
 * new content is on disk under another name, and a folder's lock lasts as long as its open handle.
 */
#include "platform/files/Files.hpp"

#include <SDL.h>
#include <cerrno>
#include <cstring>
#include <fcntl.h>
#include <fstream>
#include <stdexcept>
#include <sys/file.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

namespace fs = std::filesystem;

namespace Files {

fs::path installFolder() {
    char* path = SDL_GetBasePath();
    const fs::path folder = path ? path : ".";
    SDL_free(path);
    return folder;
}

fs::path playerFolder(const std::string& maker, const std::string& game) {
    char* path = SDL_GetPrefPath(maker.c_str(), game.c_str());
    if (!path) throw std::runtime_error(std::string("no folder for the player's data: ") + SDL_GetError());
    const fs::path folder = path;
    SDL_free(path);
    return folder;
}

std::string read(const fs::path& file) {
    std::ifstream in(file, std::ios::binary | std::ios::ate);
    // Opened at its end, the file tells its size. A folder may open as well, so it gets -1 like a
    // failed open; an empty file has 0 and gives an empty text.
    const std::streamoff size = fs::is_regular_file(file) && in ? std::streamoff(in.tellg()) : -1;
    std::string content(size_t(std::max<std::streamoff>(size, 0)), '\0');
    if (size < 0 || !in.seekg(0) || !in.read(content.data(), size))
        throw std::runtime_error("can't read " + file.string());
    return content;
}

MappedFile::MappedFile(const fs::path& file) {
#ifdef MAP_POPULATE
    constexpr int AT_ONCE = MAP_POPULATE; // all of it will be read
#else
    constexpr int AT_ONCE = 0;
#endif
    const int handle = ::open(file.c_str(), O_RDONLY | O_CLOEXEC);
    struct stat info {};
    void* start = MAP_FAILED;
    if (handle >= 0 && ::fstat(handle, &info) == 0)
        start = ::mmap(nullptr, size_t(info.st_size), PROT_READ, MAP_PRIVATE | AT_ONCE, handle, 0);
    // The mapping outlives the handle.
    if (handle >= 0) ::close(handle);
    if (start == MAP_FAILED) throw std::runtime_error("can't read " + file.string());
    _content = {static_cast<const char*>(start), size_t(info.st_size)};
}

MappedFile::~MappedFile() {
    ::munmap(const_cast<char*>(_content.data()), _content.size());
}

void write(const fs::path& file, std::string_view content) {
    const auto check = [&](bool done) {
        if (!done) throw std::runtime_error("can't write " + file.string() + ": " + std::strerror(errno));
    };
    // In the same folder, as a rename works only within one file system: a.json is written as
    // a.json.new first.
    const fs::path fresh = file.string() + ".new";
    const int handle = ::open(fresh.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
    check(handle >= 0);
    try {
        // The system may take less than offered: if 4096 of 10000 bytes go, the next round offers
        // the other 5904.
        while (!content.empty()) {
            const ssize_t count = ::write(handle, content.data(), content.size());
            if (count < 0 && errno == EINTR) continue;
            check(count > 0);
            content.remove_prefix(size_t(count));
        }
        // Before the rename, or a crash could leave the file's name on content that never reached
        // the disk.
        check(::fsync(handle) == 0);
    } catch (...) {
        ::close(handle);
        ::unlink(fresh.c_str());
        throw;
    }
    check(::close(handle) == 0);
    check(::rename(fresh.c_str(), file.c_str()) == 0);
}

// Where a folder can't be locked, everybody may have it.
FolderLock::FolderLock(const fs::path& folder) {
    std::error_code refused;
    fs::create_directories(folder, refused);
    // Closed on exec, or a program started from here would keep the lock alive.
    _folder = ::open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    _isTaken = _folder >= 0 && ::flock(_folder, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK;
}

FolderLock::~FolderLock() {
    if (_folder >= 0) ::close(_folder);
}

} // namespace Files
