/*
 * Plays movies onto a cairo canvas and measures their extent. The constructor reads each movie
 * with those nested in it, has the art drawn, and only then fills in the timelines and picture
 * pointers that the other methods look up. draw() and bounds() walk the layers alike and call
 * themselves for nested movies, with nested() choosing the inner frame. A symbol found in
 * _timelines is a movie, one found in _pictures a picture, and anything else counts as an object
 * of 60 by 90.
 */
#include "assets/Player.hpp"

#include <algorithm>
#include <cmath>
#include <stdexcept>

// A new box is inside out, so the first point has to set both sides of each axis.
void Box::add(Point point) {
    left = std::min(left, point.x), right = std::max(right, point.x);
    top = std::min(top, point.y), bottom = std::max(bottom, point.y);
}

Player::Player(AtlasArt& art, const std::vector<std::string>& movies) : _art(art) {
    for (const std::string& movie : movies) read(movie);
    std::set<std::string> names;
    for (const auto& [name, timeline] : _timelines) names.insert(name);
    _art.avoidNames(std::move(names));
    _art.draw([](const std::string&, const std::function<LimbPicture()>& draw) { return draw(); });
    if (!_art.faults().empty()) throw std::runtime_error(_art.faults()[0]);
    for (auto& [name, timeline] : _timelines) timeline = _art.timeline(name);
    // These point at the art's own pixels, so the art must outlive the player and keep them in
    // place.
    for (const auto& [name, symbol] : _art.symbols()) _pictures[symbol.name] = &_art.pixels(name);
}

void Player::read(const std::string& movie) {
    if (_timelines.contains(movie)) return;
    // The empty entry goes in before the recursion, which ends it for movies that show each other.
    // The constructor puts the real timeline here.
    _timelines[movie];
    _art.addMovie(movie, _art.folder().movieFile(movie));
    for (const RecipeLayer& layer : _art.recipe(movie).layers)
        if (layer.kind == RecipeLayer::MOVIE) read(layer.movie);
}

// A nested movie begins when it comes into view.
Player::Nested Player::nested(const TimelineLayer& layer, int frame) const {
    const std::string& name = layer.at(frame).symbol;
    // Keys in a row with the same symbol don't restart it. With A for frames 0 to 9 and B in keys
    // at 10 and 15, frame 17 gives start 10, thus inner frame 7, or 2 if B has 5 frames.
    int start = 0;
    for (const Keyframe& key : layer.keyframes) {
        if (key.index > frame) break;
        if (key.symbol != name) start = key.index + key.duration;
    }
    return {name, (frame - start) % _timelines.at(name).frames};
}

Picture& Player::tinted(const std::string& symbol, const std::string& tint) {
    // A width of 0 marks an entry that was just made and still needs its pixels.
    Picture& picture = _tinted[symbol + tint];
    if (picture.width > 0) return picture;
    picture = *_pictures.at(symbol);
    const uint32_t colour = tint.empty() ? 0xffffff : std::stoul(tint.substr(1), nullptr, 16);
    if (colour != 0xffffff)
        for (uint32_t& pixel : picture.pixels) {
            uint32_t result = pixel & 0xff000000;
            // Alpha stays and each colour is scaled: 128 tinted by 128 gives 64. As no factor
            // exceeds 1, premultiplied colours stay within alpha.
            for (int shift : {0, 8, 16}) result |= ((pixel >> shift & 255) * (colour >> shift & 255) / 255) << shift;
            pixel = result;
        }
    return picture;
}

void Player::draw(cairo_t* canvas, const std::string& movie, int frame, const Matrix& place, double alpha) {
    for (const TimelineLayer& layer : _timelines.at(movie).layers) {
        const Keyframe key = layer.at(frame);
        if (key.symbol.empty() || !key.visible) continue;
        const Matrix m = place * key.matrix();
        if (_timelines.contains(key.symbol)) {
            const Nested inner = nested(layer, frame);
            draw(canvas, inner.movie, inner.frame, m, alpha * key.alpha);
            continue;
        }
        // A scale of 0 gives a matrix without an inverse, which would put the canvas into an error
        // state and stop all later drawing.
        if (std::abs(m.determinant()) < 1e-9) continue; // without any area
        cairo_save(canvas);
        const cairo_matrix_t matrix{m.a, m.b, m.c, m.d, m.tx, m.ty};
        cairo_transform(canvas, &matrix);
        if (auto it = _pictures.find(key.symbol); it != _pictures.end()) {
            Surface surface = surfaceOf(tinted(key.symbol, key.tint));
            // Pieces that are joined edge to edge show no seam in the game either.
            cairo_pattern_t* pattern = cairo_pattern_create_for_surface(surface.get());
            cairo_pattern_set_extend(pattern, CAIRO_EXTEND_PAD);
            cairo_set_source(canvas, pattern);
            // The canvas holds its own reference to the pattern, and the pattern one to the
            // surface.
            cairo_pattern_destroy(pattern);
            cairo_set_antialias(canvas, CAIRO_ANTIALIAS_NONE);
            // Padding repeats the edge pixels without end, so the clip must confine the paint to
            // the picture.
            cairo_rectangle(canvas, 0, 0, it->second->width, it->second->height);
            cairo_clip(canvas);
            cairo_paint_with_alpha(canvas, alpha * key.alpha);
        } else { // an object of the game
            cairo_rectangle(canvas, 0, 0, 60, 90);
            cairo_set_source_rgba(canvas, 1, 1, 1, alpha * key.alpha);
            cairo_fill(canvas);
        }
        cairo_restore(canvas);
    }
}

Box Player::bounds(const std::string& movie, int frame, const Matrix& place) const {
    Box box;
    for (const TimelineLayer& layer : _timelines.at(movie).layers) {
        const Keyframe key = layer.at(frame);
        if (key.symbol.empty() || !key.visible || key.alpha <= 0) continue;
        const Matrix m = place * key.matrix();
        if (_timelines.contains(key.symbol)) {
            const Nested inner = nested(layer, frame);
            const Box other = bounds(inner.movie, inner.frame, m);
            // An empty box still has its sides at 1e9 and -1e9, and adding those would blow up the
            // result.
            if (!other.empty()) box.add({other.left, other.top}), box.add({other.right, other.bottom});
            continue;
        }
        auto it = _pictures.find(key.symbol);
        const double width = it != _pictures.end() ? it->second->width : 60;
        const double height = it != _pictures.end() ? it->second->height : 90;
        // All four corners count, since a turned or skewed picture can reach furthest with any of
        // them.
        for (const Point corner : {Point{0, 0}, {width, 0}, {0, height}, {width, height}}) box.add(m * corner);
    }
    return box;
}
