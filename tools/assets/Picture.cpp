/*
 * Finds, cuts and saves the pixels of pictures, and lends them to cairo for drawing. Surfaces and
 * canvases work directly on a picture's own pixels, so the picture must outlive them and its pixel
 * buffer must not be replaced while they are in use.
 */
#include "assets/Picture.hpp"

#include <algorithm>
#include <gdk-pixbuf/gdk-pixbuf.h>
#include <stdexcept>

bool Picture::empty() const {
    // Colours are premultiplied, so a fully transparent pixel is 0 as a whole.
    return std::all_of(pixels.begin(), pixels.end(), [](uint32_t pixel) { return pixel == 0; });
}

PixelRect visiblePart(const Picture& picture) {
    int left = picture.width, right = -1, top = picture.height, bottom = -1;
    for (int y = 0; y < picture.height; ++y) {
        const uint32_t* row = picture.row(y);
        for (int x = 0; x < picture.width; ++x) {
            if (row[x] == 0) continue;
            left = std::min(left, x), right = std::max(right, x);
            // Rows come from top to bottom, so the latest one with a pixel is the lowest.
            top = std::min(top, y), bottom = y;
        }
    }
    if (right < 0) return {};
    return {left, top, right - left + 1, bottom - top + 1};
}

Picture cut(const Picture& picture, PixelRect part) {
    Picture result(part.width, part.height);
    // The part may reach beyond the picture; only the overlap is copied, to the same offset within
    // the part.
    const int left = std::max(part.x, 0), right = std::min(part.x + part.width, picture.width);
    const int top = std::max(part.y, 0), bottom = std::min(part.y + part.height, picture.height);
    // Without overlap in x the copy below would get a reversed range. In y the loop simply doesn't
    // run.
    if (left >= right) return result;
    for (int y = top; y < bottom; ++y)
        std::copy(picture.row(y) + left, picture.row(y) + right, result.row(y - part.y) + left - part.x);
    return result;
}

Surface surfaceOf(Picture& picture) {
    return {cairo_image_surface_create_for_data(reinterpret_cast<unsigned char*>(picture.pixels.data()),
                                                CAIRO_FORMAT_ARGB32, picture.width, picture.height, picture.width * 4),
            cairo_surface_destroy};
}

Canvas canvasOn(Picture& picture) {
    Surface surface = surfaceOf(picture);
    return {cairo_create(surface.get()), cairo_destroy}; // the canvas keeps the surface
}

void writePng(Picture& picture, const std::filesystem::path& file) {
    if (file.has_parent_path()) std::filesystem::create_directories(file.parent_path());
    Surface surface = surfaceOf(picture);
    if (auto status = cairo_surface_write_to_png(surface.get(), file.c_str()); status != CAIRO_STATUS_SUCCESS)
        throw std::runtime_error(file.string() + ": " + cairo_status_to_string(status));
}

void writeJpeg(const Picture& picture, const std::filesystem::path& file) {
    constexpr const char* QUALITY = "92"; // none of its losses is seen on a phone
    std::vector<guchar> rows;
    rows.reserve(picture.pixels.size() * 3);
    // Alpha is dropped. As colours are premultiplied, transparent places come out black.
    for (const uint32_t pixel : picture.pixels)
        for (const int shift : {16, 8, 0}) rows.push_back(guchar(pixel >> shift));
    if (file.has_parent_path()) std::filesystem::create_directories(file.parent_path());
    // The image borrows the rows without a function to free them, so they are declared first and
    // outlive it.
    const std::unique_ptr<GdkPixbuf, decltype(&g_object_unref)> image(
        gdk_pixbuf_new_from_data(rows.data(), GDK_COLORSPACE_RGB, false, 8, picture.width, picture.height,
                                 picture.width * 3, nullptr, nullptr),
        g_object_unref);
    GError* error = nullptr;
    if (gdk_pixbuf_save(image.get(), file.c_str(), "jpeg", &error, "quality", QUALITY, nullptr)) return;
    // Copied before the error that owns the text is freed.
    const std::string problem = error->message;
    g_error_free(error);
    throw std::runtime_error(file.string() + ": " + problem);
}
