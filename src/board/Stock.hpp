#pragma once

// Pictures and movies of the board that have done their part wait here to be shown again, so that a cascade makes nothing
// new. All come centred, at the board's scale, and take no touches.

#include "kinora/LibraryKinora.hpp"
#include "kinora/Movie.hpp"
#include "player/LevelRun.hpp"

class Stock {
public:
    Stock(AtlasRef atlas, const LibraryKinora& library, double scale, GameMode mode)
        : _atlas(std::move(atlas)), _library(library), _scale(scale), _mode(mode) {}

    double scale() const { return _scale; }
    GameMode mode() const { return _mode; } // which changes a tile's look
    TextureRef texture(std::string_view name) const { return _atlas->texture(name); }

    Ref<Image> image(std::string_view name);
    Ref<Movie> movie(std::string_view name); // loops from its first frame; on no clock

    // Takes it off the screen. Whoever moves it has let go of it.
    void putBack(const Ref<Image>& image);
    void putBack(const Ref<Movie>& movie);
    template <class T> std::function<void()> puttingBack(const Ref<T>& shown) { // for the end of its last tween
        return [this, shown = shown.get()] { putBack(Ref<T>(shown)); };
    }
    void prepare(std::string_view movie, int count); // so many are there before they are needed

private:
    AtlasRef _atlas;
    const LibraryKinora& _library;
    double _scale;
    GameMode _mode;
    PoolVector<Ref<Image>> _images;
    std::map<std::string, PoolVector<Ref<Movie>>, std::less<>> _movies;
};
