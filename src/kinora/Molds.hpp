#pragma once

// What an animation library's file says: movies of layers and keyframes, and the pictures that they show.
// Files are written for the large art; positions and pivots are multiplied as they are read.

#include <memory>
#include <string>
#include <vector>

struct KeyframeMold {
    int index = 0;    // first frame
    int duration = 1; // frames
    std::string ref;  // picture or movie of the same library; empty shows nothing
    double x = 0, y = 0;
    double scaleX = 1, scaleY = 1;
    double skewX = 0, skewY = 0; // radians
    double pivotX = 0, pivotY = 0;
    double alpha = 1;
    bool visible = true;
    double ease = 0; // -1 slows down to 1 speeds up, towards the next keyframe
    bool tweened = true;
    std::string label;
    std::string tintColor;           // "0xFFFFFF" for none, or "#RRGGBB"
    double multipler[3] = {1, 1, 1}; // of red, green and blue
    double offset[3] = {0, 0, 0};
};

struct LayerMold {
    int frames() const { return keyframes.empty() ? 0 : keyframes.back().index + keyframes.back().duration; }
    std::string name;
    std::vector<KeyframeMold> keyframes;
    bool flipbook = false;
};

enum class MovieKind { timeline, fixed, sample };

struct MovieMold {
    int frames() const;
    bool flipbook() const { return !layers.empty() && layers[0].flipbook; }
    void fillLabels();

    std::string id;
    MovieKind kind = MovieKind::timeline;
    std::vector<LayerMold> layers;
    std::vector<std::vector<std::string>> labels; // for each frame
    double frameRate = 60;
};

struct AtlasTextureMold {
    std::string symbol;
    double originX = 0, originY = 0;
};

struct LibraryMold {
    static LibraryMold fromJSON(const std::string& json, double mult = 1);

    double frameRate = 60;
    bool isNamespaced = false;
    std::vector<std::shared_ptr<MovieMold>> movies;
    std::vector<AtlasTextureMold> textures; // of the group that serves a display of scale 1
};
