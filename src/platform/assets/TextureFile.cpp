#include "platform/assets/TextureFile.hpp"

#include "platform/files/Files.hpp"

#include <algorithm>
#include <cstring>
#include <memory>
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

constexpr size_t HEAD = 12; // bytes

Pixels sizeIn(std::string_view bytes, const std::filesystem::path& path) {
    constexpr int LARGEST = 8192;
    std::uint32_t size[2] = {};
    if (bytes.size() > HEAD && bytes.starts_with("FVT2")) std::memcpy(size, bytes.data() + 4, 8);
    const Pixels pixels{int(size[0]), int(size[1]), {}};
    if (pixels.width < 1 || pixels.height < 1 || pixels.width > LARGEST || pixels.height > LARGEST)
        throw std::runtime_error(path.string() + ": no texture file");
    return pixels;
}

// Each pixel was stored as its difference from the one before, channel by channel. Answers the last one. Four at a time: they
// take a good part of a start.
std::uint32_t addUp(std::uint32_t* pixels, size_t count, std::uint32_t before = 0) {
    using Four = std::uint8_t __attribute__((vector_size(16)));
    const Four none{};
    Four last{}; // the one before, four times
    for (size_t i = 0; i < 16; i += 4) std::memcpy(reinterpret_cast<char*>(&last) + i, &before, 4);
    const auto add = [&](std::uint32_t* at, size_t size) {
        Four four{};
        std::memcpy(&four, at, size);
        four += __builtin_shufflevector(none, four, 0, 1, 2, 3, 16, 17, 18, 19, 20, 21, 22, 23, 24, 25, 26, 27);
        four += __builtin_shufflevector(none, four, 0, 1, 2, 3, 4, 5, 6, 7, 16, 17, 18, 19, 20, 21, 22, 23);
        four += last;
        std::memcpy(at, &four, size);
        last = __builtin_shufflevector(four, four, 12, 13, 14, 15, 12, 13, 14, 15, 12, 13, 14, 15, 12, 13, 14, 15);
    };
    const size_t rest = count % 4;
    for (size_t i = 0; i + 4 <= count; i += 4) add(pixels + i, 16);
    add(pixels + count - rest, rest * 4);
    std::memcpy(&before, &last, 4);
    return before;
}

Pixels halfOf(const Pixels& size) {
    return {(size.width + 1) / 2, (size.height + 1) / 2, {}};
}

// Two rows make one; the last pixel of an odd row counts twice.
void halve(const std::uint32_t* upper, const std::uint32_t* lower, int width, std::uint32_t* to) {
    constexpr std::uint32_t TWO_CHANNELS = 0xff00ff, HALF = 0x20002;
    for (int left = 0; left < width; left += 2) {
        const int right = std::min(left + 1, width - 1);
        const auto mean = [&](int shift) {
            std::uint32_t sum = HALF;
            for (const std::uint32_t pixel : {upper[left], upper[right], lower[left], lower[right]})
                sum += pixel >> shift & TWO_CHANNELS;
            return (sum >> 2 & TWO_CHANNELS) << shift;
        };
        *to++ = mean(0) | mean(8);
    }
}

// Unpacks two rows at a time: a small phone has no room for the whole.
bool unpackHalved(std::string_view packed, const Pixels& whole, Pixels& half) {
    const std::unique_ptr<ZSTD_DCtx, decltype(&ZSTD_freeDCtx)> context(ZSTD_createDCtx(), ZSTD_freeDCtx);
    std::vector<std::uint32_t> rows(size_t(whole.width) * 2);
    auto* to = reinterpret_cast<std::uint32_t*>(half.data.data());
    std::uint32_t last = 0;
    ZSTD_inBuffer in{packed.data(), packed.size(), 0};
    for (int y = 0; y < whole.height; y += 2, to += half.width) {
        const int count = std::min(2, whole.height - y);
        ZSTD_outBuffer out{rows.data(), size_t(whole.width) * size_t(count) * 4, 0};
        while (out.pos < out.size) {
            const size_t before = out.pos;
            if (ZSTD_isError(ZSTD_decompressStream(context.get(), &out, &in)) || out.pos == before) return false;
        }
        last = addUp(rows.data(), out.size / 4, last);
        halve(rows.data(), rows.data() + (count - 1) * whole.width, whole.width, to);
    }
    return true;
}

bool unpack(std::string_view packed, Pixels& pixels) {
    const size_t size = pixels.data.size();
    if (ZSTD_decompress(pixels.data.data(), size, packed.data(), packed.size()) != size) return false;
    addUp(reinterpret_cast<std::uint32_t*>(pixels.data.data()), size / 4);
    return true;
}

void lightUp(Pixels& pixels, const Pixels& light) {
    constexpr int WHOLE = 1 << 16;
    for (int y = 0; y < pixels.height; ++y) {
        const double place = std::max(0.0, (y + 0.5) * light.height / pixels.height - 0.5);
        const int upper = int(place), lower = std::min(upper + 1, light.height - 1);
        int color[4];
        for (int c = 0; c < 4; ++c) {
            const int first = light.data[size_t(upper * light.width * 4 + c)],
                      second = light.data[size_t(lower * light.width * 4 + c)];
            color[c] = int((first + (second - first) * (place - upper)) * WHOLE);
        }
        const int rest = WHOLE - color[3] / 255;
        std::uint8_t* row = pixels.data.data() + size_t(y) * pixels.width * 4;
        for (int i = 0; i < pixels.width * 4; ++i)
            row[i] = std::uint8_t((row[i] * rest + color[i % 4] + WHOLE / 2) / WHOLE);
    }
}

} // namespace

Pixels readTexture(const std::filesystem::path& path, bool isHalved, const std::filesystem::path& light) {
    const Files::MappedFile file(path);
    const std::string_view packed = file.content().substr(std::min(HEAD, file.content().size()));
    const Pixels whole = sizeIn(file.content(), path);
    Pixels pixels = isHalved ? halfOf(whole) : whole;
    pixels.data = roomFor(size_t(pixels.width) * pixels.height * 4);
    if (!(isHalved ? unpackHalved(packed, whole, pixels) : unpack(packed, pixels)))
        throw std::runtime_error(path.string() + ": broken texture file");
    if (!light.empty()) lightUp(pixels, readTexture(light));
    return pixels;
}

Pixels readTextureSize(const std::filesystem::path& path, bool isHalved) {
    const Pixels whole = sizeIn(Files::MappedFile(path).content(), path);
    return isHalved ? halfOf(whole) : whole;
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
