#pragma once

// Flowers at the board's corners, balloons and falling petals above it.

#include "framework/View.hpp"

#include <array>
#include <string>

class Movie;

class GrassUI : public View {
public:
    explicit GrassUI(Container& layer) : _layer(layer) {}
    // In stage units; the corners from the upper left to the lower right, wherever the board's outline has them.
    void place(Rect board, const std::array<Point, 4>& corners);
    Movie* nearBalloon() const; // null where the sky is too low

private:
    void onMake() override;
    Ref<Movie> addMovie(const std::string& name);
    Container& _layer;
    Ref<Movie> _balloons;
};
