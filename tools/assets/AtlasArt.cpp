#include "assets/AtlasArt.hpp"

#include "assets/ArtError.hpp"
#include "assets/Parallel.hpp"

#include <algorithm>
#include <cmath>

void AtlasArt::addMovie(const std::string& id, const std::filesystem::path& file) {
    Movie movie{readRecipe(file, _folder), {}};
    movie.shown = playRecipe(movie.recipe);
    for (size_t i = 0; i < movie.recipe.layers.size(); ++i) {
        const RecipeLayer& layer = movie.recipe.layers[i];
        if (layer.kind != RecipeLayer::PICTURE) continue;
        for (int frame = 0; frame < movie.recipe.frames; ++frame) {
            const Shown& shown = movie.shown[i][frame];
            double& scale = _scales[pictureAt(layer, frame)];
            if (!shown.visible || shown.alpha <= 0) continue;
            scale = std::max(
                {scale, std::hypot(shown.matrix.a, shown.matrix.b), std::hypot(shown.matrix.c, shown.matrix.d)});
        }
    }
    _movies[id] = std::move(movie);
}

LimbPicture AtlasArt::drawOne(const PictureName& name, double scale) const {
    const Drawing& drawing = _folder.drawing(name.drawing);
    if (!name.limb.empty()) return drawing.renderLimb(name.limb, scale);
    if (name.part < 0) return {drawing.render(scale), 0, 0};
    const int columns[] = {0, name.panel[0], int(std::lround(drawing.width())) - name.panel[2],
                           int(std::lround(drawing.width()))};
    const int rows[] = {0, name.panel[1], int(std::lround(drawing.height())) - name.panel[3],
                        int(std::lround(drawing.height()))};
    const int column = name.part % 3, row = name.part / 3;
    return {cut(drawing.render(),
                {columns[column], rows[row], columns[column + 1] - columns[column], rows[row + 1] - rows[row]}),
            0, 0};
}

void AtlasArt::draw(const Source& source) {
    std::erase_if(_scales, [](const auto& entry) { return entry.second <= 0; }); // never seen
    std::vector<std::pair<PictureName, double>> names(_scales.begin(), _scales.end());
    std::vector<LimbPicture> pictures(names.size());
    std::vector<std::string> errors(names.size());
    forEachIndex(names.size(), [&](size_t i) {
        auto& [name, scale] = names[i];
        constexpr double STEPS = 16;
        scale = name.part >= 0 ? 1 : std::min(1.0, std::ceil(scale * STEPS - 0.01) / STEPS);
        const std::string key =
            _folder.drawing(name.drawing).source() + "\n" + name.symbol() + "\n" + std::to_string(scale);
        try {
            pictures[i] = source(key, [this, &name = name, scale = scale] { return drawOne(name, scale); });
        } catch (const ArtError& error) {
            errors[i] = error.what();
            pictures[i] = {Picture(2, 2), 0, 0};
        }
    });
    for (size_t i = 0; i < names.size(); ++i) {
        const auto& [name, scale] = names[i];
        if (!errors[i].empty()) _faults.push_back(errors[i]);
        const Drawing& drawing = _folder.drawing(name.drawing);
        Picture& pixels = pictures[i].picture;
        Symbol symbol{name.symbol()};
        if (_movieNames.contains(symbol.name)) symbol.name += "#1";
        symbol.width = pixels.width, symbol.height = pixels.height;
        symbol.scaleX = symbol.scaleY = scale;
        if (!name.limb.empty()) {
            for (const Limb& limb : drawing.limbs()) {
                if (limb.name != name.limb) continue;
                const Point pivot = drawing.limbPivot(limb);
                symbol.pivotX = pivot.x * scale - pictures[i].x, symbol.pivotY = pivot.y * scale - pictures[i].y;
            }
        } else if (name.part < 0) {
            symbol.scaleX = pixels.width / drawing.width(), symbol.scaleY = pixels.height / drawing.height();
            symbol.pivotX = drawing.pivot().x * symbol.scaleX, symbol.pivotY = drawing.pivot().y * symbol.scaleY;
        }
        _symbols[name] = std::move(symbol);
        _pixels[name] = std::move(pixels);
    }
}

Timeline AtlasArt::timeline(const std::string& id) const {
    const Movie& movie = _movies.at(id);
    static const Symbol unseen;
    return fitTimeline(id, movie.recipe, movie.shown, [this](const PictureName& name) -> const Symbol& {
        auto it = _symbols.find(name);
        return it != _symbols.end() ? it->second : unseen;
    });
}
