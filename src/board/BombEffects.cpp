#include "board/BombEffects.hpp"

#include "base/MathUtils.hpp"
#include "board/BoardEffects.hpp"
#include "board/BoardTiles.hpp"
#include "board/LevelLayers.hpp"
#include "board/Stock.hpp"
#include "rules/Times.hpp"

#include <numbers>

using std::numbers::pi;

void BombEffects::step() {
    for (Arrow& arrow : _arrows) {
        const Point way = arrow.glideSteps > 0 ? arrow.glide : arrow.speed;
        if (arrow.glideSteps > 0) --arrow.glideSteps;
        arrow.movie->setPosition(arrow.movie->position() + way);
    }
    std::erase_if(_rays, [this](Ray& ray) {
        if (ray.delay > 0) {
            --ray.delay;
            return false;
        }
        if (ray.step++ == ray.steps) {
            _stock.putBack(ray.image);
            return true;
        }
        Image& image = *ray.image;
        const double t = double(ray.step) / ray.steps;
        const Point pos = ray.path.at(t), way = pos - image.position();
        if (way.length() > 0) image.setRotation(std::atan2(way.y, way.x) + pi / 2);
        image.setPosition(pos);
        image.setScale(3 * _stock.scale() * std::min(1.0, t / 0.1));
        return false;
    });
}

void BombEffects::bombExplodes(Cell cell, bool isBig) {
    const Point middle = _layers.centre(cell);
    // A big one takes its time: the rules wait for it, too.
    _effects.play("boost_bomb_expload", *_layers.bomb, middle, isBig ? 1.5 : 1).setFrameRate(isBig ? 44 : 60);
    if (isBig) _effects.throwSparks(middle);
}

void BombEffects::crossBombExplodes(Cell cell) {
    _effects.play("booster_cross_bomb_expload", *_layers.bomb, _layers.centre(cell));
}

void BombEffects::arrowStarts(int id, Direction direction, Cell from, Cell lane, bool isGliding) {
    const Cell way = offset(direction), aside = lane - from;
    const double unit = _layers.blockSize / Measures::CELL;
    const auto movie = _stock.movie("arrow_animation");
    _layers.effect->addChild(movie);
    _clock.add(movie.get());
    movie->setPosition(_layers.centre(from));
    movie->setRotation(std::atan2(way.i, way.j) + pi / 2);
    Arrow arrow{id, movie, Point{double(way.j), double(way.i)} * (Measures::ARROW_SPEED * unit), {}, 0};
    if (isGliding) {
        movie->setPosition(movie->position() + Point{double(way.j), double(way.i)} * (Measures::ARROW_START * unit));
        arrow.glide = Point{double(aside.j), double(aside.i)} * (_layers.blockSize / Times::ARROW_GLIDE);
        arrow.glideSteps = Times::ARROW_GLIDE;
    }
    _arrows.push_back(std::move(arrow));
}

BombEffects::Arrow& BombEffects::arrow(int id) {
    return *std::find_if(_arrows.begin(), _arrows.end(), [id](const Arrow& arrow) { return arrow.id == id; });
}

void BombEffects::arrowHits(int id, const Tile&) {
    _effects.arrowTrace(arrow(id).movie->position());
}

// It flies on over the board's edge and fades there.
void BombEffects::arrowGone(int id) {
    Arrow& gone = arrow(id);
    const Point end = gone.movie->position() + gone.speed * 6;
    _clock.tween(gone.movie.get(), 0.1).moveTo(end.x, end.y).fadeTo(0).onComplete(this, _stock.puttingBack(gone.movie));
    std::swap(gone, _arrows.back());
    _arrows.pop_back();
}

void BombEffects::colorBombStarts(const Tile& bomb) {
    const TileView& view = _tiles.view(bomb);
    view.movie()->setVisible(false);
    _effects.play("boost_colored__expload", *_layers.bomb, view.position());
}

void BombEffects::rayStarts(Cell from, Cell to, int delay, int steps) {
    const Point start = _layers.centre(from), end = _layers.centre(to);
    const int distance = int((end - start).length());
    const Point bend{double(MathUtils::getRandomInt(-distance, distance)),
                     double(MathUtils::getRandomInt(-distance, distance))};
    const auto image = _stock.image("color_bomb_ele");
    _layers.effect->addChild(image);
    image->setPosition(start);
    image->setScale(0);
    _rays.push_back({image, {start, (start + end) * 0.5 + bend * 0.5, end}, delay, 0, steps});
}

void BombEffects::throwMove(Point from, Cell to, int steps) {
    const auto image = _stock.image("bomb1");
    _layers.score->addChild(image);
    const Point end = _layers.centre(to);
    const double time = steps * STEP, scale = _stock.scale();
    image->setPosition(from);
    image->setScale(0.55 * scale);
    _clock.tween(image.get(), time, Ease::inOutSine).moveTo(end.x, end.y);
    _clock.tween(image.get(), time / 2, Ease::out).scaleTo(1.5 * scale);
    _clock.tween(image.get(), time / 2, Ease::in).delay(time / 2).scaleTo(0.5 * scale);
    _spareMoves.push_back({to, image});
}

void BombEffects::tileMade(const Tile& tile, Entry entry) {
    if (entry != Entry::grows) return;
    std::erase_if(_spareMoves, [&](const SpareMove& move) {
        if (move.to != tile.cell()) return false;
        _clock.removeTweens(move.image.get());
        _stock.putBack(move.image);
        return true;
    });
}
