#pragma once

// A loaded animation library: makes movies and pictures by symbol name. It holds no texture; the atlas belongs to
// whoever loaded it.

#include "kinora/Molds.hpp"
#include "platform/display/Image.hpp"

#include <map>

class Movie;
class SampleMovie;
class StaticMovie;

class LibraryKinora : public Object {
public:
    LibraryKinora(const LibraryMold& mold, const TextureAtlas* atlas);
    // From the text of the library's file; mult turns its positions into those of the loaded art.
    LibraryKinora(const std::string& json, const TextureAtlas* atlas, double mult)
        : LibraryKinora(LibraryMold::fromJSON(json, mult), atlas) {}

    Ref<DisplayObject> createDisplayObject(const std::string& symbol) const; // of whatever kind it is
    Ref<Movie> createMovie(const std::string& symbol) const;
    Ref<StaticMovie> createStaticMovie(const std::string& symbol) const;
    Ref<SampleMovie> createSampleMovie(const std::string& symbol) const;
    Ref<Image> createImage(const std::string& symbol) const;
    TextureRef getImageTexture(const std::string& symbol) const;

    std::vector<std::string> movieSymbols() const { return symbols(MovieKind::timeline); }
    std::vector<std::string> staticMovieSymbols() const { return symbols(MovieKind::fixed); }
    std::vector<std::string> imageSymbols() const;
    bool containsAnimation(const std::string& symbol) const { return contains(symbol, MovieKind::timeline); }
    bool containsStaticMovie(const std::string& symbol) const { return contains(symbol, MovieKind::fixed); }
    bool isNamespaced() const { return _isNamespaced; }

    void dispose(); // from then on it makes nothing; what it made lives on

private:
    struct Creator { // a movie, or a picture with its registration point
        std::shared_ptr<const MovieMold> movie;
        TextureRef texture;
        Point origin;
    };
    const Creator& creator(const std::string& symbol) const;
    void checkAlive() const;
    std::vector<std::string> symbols(MovieKind kind) const;
    bool contains(const std::string& symbol, MovieKind kind) const;
    template <class T> Ref<T> create(const std::string& symbol, const char* kind) const;

    std::map<std::string, Creator> _creators;
    bool _isNamespaced = false;
    bool _isDisposed = false;
};
