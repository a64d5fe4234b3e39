#include "kinora/LibraryKinora.hpp"

#include "kinora/Movie.hpp"
#include "kinora/SampleMovie.hpp"
#include "kinora/StaticMovie.hpp"

#include <stdexcept>

LibraryKinora::LibraryKinora(const LibraryMold& mold, const TextureAtlas* atlas) : _isNamespaced(mold.isNamespaced) {
    for (const AtlasTextureMold& t : mold.textures) {
        const TextureRef texture = atlas ? atlas->find(t.symbol) : nullptr;
        if (!texture) throw std::runtime_error(t.symbol + " no have texture");
        _creators[t.symbol] = {nullptr, texture, {t.originX, t.originY}};
    }
    for (auto& movie : mold.movies) _creators[movie->id] = {movie, nullptr, {}};
}

void LibraryKinora::checkAlive() const {
    if (_isDisposed) throw std::logic_error("This LibraryKinora has been disposed");
}

const LibraryKinora::Creator& LibraryKinora::creator(const std::string& symbol) const {
    checkAlive();
    const auto it = _creators.find(symbol);
    if (it == _creators.end()) throw std::runtime_error("No such id '" + symbol + "'");
    return it->second;
}

Ref<DisplayObject> LibraryKinora::createDisplayObject(const std::string& symbol) const {
    const Creator& c = creator(symbol);
    if (c.movie) switch (c.movie->kind) {
        case MovieKind::timeline: return make<Movie>(c.movie, *this);
        case MovieKind::fixed: return make<StaticMovie>(*c.movie, *this);
        case MovieKind::sample: return make<SampleMovie>(c.movie, *this);
        }
    auto image = make<Image>(c.texture);
    image->setPivot(c.origin.x, c.origin.y);
    image->setName(symbol);
    image->setTouchable(false);
    return image;
}

template <class T> Ref<T> LibraryKinora::create(const std::string& symbol, const char* kind) const {
    const Ref<DisplayObject> object = createDisplayObject(symbol);
    if (T* wanted = dynamic_cast<T*>(object.get())) return Ref<T>(wanted);
    throw std::runtime_error(symbol + " is not " + kind);
}

Ref<Movie> LibraryKinora::createMovie(const std::string& s) const {
    return create<Movie>(s, "a Movie");
}
Ref<StaticMovie> LibraryKinora::createStaticMovie(const std::string& s) const {
    return create<StaticMovie>(s, "a StaticMovie");
}
Ref<SampleMovie> LibraryKinora::createSampleMovie(const std::string& s) const {
    return create<SampleMovie>(s, "a SampleMovie");
}
Ref<Image> LibraryKinora::createImage(const std::string& s) const {
    return create<Image>(s, "an Image");
}

TextureRef LibraryKinora::getImageTexture(const std::string& symbol) const {
    if (const Creator& c = creator(symbol); c.texture) return c.texture;
    throw std::runtime_error(symbol + " is not an Image");
}

std::vector<std::string> LibraryKinora::symbols(MovieKind kind) const {
    checkAlive();
    std::vector<std::string> names;
    for (auto& [name, c] : _creators)
        if (c.movie && c.movie->kind == kind) names.push_back(name);
    return names;
}

std::vector<std::string> LibraryKinora::imageSymbols() const {
    checkAlive();
    std::vector<std::string> names;
    for (auto& [name, c] : _creators)
        if (c.texture) names.push_back(name);
    return names;
}

bool LibraryKinora::contains(const std::string& symbol, MovieKind kind) const {
    checkAlive();
    const auto it = _creators.find(symbol);
    return it != _creators.end() && it->second.movie && it->second.movie->kind == kind;
}

void LibraryKinora::dispose() {
    checkAlive();
    _isDisposed = true;
    _creators.clear();
}
