#include "board/Stock.hpp"

namespace {

void reset(DisplayObject& object, double scale) {
    object.setPosition(0, 0);
    object.setScale(scale);
    object.setRotation(0);
    object.setSkew(0, 0);
    object.setAlpha(1);
    object.setVisible(true);
}

} // namespace

Ref<Image> Stock::image(std::string_view name) {
    Ref<Image> image;
    if (_images.empty()) {
        image = make<Image>(texture(name));
        image->setTouchable(false);
    } else {
        image = std::move(_images.back());
        _images.pop_back();
        image->setTexture(texture(name));
        image->setColor(0xffffff);
        image->setLook({});
    }
    reset(*image, _scale);
    image->setPivot(image->texture()->width / 2, image->texture()->height / 2);
    return image;
}

Ref<Movie> Stock::movie(std::string_view name) {
    auto& spare = _movies.find(name) == _movies.end() ? _movies[std::string(name)] : _movies.find(name)->second;
    Ref<Movie> movie;
    if (spare.empty()) {
        movie = _library.createMovie(std::string(name));
        movie->setTouchable(false);
    } else {
        movie = std::move(spare.back());
        spare.pop_back();
        movie->goTo(0);
    }
    reset(*movie, _scale);
    movie->loop();
    return movie;
}

void Stock::putBack(const Ref<Image>& image) {
    image->removeFromParent();
    _images.push_back(image);
}

void Stock::putBack(const Ref<Movie>& movie) {
    movie->removeFromParent();
    _movies.find(movie->name())->second.push_back(movie);
}

void Stock::prepare(std::string_view movie, int count) {
    std::vector<Ref<Movie>> movies;
    for (int i = 0; i < count; ++i) movies.push_back(this->movie(movie));
    for (const auto& made : movies) putBack(made);
}
