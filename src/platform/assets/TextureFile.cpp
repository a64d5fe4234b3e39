#include "platform/assets/TextureFile.hpp"

#include "platform/files/Files.hpp"

#include <algorithm>
#include <cstring>
#include <stdexcept>
#include <sys/mman.h>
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

namespace {

// A page takes megabytes: fetched from the system in its usual small pieces, they cost more time than the unpacking.
std::vector<std::uint8_t> roomFor(size_t size) {
    std::vector<std::uint8_t> room;
    room.reserve(size);
#ifdef MADV_HUGEPAGE
    constexpr size_t LARGE_PIECE = 2 << 20;
    const size_t start = (reinterpret_cast<size_t>(room.data()) + LARGE_PIECE - 1) / LARGE_PIECE * LARGE_PIECE;
    const size_t end = reinterpret_cast<size_t>(room.data()) + size;
    if (start < end) madvise(reinterpret_cast<void*>(start), end - start, MADV_HUGEPAGE); // refused: it is slower
#endif
    room.resize(size);
    return room;
}

} // namespace

Pixels readTexture(const std::filesystem::path& path) {
    constexpr int LARGEST = 8192;
    const Files::MappedFile file(path);
    const std::string_view bytes = file.content();
    std::uint32_t size[2] = {};
    if (bytes.size() > 12 && bytes.starts_with("FVT1")) std::memcpy(size, bytes.data() + 4, 8);
    Pixels pixels{int(size[0]), int(size[1]), {}};
    if (pixels.width < 1 || pixels.height < 1 || pixels.width > LARGEST || pixels.height > LARGEST)
        throw std::runtime_error(path.string() + ": no texture file");
    pixels.data = roomFor(size_t(pixels.width) * pixels.height * 4);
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
    const bool isOpaque = channels == 1 || channels == 3;
    if (isOpaque) return pixels;
    for (size_t i = 0; i < pixels.data.size(); i += 4)
        for (size_t c = i; c < i + 3; ++c)
            pixels.data[c] = std::uint8_t((pixels.data[c] * pixels.data[i + 3] + 127) / 255);
    return pixels;
}

std::shared_ptr<TexturePage> pageOfPicture(const std::string& file, int largest) {
    const Pixels pixels = decodePicture(file, largest);
    const auto decode = [file, largest] { return decodePicture(file, largest); };
    auto page = std::make_shared<TexturePage>(pixels.width, pixels.height, decode);
    page->upload(pixels);
    return page;
}
