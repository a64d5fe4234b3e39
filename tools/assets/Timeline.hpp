#pragma once

// A movie as the game plays it: for each layer keyframes with straight ways between them.

#include "assets/Recipe.hpp"

#include <functional>
#include <nlohmann/json.hpp>
#include <string>
#include <vector>

struct Keyframe {
    int index = 0, duration = 1;
    std::string symbol;                                                           // empty: shows nothing
    double x = 0, y = 0, scaleX = 1, scaleY = 1, skewX = 0, skewY = 0, alpha = 1; // skews in radians
    double pivotX = 0, pivotY = 0;
    double ease = 0; // of the way to the next one: 1 starts slowly, -1 ends slowly, in between mixes with an even pace
    bool visible = true, tweened = true;
    std::string tint, label;

    Matrix matrix() const; // from the symbol's pixels to the movie
};

struct TimelineLayer {
    std::string name;
    std::vector<Keyframe> keyframes;

    Keyframe at(int frame) const; // as the game would show it
};

struct Timeline {
    std::string id;
    Recipe::Kind kind = Recipe::MOVIE;
    int frames = 1;
    std::vector<TimelineLayer> layers;
};

// A picture as the atlas holds it.
struct Symbol {
    std::string name;
    double pivotX = 0, pivotY = 0; // pixels
    double width = 0, height = 0;
    double scaleX = 1, scaleY = 1; // pixels for one design unit
};

// What a layer shows at each frame.
struct Shown {
    Matrix matrix;
    double alpha = 1;
    bool visible = true;
};
std::vector<std::vector<Shown>> playRecipe(const Recipe& recipe); // [layer][frame]
const PictureName& pictureAt(const RecipeLayer& layer, int frame);

// Keeps the motion within a quarter of a pixel of the recipe's.
Timeline fitTimeline(const std::string& id, const Recipe& recipe, const std::vector<std::vector<Shown>>& shown,
                     const std::function<const Symbol&(const PictureName&)>& symbolOf);

nlohmann::json toJson(const Timeline& timeline);
