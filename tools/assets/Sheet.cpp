/*
 * Renders drawings and movies into labelled cells, lays these out on PNG pages and reports their
 * faults. drawSheet gathers the files and has forEachIndex fill one slot per file, through cellsOf
 * for drawings and movieCells for movies. Errors caught there become faults of a cell, so the
 * other files are still shown. After that it prints the faults and calls drawPage until no cell is
 * left.
 */
#include "assets/Sheet.hpp"

#include "assets/ArtError.hpp"
#include "assets/ArtFolder.hpp"
#include "assets/Lettering.hpp"
#include "assets/Parallel.hpp"
#include "assets/Player.hpp"

#include <cmath>
#include <iostream>

namespace fs = std::filesystem;

namespace {

// All in pixels. FIT is the longer side that large pictures are brought down to when no scale is
// given; the sheet sizes decide where rows and pages break.
constexpr int SHEET_WIDTH = 1500, SHEET_HEIGHT = 1500, FIT = 300, GAP = 14, TEXT = 12;

struct Cell {
    std::string label;
    Picture picture;
    std::vector<std::string> faults;
    // Measured from the picture's top left corner; a negative x means that no joint is marked.
    Point joint{-1, -1};
};

std::vector<Cell> cellsOf(const fs::path& file, const std::string& defs, const SheetOptions& options) {
    std::vector<Cell> cells;
    Cell whole{file.stem()};
    try {
        const Drawing drawing(file, defs);
        // Only ever makes smaller: 600x400 gets 300 / 600 = 0.5, while 200x100 stays at 1.
        double scale = options.scale.value_or(std::min(1.0, FIT / std::max(drawing.width(), drawing.height())));
        whole.label +=
            " " + std::to_string(std::lround(drawing.width())) + "x" + std::to_string(std::lround(drawing.height()));
        // Taken before rendering, so that they are kept if render throws.
        whole.faults = drawing.faults();
        whole.picture = drawing.render(scale);
        if (whole.picture.empty()) whole.faults.push_back("empty picture");
        cells.push_back(std::move(whole));
        if (!options.limbs) return cells;
        for (const Limb& limb : drawing.limbs()) {
            LimbPicture cutOut = drawing.renderLimb(limb.name);
            Cell cell{"#" + limb.name + (limb.parent.empty() ? "" : " in " + limb.parent), std::move(cutOut.picture)};
            // The limb's picture starts at its own corner, so the pivot is moved by that corner.
            if (limb.hasPivot) cell.joint = {limb.pivot.x - cutOut.x, limb.pivot.y - cutOut.y};
            cells.push_back(std::move(cell));
        }
    } catch (const ArtError& error) {
        // Once the whole drawing is in the list, "whole" has been moved from, and the error goes
        // to the first cell instead. Limbs cut out before the error stay.
        whole.faults.push_back(error.what());
        if (cells.empty())
            cells.push_back(whole);
        else
            cells[0].faults.push_back(error.what());
    }
    return cells;
}

// A movie is shown as it looks after a third of its time, a static one as it is.
std::vector<Cell> movieCells(const fs::path& file, const fs::path& art, const std::string& defs,
                             const SheetOptions& options) {
    Cell cell{file.stem()};
    try {
        // The first folder below the art folder names the atlas: "ui" for ui/menu/button.movie.
        const ArtFolder folder(art, *relative(fs::absolute(file).lexically_normal(), art).begin(), defs);
        AtlasArt pictures(folder);
        Player player(pictures, {cell.label});
        const std::string movie = cell.label;
        const int frame = player.timeline(movie).frames / 3;
        Box box = player.bounds(movie, frame);
        // An empty box has no usable size; with the origin in it, the lines below have numbers to
        // work with.
        if (box.empty()) box.add({0, 0});
        const double scale = options.scale.value_or(std::min(1.0, FIT / std::max(box.width(), box.height())));
        cell.label += " " + std::to_string(std::lround(box.width())) + "x" + std::to_string(std::lround(box.height()));
        // Rounded up with a pixel to spare, so that the right and lower edges aren't cut. The
        // matrix below brings the box's top left corner to 0, 0.
        cell.picture = Picture(int(std::ceil(box.width() * scale)) + 1, int(std::ceil(box.height() * scale)) + 1);
        player.draw(canvasOn(cell.picture).get(), movie, frame,
                    {scale, 0, 0, scale, -box.left * scale, -box.top * scale});
        if (cell.picture.empty()) cell.faults.push_back("shows nothing at frame " + std::to_string(frame));
    } catch (const std::exception& error) {
        cell.faults.push_back(error.what());
    }
    return {cell};
}

// Rows as high as their highest picture, as many as can be looked at together. Gives the first cell that is left.
size_t drawPage(std::vector<Cell>& cells, size_t first, const fs::path& output) {
    // Places are worked out first and drawn afterwards, because the sheet's size is known only
    // when the last row is.
    struct Place {
        int x, y, width;
    };
    std::vector<Place> places;
    int x = GAP, y = GAP, rowHeight = 0, sheetWidth = 0;
    size_t rowStart = first, end = first;
    for (; end < cells.size(); ++end) {
        const Cell& cell = cells[end];
        const int width = std::max(cell.picture.width, int(std::ceil(textWidth(cell.label, TEXT))));
        // A cell at the start of a row stays there however wide it is.
        if (x > GAP && x + width + GAP > SHEET_WIDTH)
            x = GAP, y += rowHeight + TEXT + 2 * GAP, rowHeight = 0, rowStart = end;
        // The first row always stays, however high, so a page takes at least one cell and the loop
        // in drawSheet comes to an end.
        if (y > GAP && y + cell.picture.height + TEXT + 2 * GAP > SHEET_HEIGHT) {
            end = rowStart;
            // Cancels the row in the height of the sheet below, which is then just y. The places
            // already noted for this row go unused, as drawing stops at end.
            rowHeight = -TEXT - 2 * GAP; // the row goes to the next page
            break;
        }
        places.push_back({x, y, width});
        x += width + GAP;
        sheetWidth = std::max(sheetWidth, x);
        rowHeight = std::max(rowHeight, cell.picture.height);
    }
    Picture sheet(sheetWidth, y + rowHeight + TEXT + 2 * GAP);
    Canvas canvas = canvasOn(sheet);
    cairo_set_source_rgb(canvas.get(), 0.62, 0.78, 0.70);
    cairo_paint(canvas.get());
    for (size_t i = first; i < end; ++i) {
        Cell& cell = cells[i];
        const auto [left, top, width] = places[i - first];
        // Whole-number division keeps the picture on whole pixels, where cairo copies it without
        // blurring.
        const double inset = (width - cell.picture.width) / 2;
        if (cell.picture.width > 0) {
            Surface surface = surfaceOf(cell.picture);
            cairo_set_source_surface(canvas.get(), surface.get(), left + inset, top);
            cairo_paint(canvas.get());
        }
        if (cell.joint.x >= 0) {
            cairo_set_source_rgb(canvas.get(), 0.9, 0, 0.2);
            cairo_new_path(canvas.get());
            // An angle of 7 is more than a full turn, so the circle closes.
            cairo_arc(canvas.get(), left + inset + cell.joint.x, top + cell.joint.y, 4, 0, 7);
            cairo_fill(canvas.get());
        }
        if (cell.faults.empty())
            cairo_set_source_rgb(canvas.get(), 0.12, 0.2, 0.14);
        else
            cairo_set_source_rgb(canvas.get(), 0.8, 0, 0.1);
        drawText(canvas.get(), left, top + cell.picture.height + TEXT + 3, cell.label, TEXT);
    }
    writePng(sheet, output);
    return end;
}

} // namespace

bool drawSheet(const std::vector<fs::path>& sources, const fs::path& output, const SheetOptions& options) {
    std::vector<fs::path> files;
    for (const fs::path& source : sources) {
        if (!exists(source)) throw ArtError(source, "isn't there");
        if (!is_directory(source)) {
            files.push_back(source);
            continue;
        }
        const size_t first = files.size();
        for (const auto& entry : fs::recursive_directory_iterator(source))
            if (const fs::path& file = entry.path();
                file.extension() == ".movie" || (file.extension() == ".svg" && file.filename() != "defs.svg"))
                files.push_back(file);
        // A folder is listed in no particular order. Only its own part is sorted, so the sources
        // keep the order they were given in.
        std::sort(files.begin() + first, files.end());
    }
    if (files.empty()) throw std::runtime_error("there is no drawing to show");

    // The art folder of the first file provides the definitions and fonts for all of them.
    const fs::path art = artFolderOf(files[0]);
    const std::string defs = Drawing::readSharedDefs(art / "defs.svg");
    useFontsOf(exists(art / "fonts") ? art / "fonts" : fs::path(ART_FOLDER) / "fonts");
    std::vector<std::vector<Cell>> perFile(files.size());
    // Each call writes only to its own slot, so cells keep the order of the files whichever is
    // finished first.
    forEachIndex(files.size(), [&](size_t i) {
        perFile[i] = files[i].extension() == ".movie" ? movieCells(files[i], art, defs, options)
                                                      : cellsOf(files[i], defs, options);
    });

    int faults = 0;
    std::vector<Cell> cells;
    for (size_t i = 0; i < files.size(); ++i)
        for (Cell& cell : perFile[i]) {
            for (const std::string& fault : cell.faults)
                std::cerr << "BAD  " << files[i].string() << ": " << fault << "\n", ++faults;
            cells.push_back(std::move(cell));
        }

    std::vector<fs::path> pages;
    for (size_t first = 0; first < cells.size();) {
        fs::path page = output;
        // The first page keeps the given name; after sheet.png comes sheet-2.png.
        if (first > 0) page.replace_filename(output.stem().string() + "-" + std::to_string(pages.size() + 1) + ".png");
        first = drawPage(cells, first, page);
        pages.push_back(page);
    }
    for (const fs::path& page : pages) std::cout << page.string() << " ";
    std::cout << files.size() << " drawings, " << faults << " faults\n";
    return faults == 0;
}
