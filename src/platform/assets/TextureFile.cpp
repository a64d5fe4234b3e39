#include "platform/assets/TextureFile.hpp"

#include "platform/files/Files.hpp"

#include <algorithm>
#include <cstring>
#include <stdexcept>
#include <zstd.h>

#define STB_IMAGE_IMPLEMENTATION
#define STB_IMAGE_STATIC
#define STBI_ONLY_PNG
#define STBI_ONLY_JPEG
#define STBI_NO_STDIO
#define STBI_MAX_DIMENSIONS 8192
#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wunused-function"
#include <stb/stb_image.h>
#pragma GCC diagnostic pop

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

Pixels decodePicture(const std::string& file, int largest) {
    Pixels pixels;
    int channels = 0;
    const auto* bytes = reinterpret_cast<const stbi_uc*>(file.data());
    if (stbi_info_from_memory(bytes, int(file.size()), &pixels.width, &pixels.height, &channels) &&
        std::max(pixels.width, pixels.height) > largest)
        throw std::runtime_error("the picture is too large");
    stbi_uc* data = stbi_load_from_memory(bytes, int(file.size()), &pixels.width, &pixels.height, &channels, 4);
    if (!data) throw std::runtime_error(std::string("no picture: ") + stbi_failure_reason());
    pixels.data.assign(data, data + size_t(pixels.width) * pixels.height * 4);
    stbi_image_free(data);
    for (size_t i = 0; i < pixels.data.size(); i += 4)
        for (size_t c = i; c < i + 3; ++c)
            pixels.data[c] = std::uint8_t((pixels.data[c] * pixels.data[i + 3] + 127) / 255);
    return pixels;
}
