#include "kinora/Molds.hpp"

#include <algorithm>
#include <simdjson.h>
#include <stdexcept>

using simdjson::dom::array;
using simdjson::dom::element;

namespace {

element require(const element& record, std::string_view key) {
    element value;
    if (record[key].get(value) == simdjson::SUCCESS) return value;
    throw std::runtime_error("Required field '" + std::string(key) + "' not present in " + simdjson::to_string(record));
}

array list(const element& value) {
    array items;
    if (value.get(items) == simdjson::SUCCESS) return items;
    throw std::runtime_error("no list: " + simdjson::to_string(value));
}

double number(const element& value) {
    double n = 0;
    if (value.get(n) == simdjson::SUCCESS) return n;
    throw std::runtime_error("no number: " + simdjson::to_string(value));
}

std::string text(const element& value) {
    std::string_view s;
    return value.get(s) == simdjson::SUCCESS ? std::string(s) : std::string();
}

bool isTrue(const element& record, std::string_view key) {
    bool b = false;
    return record[key].get(b) == simdjson::SUCCESS && b;
}

void readPair(const element& value, double& a, double& b, double mult = 1) {
    const array pair = list(value);
    if (pair.size() < 2) throw std::runtime_error("no pair: " + simdjson::to_string(value));
    a = number(pair.at(0)) * mult;
    b = number(pair.at(1)) * mult;
}

// There are tens of thousands: each is gone through once.
KeyframeMold readKeyframe(const element& o, double mult) {
    constexpr std::string_view MULTIPLERS[] = {"redMultipler", "greenMultipler", "blueMultipler"};
    constexpr std::string_view OFFSETS[] = {"redOffset", "greenOffset", "blueOffset"};
    KeyframeMold k;
    k.index = int(number(require(o, "index")));
    k.duration = int(number(require(o, "duration")));
    for (const auto& [key, value] : simdjson::dom::object(o)) {
        if (key == "ref") k.ref = text(value);
        if (key == "label") k.label = text(value);
        if (key == "tintColor") k.tintColor = text(value);
        if (key == "loc") readPair(value, k.x, k.y, mult);
        if (key == "scale") readPair(value, k.scaleX, k.scaleY);
        if (key == "skew") readPair(value, k.skewX, k.skewY);
        if (key == "pivot") readPair(value, k.pivotX, k.pivotY, mult);
        if (key == "alpha") k.alpha = number(value);
        if (key == "ease") k.ease = number(value);
        if (key == "visible" && value.is_bool()) k.visible = bool(value);
        if (key == "tweened" && value.is_bool()) k.tweened = bool(value);
        for (int i = 0; i < 3; ++i) {
            if (key == MULTIPLERS[i]) k.multipler[i] = number(value);
            if (key == OFFSETS[i]) k.offset[i] = number(value);
        }
    }
    return k;
}

std::shared_ptr<MovieMold> readMovie(const element& o, double mult) {
    auto movie = std::make_shared<MovieMold>();
    movie->id = text(require(o, "id"));
    movie->kind = isTrue(o, "isStaticMovie")   ? MovieKind::fixed
                  : isTrue(o, "isSampleMovie") ? MovieKind::sample
                                               : MovieKind::timeline;
    for (const element l : list(require(o, "layers"))) {
        LayerMold layer;
        layer.name = text(require(l, "name"));
        for (const element k : list(require(l, "keyframes"))) layer.keyframes.push_back(readKeyframe(k, mult));
        element value;
        layer.flipbook = l["flipbook"].get(value) == simdjson::SUCCESS; // whatever it says
        movie->layers.push_back(std::move(layer));
    }
    movie->fillLabels();
    return movie;
}

// A name that ends in "@2x" was drawn at twice the size.
int scaleFactorOf(std::string file) {
    file = file.substr(file.rfind('/') + 1);
    file = file.substr(0, file.rfind('.'));
    const size_t at = file.rfind('@');
    if (at == std::string::npos || file.back() != 'x') return 1;
    const std::string digits = file.substr(at + 1, file.size() - at - 2);
    const bool isNumber = !digits.empty() && digits.find_first_not_of("0123456789") == std::string::npos;
    return isNumber ? std::max(1, std::stoi(digits)) : 1;
}

} // namespace

int MovieMold::frames() const {
    int most = 0;
    for (const LayerMold& layer : layers) most = std::max(most, layer.frames());
    return most;
}

void MovieMold::fillLabels() {
    labels.assign(size_t(frames()), {});
    if (labels.empty()) return;
    labels.front().push_back("kinora.movie.FIRST_FRAME");
    labels.back().push_back("kinora.movie.LAST_FRAME");
    for (const LayerMold& layer : layers)
        for (const KeyframeMold& k : layer.keyframes)
            if (!k.label.empty()) labels.at(size_t(k.index)).push_back(k.label);
}

LibraryMold LibraryMold::fromJSON(const std::string& json, double mult) {
    simdjson::dom::parser parser;
    element o;
    if (const auto error = parser.parse(json).get(o))
        throw std::runtime_error(std::string("library file: ") + simdjson::error_message(error));

    LibraryMold library;
    library.frameRate = number(require(o, "frameRate"));
    require(o, "md5");
    library.isNamespaced = isTrue(o, "isNamespaced");
    for (const element m : list(require(o, "movies"))) {
        library.movies.push_back(readMovie(m, mult));
        library.movies.back()->frameRate = library.frameRate;
    }

    // The largest group that isn't larger than the display's scale, which is 1; else the smallest.
    element best;
    int bestFactor = 0;
    for (const element group : list(require(o, "textureGroups"))) {
        const int factor = int(number(require(group, "scaleFactor")));
        const bool isBetter =
            !bestFactor || (factor <= 1 ? bestFactor > 1 || factor > bestFactor : factor < bestFactor);
        if (isBetter) best = group, bestFactor = factor;
    }
    if (!bestFactor) return library;
    for (const element atlas : list(require(best, "atlases"))) {
        const double factor = scaleFactorOf(text(require(atlas, "file")));
        for (const element t : list(require(atlas, "textures"))) {
            AtlasTextureMold texture;
            texture.symbol = text(require(t, "symbol"));
            for (const char* key : {"rect", "tint_color"}) require(t, key);
            readPair(require(t, "origin"), texture.originX, texture.originY, 1 / factor);
            library.textures.push_back(std::move(texture));
        }
    }
    return library;
}
