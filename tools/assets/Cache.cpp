/*
 * Keeps drawn limb pictures on disk under a name hashed from their key, so that a later run with
 * the same key unpacks them instead of drawing. PictureCache::get notes the names it was asked
 * for, and forgetOthers deletes the files under other names, so it has to come after the last get.
 * The pack function is separate and squeezes bytes harder and slower than the cache does.
 */
#include "assets/Cache.hpp"

#include "assets/WholeFile.hpp"

#include <cstring>
#include <thread>
#include <zstd.h>

namespace fs = std::filesystem;

// The last chunk is filled up with zeros, so the length goes into the start value: "a" and "a"
// followed by a zero byte would otherwise hash alike.
std::string hashOf(std::string_view bytes) {
    uint64_t first = 0x9e3779b97f4a7c15 ^ bytes.size(), second = 0xc2b2ae3d27d4eb4f;
    for (size_t at = 0; at < bytes.size(); at += 8) {
        uint64_t chunk = 0;
        std::memcpy(&chunk, bytes.data() + at, std::min<size_t>(8, bytes.size() - at));
        first = (first ^ chunk) * 0xff51afd7ed558ccd;
        first ^= first >> 32;
        second = (second + chunk) * 0xc4ceb9fe1a85ec53;
        second ^= second >> 29;
    }
    char text[33];
    std::snprintf(text, sizeof text, "%016llx%016llx", static_cast<unsigned long long>(first * 0xff51afd7ed558ccd),
                  static_cast<unsigned long long>(second ^ first));
    return text;
}

std::string pack(std::string_view bytes) {
    const std::unique_ptr<ZSTD_CCtx, decltype(&ZSTD_freeCCtx)> context(ZSTD_createCCtx(), ZSTD_freeCCtx);
    ZSTD_CCtx_setParameter(context.get(), ZSTD_c_compressionLevel, 17);
    ZSTD_CCtx_setParameter(context.get(), ZSTD_c_minMatch, 6); // or the game takes longer to unpack it
    ZSTD_CCtx_setParameter(context.get(), ZSTD_c_nbWorkers, int(std::thread::hardware_concurrency())); // if it can
    std::string result(ZSTD_compressBound(bytes.size()), '\0');
    const size_t size = ZSTD_compress2(context.get(), result.data(), result.size(), bytes.data(), bytes.size());
    if (ZSTD_isError(size)) throw std::runtime_error(std::string("zstd: ") + ZSTD_getErrorName(size));
    result.resize(size);
    return result;
}

LimbPicture PictureCache::get(const std::string& key, const std::function<LimbPicture()>& draw) {
    const std::string name = hashOf(key);
    {
        // The lock covers the set and not the slow drawing below, so several threads can draw at
        // once.
        std::lock_guard lock(_mutex);
        _used.insert(name);
    }
    const fs::path file = _folder / name;
    int32_t head[4];
    if (exists(file)) {
        const std::string bytes = readWhole(file);
        if (bytes.size() > sizeof head) {
            std::memcpy(head, bytes.data(), sizeof head);
            LimbPicture part{Picture(head[0], head[1]), head[2], head[3]};
            const size_t size = part.picture.pixels.size() * 4;
            // A file that doesn't unpack to exactly the size its head promises counts as absent:
            // it is drawn again and overwritten.
            if (ZSTD_decompress(part.picture.pixels.data(), size, bytes.data() + sizeof head,
                                bytes.size() - sizeof head) == size)
                return part;
        }
    }
    LimbPicture part = draw();
    head[0] = part.picture.width, head[1] = part.picture.height, head[2] = part.x, head[3] = part.y;
    std::string packed(ZSTD_compressBound(part.picture.pixels.size() * 4), '\0');
    packed.resize(
        ZSTD_compress(packed.data(), packed.size(), part.picture.pixels.data(), part.picture.pixels.size() * 4, 1));
    writeWhole(file, std::string(reinterpret_cast<char*>(head), sizeof head) + packed);
    return part;
}

void PictureCache::forgetOthers() {
    if (!exists(_folder)) return;
    for (const auto& entry : fs::directory_iterator(_folder))
        if (!_used.contains(entry.path().filename())) fs::remove(entry.path());
}
