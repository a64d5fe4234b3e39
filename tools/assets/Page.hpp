#pragma once

// Puts the pictures of an atlas on one page.

#include "assets/Picture.hpp"

#include <filesystem>
#include <map>
#include <string>

class Page {
public:
    explicit Page(std::string name) : _name(std::move(name)) {}

    // The same pixels under several names take one spot.
    void add(const std::string& name, const Picture& picture);
    void arrange(); // throws when one page of 4096 x 4096 doesn't hold them

    int width() const { return _width; }
    int height() const { return _height; }
    PixelRect place(const std::string& name) const;
    double filled() const;

    // ATLAS.tex and ATLAS.atlas in assets/4x/ATLAS
    void write(const std::filesystem::path& output) const;

private:
    struct Spot {
        const Picture* picture;
        int x = 0, y = 0;
    };

    int arrange(int width);
    std::string largest() const;

    std::string _name;
    std::vector<Spot> _spots;
    std::map<std::string, size_t> _names; // -> spot
    std::multimap<std::string, size_t> _byPixels;
    int _width = 0, _height = 0;
};

// One file of premultiplied RGBA rows, top first.
void writeTexture(const Picture& picture, const std::filesystem::path& file);
Picture halved(const Picture& picture); // odd sizes are rounded up
