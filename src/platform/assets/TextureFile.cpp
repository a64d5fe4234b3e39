#include "platform/assets/TextureFile.hpp"

#include "platform/files/Files.hpp"

#include <cstring>
#include <stdexcept>
#include <zstd.h>

Pixels readTexture(const std::filesystem::path& path) {
    constexpr int LARGEST = 8192;
    const std::string bytes = Files::read(path);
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
