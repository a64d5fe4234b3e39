/*
 * Draws chosen frames of one movie into a grid of equal cells, writes it as a PNG and prints a
 * summary. Player gives the timeline, the bounds and the drawing, while the recipe gives the
 * labels and tells whether the movie loops. One box around all frames sets the size and the shift
 * of every cell, so movement can be compared from cell to cell.
 */
#include "assets/Strip.hpp"

#include "assets/ArtError.hpp"
#include "assets/Lettering.hpp"
#include "assets/Player.hpp"

#include <algorithm>
#include <cmath>
#include <iostream>

namespace fs = std::filesystem;

namespace {

constexpr int STRIP_WIDTH = 1500, FIT = 280, GAP = 8, TEXT = 12;

} // namespace

void drawStrip(const fs::path& movie, const fs::path& output, const StripOptions& options) {
    if (!exists(movie)) throw ArtError(movie, "isn't there");
    const fs::path art = artFolderOf(movie);
    const fs::path inside = relative(fs::absolute(movie), art);
    // The first part of the path names the atlas; an empty path or one that starts with ".." has
    // none.
    if (inside.begin() == inside.end() || *inside.begin() == "..")
        throw ArtError(movie, "lies outside of the art folder");
    const std::string atlas = *inside.begin();
    useFontsOf(art / "fonts");
    const std::string defs = Drawing::readSharedDefs(art / "defs.svg");
    const ArtFolder folder(art, atlas, defs);
    AtlasArt pictures(folder);
    const std::string id = movie.stem();
    Player player(pictures, {id});

    const Timeline& timeline = player.timeline(id);
    const Recipe& recipe = pictures.recipe(id);
    const int count = std::clamp(options.frames, 1, timeline.frames);
    std::vector<int> frames;
    // A loop leaves out its end, which leads back to the start: 12 of 24 frames are 0, 2 up to 22.
    // Otherwise the last frame is included: 5 of 25 are 0, 6, 12, 18, 24. A single frame is
    // handled apart, as count - 1 would divide by zero.
    for (int i = 0; i < count; ++i)
        frames.push_back(recipe.loops ? i * timeline.frames / count
                         : count == 1 ? 0
                                      : i * (timeline.frames - 1) / (count - 1));

    Box box;
    // The movie's own point is always inside, because each cell marks it with a cross.
    box.add({0, 0});
    for (int frame = 0; frame < timeline.frames; ++frame)
        if (const Box now = player.bounds(id, frame); !now.empty())
            box.add({now.left, now.top}), box.add({now.right, now.bottom});
    const double scale = options.scale.value_or(std::min(1.0, FIT / std::max(box.width(), box.height())));
    // Two pixels more leave a margin of one on each side, matched by the + 1 in the matrix below.
    const int width = int(std::ceil(box.width() * scale)) + 2, height = int(std::ceil(box.height() * scale)) + 2;
    // A width of 280 gives 1492 / 288 = 5 columns; a cell wider than the strip still gets one.
    const int columns = std::clamp((STRIP_WIDTH - GAP) / (width + GAP), 1, count);
    const int rows = (count + columns - 1) / columns;

    // At least 420 wide, to leave room for the title.
    Picture strip(std::max(columns * (width + GAP) + GAP, 420), rows * (height + TEXT + GAP) + TEXT + 2 * GAP);
    Canvas canvas = canvasOn(strip);
    cairo_set_source_rgb(canvas.get(), 0.62, 0.78, 0.70);
    cairo_paint(canvas.get());
    size_t keyframes = 0;
    for (const TimelineLayer& layer : timeline.layers) keyframes += layer.keyframes.size();
    char title[200];
    std::snprintf(title, sizeof title, "%s: %d frames, %.0f x %.0f from (%.0f, %.0f), %zu layers, %zu keyframes",
                  id.c_str(), timeline.frames, box.width(), box.height(), box.left, box.top, timeline.layers.size(),
                  keyframes);
    cairo_set_source_rgb(canvas.get(), 0.12, 0.2, 0.14);
    drawText(canvas.get(), GAP, TEXT + 2, title, TEXT);
    for (int i = 0; i < count; ++i) {
        const double left = GAP + i % columns * (width + GAP), top = TEXT + GAP + i / columns * (height + TEXT + GAP);
        cairo_save(canvas.get());
        cairo_rectangle(canvas.get(), left, top, width, height);
        // Keeps a frame from spilling into its neighbours. The restore below lifts the clip again,
        // or the text under the cell would be cut off.
        cairo_clip(canvas.get());
        cairo_set_source_rgba(canvas.get(), 1, 1, 1, 0.12);
        cairo_paint(canvas.get());
        const Matrix place{scale, 0, 0, scale, left + 1 - box.left * scale, top + 1 - box.top * scale};
        cairo_set_source_rgba(canvas.get(), 0.1, 0.3, 0.5, 0.35); // the movie's own point
        cairo_rectangle(canvas.get(), place.tx - 6, place.ty - 0.5, 12, 1);
        cairo_rectangle(canvas.get(), place.tx - 0.5, place.ty - 6, 1, 12);
        cairo_fill(canvas.get());
        player.draw(canvas.get(), id, frames[i], place);
        cairo_restore(canvas.get());
        std::string text = std::to_string(frames[i]);
        // Labels between this frame and the next one shown are listed here with their frame, so
        // none is lost: with 12 and 14 shown, "jump" on 13 reads "12 jump@13".
        const int next = i + 1 < count ? frames[i + 1] : timeline.frames;
        for (const auto& [frame, label] : recipe.labels)
            if (frame >= frames[i] && frame < next)
                text += " " + label + (frame > frames[i] ? "@" + std::to_string(frame) : "");
        cairo_set_source_rgb(canvas.get(), 0.12, 0.2, 0.14);
        drawText(canvas.get(), left, top + height + TEXT, text, TEXT);
    }
    writePng(strip, output);
    std::cout << output.string() << ": " << title << "\n";
}
