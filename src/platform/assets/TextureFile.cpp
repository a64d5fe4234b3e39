#include "platform/assets/TextureFile.hpp"

#include <cstring>
#include <fstream>
#include <stdexcept>
#include <zstd.h>

std::string readFile(const std::filesystem::path& path) {
    std::ifstream in(path, std::ios::binary | std::ios::ate);
    const std::streamoff size = in ? std::streamoff(in.tellg()) : -1;
    std::string bytes(size_t(std::max<std::streamoff>(size, 0)), '\0');
    if (size < 0 || !in.seekg(0) || (size && !in.read(bytes.data(), size)))
        throw std::runtime_error(path.string() + ": can't be read");
    return bytes;
}

Pixels readTexture(const std::filesystem::path& path) {
    constexpr int LARGEST = 8192;
    const std::string bytes = readFile(path);
    std::uint32_t size[2] = {};
    if (bytes.size() > 12 && bytes.starts_with("FVT1")) std::memcpy(size, bytes.data() + 4, 8);
    Pixels pixels{int(size[0]), int(size[1]), {}};
    if (pixels.width < 1 || pixels.height < 1 || pixels.width > LARGEST || pixels.height > LARGEST)
        throw std::runtime_error(path.string() + ": no texture file");
    pixels.data.resize(size_t(pixels.width) * pixels.height * 4);
    if (ZSTD_decompress(pixels.data.data(), pixels.data.size(), bytes.data() + 12, bytes.size() - 12) !=
        pixels.data.size())
        throw std::runtime_error(path.string() + ": broken texture file");
    return pixels;
}
