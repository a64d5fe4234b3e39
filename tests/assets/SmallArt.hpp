#pragma once

// An art folder with next to nothing in it, written into a temporary place.

#include "assets/WholeFile.hpp"

#include <filesystem>
#include <string>
#include <unistd.h>

class SmallArt {
public:
    SmallArt() : root(std::filesystem::temp_directory_path() / ("small-art-" + std::to_string(getpid()))) {
        std::filesystem::remove_all(root);
        write("defs.svg", "<svg><defs><style>.red { fill:#f00 }</style></defs></svg>");
        std::filesystem::create_directories(art() / "fonts");
    }
    ~SmallArt() { std::filesystem::remove_all(root); }

    std::filesystem::path art() const { return root / "art"; }
    std::filesystem::path output() const { return root / "out"; }
    void write(const std::string& file, const std::string& text) const { writeWhole(art() / file, text); }
    void drawing(const std::string& file, const std::string& attributes, const std::string& content) const {
        write(file, "<svg xmlns=\"http://www.w3.org/2000/svg\" " + attributes + ">" + content + "</svg>");
    }

    const std::filesystem::path root;
};

// A body with a head that carries an ear; the ear is drawn first and reaches beyond the drawing's edge.
inline void drawFigure(const SmallArt& art, const std::string& file) {
    art.drawing(file, R"(width="80" height="120" viewBox="0 0 40 60" data-pivot="20 58")",
                R"(<g id="body" data-pivot="20 50"><rect x="10" y="30" width="20" height="25" fill="#00f"/></g>
                   <g id="head" data-pivot="20 30" data-parent="body">
                     <g id="ear" data-pivot="30 12"><rect x="28" y="2" width="8" height="14" fill="#0f0"/></g>
                     <circle cx="20" cy="20" r="12" class="red"/></g>
                   <g id="hat" data-pivot="20 10" data-parent="head" data-hidden="1"><rect x="12" y="0" width="16" height="9"/></g>)");
}
