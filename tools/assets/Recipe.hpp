#pragma once

// A movie as its recipe describes it: layers that hang on each other, with keys and waves for every property.

#include "assets/ArtFolder.hpp"

#include <array>
#include <map>
#include <string>
#include <vector>

enum class Property { X, Y, SCALE_X, SCALE_Y, STRETCH, TURN, SKEW_X, SKEW_Y, ALPHA, VISIBLE, COUNT };
enum class Easing { LINEAR, IN, OUT, INOUT, BACK, ANTIC, ELASTIC, BOUNCE, HOLD };

double eased(Easing easing, double time); // 0 to 1

struct Key {
    int frame;
    double value;
    Easing easing; // of the way to this key
};

struct Wave {
    Property property;
    double amplitude, period, start;
};

// What a layer shows: a drawing, one limb of it, or one of the nine parts of a panel.
struct PictureName {
    std::string drawing; // as ArtFolder finds it
    std::string limb;
    std::array<int, 4> panel{}; // left, top, right and bottom of the cut
    int part = -1;              // of the panel, 0 to 8 in rows

    auto operator<=>(const PictureName&) const = default;
    std::string symbol() const;
};

struct RecipeLayer {
    enum Kind { GROUP, PICTURE, MOVIE, TARGET }; // TARGET: an object of the game

    std::string name;
    Kind kind = GROUP;
    int line = 0;
    int parent = -1;
    std::vector<std::pair<int, PictureName>> pictures; // from which frame on
    std::string movie;
    std::string tint;
    std::array<double, size_t(Property::COUNT)> rest{0, 0, 1, 1, 1, 0, 0, 0, 1, 1};
    std::array<std::vector<Key>, size_t(Property::COUNT)> keys;
    std::vector<Wave> waves;

    double& atRest(Property property) { return rest[size_t(property)]; }
};

struct Recipe {
    enum Kind { MOVIE, STATIC, SAMPLE };

    std::filesystem::path file;
    Kind kind = MOVIE;
    int frames = 1;
    bool loops = false;
    std::vector<RecipeLayer> layers; // as written
    std::vector<int> order;          // drawn in this order
    std::multimap<int, std::string> labels;
    std::map<std::string, int> labelLines;

    double value(const RecipeLayer& layer, Property property, double frame) const;
};

Recipe readRecipe(const std::filesystem::path& file, const ArtFolder& folder);
