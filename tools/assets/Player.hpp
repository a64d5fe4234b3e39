#pragma once

// Draws movies for previews, by the game's own rules of playing keyframes.

#include "assets/AtlasArt.hpp"

#include <cairo.h>

struct Box {
    double left = 1e9, top = 1e9, right = -1e9, bottom = -1e9;

    void add(Point point);
    bool empty() const { return left > right; }
    double width() const { return right - left; }
    double height() const { return bottom - top; }
};

class Player {
public:
    // Reads the movie and those it shows, and draws their pictures.
    Player(AtlasArt& art, const std::vector<std::string>& movies);

    const Timeline& timeline(const std::string& movie) const { return _timelines.at(movie); }
    void draw(cairo_t* canvas, const std::string& movie, int frame, const Matrix& place = {}, double alpha = 1);
    Box bounds(const std::string& movie, int frame, const Matrix& place = {}) const;

private:
    struct Nested {
        std::string movie;
        int frame;
    };

    void read(const std::string& movie);
    Nested nested(const TimelineLayer& layer, int frame) const;
    Picture& tinted(const std::string& symbol, const std::string& tint);

    AtlasArt& _art;
    std::map<std::string, Timeline> _timelines;
    std::map<std::string, const Picture*> _pictures;
    std::map<std::string, Picture> _tinted;
};
