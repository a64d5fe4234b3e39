/*
 * Packs pictures into one texture page and writes it with a JSON list of their places. add
 * collects the pictures and joins equal ones, arrange tries page widths and settles the places,
 * and place, filled and write depend on its result. The page keeps pointers to the pictures, not
 * copies, so they must stay alive and unmoved until write is done.
 */
#include "assets/Page.hpp"

#include "assets/Cache.hpp"
#include "assets/WholeFile.hpp"

#include <algorithm>
#include <cstring>
#include <nlohmann/json.hpp>
#define STB_RECT_PACK_IMPLEMENTATION
#include <stb/stb_rect_pack.h>
#include <stdexcept>

namespace {

// The edge of each picture is repeated around it, so that smoothing finds nothing of the neighbour: two pixels, one of
// which is left when the game halves the page for a small screen. All places are even for the same reason.
constexpr int EDGE = 2;
constexpr int LARGEST = 4096;

// Rounded up to even, with the edge on both sides: 7 pixels take 8 + 4 = 12, and so do 8.
int slotSize(int size) {
    return (size + 1) / 2 * 2 + 2 * EDGE;
}

} // namespace

void Page::add(const std::string& name, const Picture& picture) {
    // The width is part of the key because the hash sees only a run of pixels: 2 x 6 and 3 x 4 of
    // one colour would be the same.
    const std::string key = hashOf({reinterpret_cast<const char*>(picture.pixels.data()), picture.pixels.size() * 4}) +
                            std::to_string(picture.width);
    auto it = _byPixels.find(key);
    if (it == _byPixels.end()) {
        it = _byPixels.insert({key, _spots.size()});
        _spots.push_back({&picture});
    }
    if (!_names.insert({name, it->second}).second)
        throw std::runtime_error(_name + ": \"" + name + "\" is on the page twice");
}

// The height that this width needs; 0 when the page would be too large.
int Page::arrange(int width) {
    // A page without pictures still gets a height, as 0 stands for failure.
    if (_spots.empty()) return 4;
    std::vector<stbrp_node> nodes(width);
    stbrp_context context;
    stbrp_init_target(&context, width, LARGEST, nodes.data(), width);
    std::vector<stbrp_rect> slots;
    for (size_t i = 0; i < _spots.size(); ++i)
        slots.push_back({int(i), slotSize(_spots[i].picture->width), slotSize(_spots[i].picture->height)});
    if (!stbrp_pack_rects(&context, slots.data(), int(slots.size()))) return 0;
    int height = 4;
    for (const stbrp_rect& slot : slots) {
        // The place is that of the picture itself, inside its edge.
        _spots[slot.id].x = slot.x + EDGE, _spots[slot.id].y = slot.y + EDGE;
        height = std::max(height, slot.y + slot.h);
    }
    // Up to a multiple of four: 130 becomes 132.
    return (height + 3) & ~3;
}

void Page::arrange() {
    int best = 0;
    int64_t area = INT64_MAX;
    for (int width = 64; width <= LARGEST; width *= 2) {
        const int height = arrange(width);
        // Of two equal areas the first, narrower one stays.
        if (height == 0 || int64_t(width) * height >= area) continue;
        best = width, area = int64_t(width) * height;
    }
    if (best == 0)
        throw std::runtime_error("atlas " + _name + " doesn't fit on one page of " + std::to_string(LARGEST) + " x " +
                                 std::to_string(LARGEST) + ". Largest: " + largest());
    // Arranged once more, since the spots hold the places of the last width that fitted, which
    // needn't be the best.
    _width = best, _height = arrange(best);
}

std::string Page::largest() const {
    std::vector<std::pair<int, std::string>> sizes;
    int64_t sum = 0;
    for (const Spot& spot : _spots) sum += int64_t(spot.picture->width) * spot.picture->height;
    // Goes by names, so a shared picture is listed under each of them, while the sum counts it
    // once.
    for (const auto& [name, spot] : _names)
        sizes.push_back({_spots[spot].picture->width * _spots[spot].picture->height, name});
    std::sort(sizes.rbegin(), sizes.rend());
    std::string text;
    for (size_t i = 0; i < std::min<size_t>(12, sizes.size()); ++i) {
        const Picture& picture = *_spots[_names.at(sizes[i].second)].picture;
        text += sizes[i].second + " " + std::to_string(picture.width) + "x" + std::to_string(picture.height) + ", ";
    }
    // Cuts to one decimal before printing: 23456789 gives 234, then 23.4.
    return text + "in all " + std::to_string(sum / 100000 / 10.0).substr(0, 4) + " million pixels";
}

PixelRect Page::place(const std::string& name) const {
    const Spot& spot = _spots[_names.at(name)];
    return {spot.x, spot.y, spot.picture->width, spot.picture->height};
}

// The share of the page under pictures, edges not counted. Needs a page that has been arranged.
double Page::filled() const {
    double sum = 0;
    for (const Spot& spot : _spots) sum += double(spot.picture->width) * spot.picture->height;
    return sum / (double(_width) * _height);
}

void Page::write(const std::filesystem::path& output) const {
    Picture page(_width, _height);
    for (const Spot& spot : _spots) {
        const Picture& picture = *spot.picture;
        // An odd size gets one more line, so that the half-size picture is full to its edge.
        for (int y = -EDGE; y < slotSize(picture.height) - EDGE; ++y) {
            // Rows outside of the picture repeat its first or last one. With a height of 7, y runs
            // from -2 to 9, and rows 7 to 9 are copies of row 6.
            const uint32_t* from = picture.row(std::clamp(y, 0, picture.height - 1));
            uint32_t* to = page.row(spot.y + y) + spot.x;
            std::copy(from, from + picture.width, to);
            std::fill(to - EDGE, to, from[0]);
            std::fill(to + picture.width, to + slotSize(picture.width) - EDGE, from[picture.width - 1]);
        }
    }
    const std::filesystem::path folder = output / "assets/4x" / _name;
    nlohmann::json textures = nlohmann::json::object();
    for (const auto& [name, spot] : _names) {
        const PixelRect rect = place(name);
        textures[name] = {rect.x, rect.y, rect.width, rect.height};
    }
    writeTexture(page, folder / (_name + ".tex"));
    writeWhole(folder / (_name + ".atlas"), nlohmann::json{{"name", _name}, {"textures", textures}}.dump(1));
}

Picture halved(const Picture& picture) {
    // A last column or row without a partner is counted twice: a width of 5 gives 3, the third
    // from column 4 alone.
    Picture result((picture.width + 1) / 2, (picture.height + 1) / 2);
    for (int y = 0; y < result.height; ++y) {
        const uint32_t* upper = picture.row(2 * y);
        const uint32_t* lower = picture.row(std::min(2 * y + 1, picture.height - 1));
        for (int x = 0; x < result.width; ++x) {
            const int left = 2 * x, right = std::min(2 * x + 1, picture.width - 1);
            uint32_t pixel = 0;
            for (int shift = 0; shift < 32; shift += 8) {
                const uint32_t sum = (upper[left] >> shift & 255) + (upper[right] >> shift & 255) +
                                     (lower[left] >> shift & 255) + (lower[right] >> shift & 255);
                // Adding 2 rounds to the nearest: 255, 255, 0 and 0 give 512 / 4 = 128. The
                // division comes before the shift, and the result never exceeds 255.
                pixel |= (sum + 2) / 4 << shift;
            }
            result.row(y)[x] = pixel;
        }
    }
    return result;
}

void writeTexture(const Picture& picture, const std::filesystem::path& file) {
    std::string rows(picture.pixels.size() * 4, '\0');
    for (size_t i = 0; i < picture.pixels.size(); ++i) {
        const uint32_t pixel = picture.pixels[i];
        // From alpha in the top byte to red, green, blue, alpha in the file: 0x80402010 becomes 40
        // 20 10 80.
        const char bytes[] = {char(pixel >> 16), char(pixel >> 8), char(pixel), char(pixel >> 24)};
        std::memcpy(rows.data() + 4 * i, bytes, 4);
    }
    // Stores the difference to the same channel of the pixel before, modulo 256, so that even
    // areas become zeros: 10, 13, 13 turns into 10, 3, 0. It runs backwards because the byte it
    // subtracts must still be the original. The first pixel stays as it is.
    for (size_t i = rows.size(); i-- > 4;) rows[i] = char(rows[i] - rows[i - 4]);
    std::string head = "FVT2";
    // Width and height follow the mark unpacked, lowest byte first: 512 is 0, 2, 0, 0.
    for (int size : {picture.width, picture.height})
        for (int shift = 0; shift < 32; shift += 8) head += char(size >> shift);
    writeWhole(file, head + pack(rows));
}
