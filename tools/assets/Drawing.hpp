#pragma once

// An SVG file of the art folder: its size and registration point, its limbs, and their pixels.

#include "assets/Picture.hpp"

#include <filesystem>
#include <pugixml.hpp>
#include <string>
#include <vector>

struct Point2 {
    double x = 0, y = 0;
};

// A group of a figure that moves on its own.
struct Limb {
    std::string name;
    std::string parent; // empty: hangs on the figure itself
    Point2 pivot;       // design units, from the drawing's upper left corner
    bool hasPivot = false;
    bool hidden = false; // shown only when a movie asks for it
};

// The pixels of a limb and the place of its upper left corner in the whole drawing.
struct LimbPicture {
    Picture picture;
    int x = 0, y = 0;
};

class Drawing {
public:
    // Gradients, filters and stock parts that every drawing may use.
    static std::string readSharedDefs(const std::filesystem::path& file);

    Drawing(const std::filesystem::path& file, const std::string& sharedDefs);

    const std::filesystem::path& file() const { return _file; }
    double width() const { return _width; } // design units
    double height() const { return _height; }
    Point2 pivot() const { return _pivot; }
    const std::vector<Limb>& limbs() const { return _limbs; } // back to front

    Picture render(double scale = 1) const;
    LimbPicture renderLimb(const std::string& name) const; // no larger than what is to be seen, even sizes and places

    // What renders as nothing without an error: unknown names and classes, doubled names.
    std::vector<std::string> faults() const;

private:
    void readSize();
    void include(pugi::xml_node node);
    void findLimbs(pugi::xml_node node, const std::string& parent, int& order,
                   std::vector<std::pair<int, Limb>>& found);
    bool isLimb(pugi::xml_node node) const;
    Picture render(const pugi::xml_document& document, int width, int height) const;
    std::string text(const pugi::xml_document& document) const;

    std::filesystem::path _file;
    const std::string& _sharedDefs;
    pugi::xml_document _document;
    double _width = 0, _height = 0;
    double _left = 0, _top = 0, _unit = 1; // the view box's corner, and design units for one of its units
    Point2 _pivot;
    double _light = 0;
    std::vector<Limb> _limbs;
    std::string _references; // every "#name" that the drawing refers to, each followed by a blank
};
