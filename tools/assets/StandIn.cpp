/*
 * Writes placeholder art for asset entries and registers it in the ArtFolder under the entry's
 * name. A picture becomes one SVG plate; a movie becomes a short recipe that shows such a plate,
 * or for a sample an animObj layer, and carries the entry's labels. Files are written before they
 * are registered.
 */
#include "assets/StandIn.hpp"

#include "assets/WholeFile.hpp"

#include <algorithm>
#include <sstream>

namespace {

void writePlate(const std::string& name, int width, int height, const std::filesystem::path& file) {
    // The first three letters or digits, "btn" for btn_play. Other signs are dropped, so nothing
    // has to be escaped in the SVG.
    std::string letters;
    for (char letter : name)
        if (std::isalnum(static_cast<unsigned char>(letter)) && letters.size() < 3) letters += letter;
    // All measures follow the shorter side. At 100x40 the inset is 1.2 and the stroke 2, so the
    // half of the stroke that lies outside the edge still fits.
    const double side = std::min(width, height);
    std::ostringstream svg;
    svg << "<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"" << width << "\" height=\"" << height << "\"><rect x=\""
        << side * 0.03 << "\" y=\"" << side * 0.03 << "\" width=\"" << width - side * 0.06 << "\" height=\""
        << height - side * 0.06 << "\" rx=\"" << side * 0.25
        << "\" fill=\"#f3e3ff\" fill-opacity=\".8\" style=\"stroke:#8f6fc0;stroke-width:" << side * 0.05
        << "\"/><text x=\"" << width / 2.0 << "\" y=\"" << height / 2.0 + side * 0.12
        << "\" text-anchor=\"middle\" font-family=\"Nunito\" font-weight=\"900\" font-size=\"" << side * 0.34
        << "\" fill=\"#6b4a9e\">" << letters << "</text></svg>";
    writeWhole(file, svg.str());
}

} // namespace

void standInForPicture(ArtFolder& folder, const AssetEntry& entry, const std::filesystem::path& place) {
    const std::filesystem::path file = place / (entry.name + ".svg");
    // At least 8 pixels, so that an entry without a size still gets a plate.
    writePlate(entry.name, std::max(entry.width, 8), std::max(entry.height, 8), file);
    folder.useDrawing(entry.name, file);
}

void standInForMovie(ArtFolder& folder, const AssetEntry& entry, const std::filesystem::path& place) {
    const std::filesystem::path file = place / (entry.name + ".movie");
    constexpr double LONGEST = 120; // pixels; larger ones are stretched
    // 600x300 gives 5: the plate is written at 120x60 and the layer scales it up again.
    const double scale = std::max(1.0, std::max(entry.width, entry.height) / LONGEST);
    const std::vector<std::string> labels = entry.labels();
    const bool loops = entry.needs.find("loop") != std::string::npos;
    std::ostringstream recipe;
    if (entry.kind == "static")
        recipe << "static 1\n";
    else
        recipe << (entry.kind == "sample" ? "sample " : "movie ") << (labels.size() + 1) * 24 + 1
               << (loops ? " loop\n" : "\n");
    if (entry.kind == "sample") {
        recipe << "layer animObj\n";
    } else {
        // A name of its own, since entry.name is registered for the movie.
        const std::string plate = "stand-in/" + entry.name;
        writePlate(entry.name, std::max(8, int(entry.width / scale)), std::max(8, int(entry.height / scale)),
                   place / (plate + ".svg"));
        folder.useDrawing(plate, place / (plate + ".svg"));
        const bool topLeft = entry.needs.find("origin top left") != std::string::npos;
        recipe << "layer plate " << plate << " scale " << scale;
        if (topLeft) recipe << " at " << entry.width / 2 << " " << entry.height / 2;
        recipe << "\n";
    }
    for (size_t i = 0; i < labels.size(); ++i) recipe << (i + 1) * 24 << " label " << labels[i] << "\n";
    writeWhole(file, recipe.str());
    folder.useMovie(entry.name, file);
}
