#pragma once

// An SVG file of the art folder: its size and registration point, its limbs, and their pixels.

#include "assets/Picture.hpp"
#include "base/Geometry.hpp"

#include <filesystem>
#include <pugixml.hpp>
#include <string>
#include <vector>

// What a figure shows outside of its limbs is a limb too.
constexpr const char* LOOSE_PARTS = "rest";

// A group of a figure that moves on its own.
struct Limb {
    std::string name;
    std::string parent; // empty: hangs on the figure itself
    Point pivot;        // design units, from the drawing's upper left corner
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
    Point pivot() const { return _pivot; }
    const std::vector<Limb>& limbs() const { return _limbs; } // back to front

    Picture render(double scale = 1) const;
    // No larger than what is to be seen. Sizes and places are even, so that the half-size picture fits too.
    LimbPicture renderLimb(const std::string& name, double scale = 1) const;
    Point limbPivot(const Limb& limb) const; // its middle, if the drawing names no joint

    // The drawing that is rendered, shared definitions left out: the same text gives the same pixels.
    const std::string& source() const { return _source; }

    // What renders as nothing without an error: unknown names and classes, doubled names.
    std::vector<std::string> faults() const;

private:
    void readSize();
    void include(pugi::xml_node node);
    void findLimbs(pugi::xml_node node, const std::string& parent, int& order,
                   std::vector<std::pair<int, Limb>>& found);
    bool isLimb(pugi::xml_node node) const;
    void cutOut(pugi::xml_document& document, const std::string& name) const;
    void drop(pugi::xml_document& document, const std::vector<pugi::xml_node>& nodes) const;
    Picture renderPart(pugi::xml_document& document, double width, double height, PixelRect part) const;
    std::string text(const pugi::xml_document& document) const;

    std::filesystem::path _file;
    const std::string& _sharedDefs;
    pugi::xml_document _document;
    double _width = 0, _height = 0;
    double _left = 0, _top = 0, _unit = 1; // the view box's corner, and design units for one of its units
    bool _fills = true;                    // the view box has the shape of the size
    Point _pivot;
    double _light = 0;
    std::vector<Limb> _limbs;
    std::string _source;
    std::string _references; // every "#name" that the drawing refers to, each followed by a blank
};
