/*
 * Reads a file into a string of exactly its size, and replaces a file by writing a neighbour first
 * and renaming it, so that a failed write leaves the old one whole.
 */
#include "assets/WholeFile.hpp"

#include "assets/ArtError.hpp"

#include <fstream>

namespace fs = std::filesystem;

std::string readWhole(const fs::path& file) {
    std::ifstream stream(file, std::ios::binary | std::ios::ate);
    if (!stream) throw ArtError(file, "can't be read");
    std::string bytes(size_t(stream.tellg()), '\0');
    stream.seekg(0);
    stream.read(bytes.data(), std::streamsize(bytes.size()));
    return bytes;
}

void writeWhole(const fs::path& file, std::string_view bytes) {
    fs::create_directories(file.parent_path());
    const fs::path fresh = file.string() + ".new";
    std::ofstream stream(fresh, std::ios::binary);
    stream.write(bytes.data(), std::streamsize(bytes.size()));
    stream.close();
    // Closing comes before this test, so bytes that fail at the last flush are noticed before the
    // rename.
    if (!stream) throw ArtError(file, "can't be written");
    fs::rename(fresh, file);
}
