/*
 * Shows the bombs of the rules as explosions, flying arrows and rays. Arrows and rays are moved by
 * step(), one step at a time, so that they stay level with the rules; the rest runs on tweens of
 * the clock. An arrow lives in _arrows from arrowStarts() to arrowGone(), whereas a ray ends by
 * itself when fly() returns false. colorBombStarts() has to come before its rays, since it chooses
 * the head they carry.
 */
#include "board/BombEffects.hpp"

#include "base/MathUtils.hpp"
#include "board/BoardEffects.hpp"
#include "board/BoardTiles.hpp"
#include "board/LevelLayers.hpp"
#include "board/Stock.hpp"
#include "board/TileFactory.hpp"
#include "framework/DeviceAdapt.hpp"
#include "rules/Times.hpp"

#include <numbers>

using std::numbers::pi;

namespace {

constexpr double ALONE = 3.5, PAIRED = 5.5, WHOLE_BOARD = 9; // how far shock waves run, in cells

} // namespace

void BombEffects::step() {
    for (Arrow& arrow : _arrows) {
        // While it glides, the arrow moves only sideways; its own speed sets in once the glide
        // steps are used up.
        const Point way = arrow.glideSteps > 0 ? arrow.glide : arrow.speed;
        if (arrow.glideSteps > 0) --arrow.glideSteps;
        arrow.movie->setPosition(arrow.movie->position() + way);
    }
    std::erase_if(_rays, [this](Ray& ray) { return !fly(ray); });
}

// The tail follows on the same way. Where the head arrives it bursts.
bool BombEffects::fly(Ray& ray) {
    constexpr int GAP = 2, BURST = 8; // steps
    constexpr double HEAD = 112;      // design units
    if (ray.delay > 0) {
        --ray.delay;
        return true;
    }
    ++ray.step;
    const int count = int(ray.images.size());
    for (int k = 0; k < count; ++k) {
        Image& image = *ray.images[k];
        // Head and first light share the same step, then each light is 2 steps later than the one
        // before: the last of 8 images is 12 behind.
        const int step = ray.step - std::max(0, k - 1) * GAP; // the first light lies around the head
        const double burst = k == 0 ? std::max(0, step - ray.steps) / double(BURST) : 0;
        // The head outlives its arrival by the burst, but a light of the tail vanishes as soon as
        // it arrives.
        image.setVisible(step > 0 && (k == 0 ? burst < 1 : step < ray.steps));
        if (!image.isVisible()) continue;
        // Held at 1, so the head stays on the target while it bursts.
        image.setPosition(ray.path.at(std::min(1.0, double(step) / ray.steps)));
        if (k > 0) continue;
        image.setRotation(0.2 * step);
        // Dividing by the width of the texture gives each head picture the same size. It grows
        // from 0.4 at step 1 to full size at step 7, and the burst adds up to as much again.
        image.setScale((std::min(1.0, 0.3 + 0.1 * step) + burst) * adaptSize(HEAD) / image.texture()->width *
                       _stock.scale());
        image.setAlpha(1 - burst);
    }
    // With 20 steps the head arrives at 20 and has burst at 28, the last light is hidden at 32,
    // and at 36 the images go back to the stock.
    if (ray.step < ray.steps + std::max(BURST, count * GAP)) return true;
    for (const auto& image : ray.images) _stock.putBack(image);
    return false;
}

// No two look the same.
void BombEffects::explodeInFinale(Cell cell) {
    const double scale = MathUtils::getRandom(0.9, 1.4);
    _effects.play("boost_bomb_expload", *_layers.bomb, _layers.centre(cell), scale)
        .setRotation(MathUtils::getRandom(0, 2 * pi));
}

// One of many in a long finale: it swells like a toy, and goes out in a few sparks.
void BombEffects::bombPops(Cell cell) {
    constexpr double TIME = 0.06; // seconds
    constexpr int SPARKS = 6;
    const auto image = _stock.image("bomb1");
    _layers.bomb->addChild(image);
    image->setPosition(_layers.centre(cell));
    image->setScale(_stock.scale());
    // The image goes back only after the sparks are thrown, because they start from its position.
    _clock.tween(image.get(), TIME, Ease::out)
        .delay(_effects.finaleDelay(cell))
        .scaleTo(1.3 * _stock.scale())
        .onComplete(this, [this, image, putBack = _stock.puttingBack(image)] {
            _effects.throwSparks(image->position(), SPARKS);
            putBack();
        });
}

void BombEffects::bombExplodes(Cell cell, bool isPaired) {
    // In the finale the explosion is put off until the cell's turn comes, and pairing makes no
    // difference to it.
    if (const double wait = _effects.finaleDelay(cell); wait > 0) {
        _clock.call(this, wait, [this, cell] { explodeInFinale(cell); });
        return;
    }
    const Point middle = _layers.centre(cell);
    // A paired one takes its time: the rules wait for it, too.
    _effects.play("boost_bomb_expload", *_layers.bomb, middle, isPaired ? 1.5 : 1).setFrameRate(isPaired ? 44 : 60);
    if (!isPaired) return;
    _effects.throwSparks(middle);
}

void BombEffects::bombPairExplodes(Cell a, Cell b) {
    _effects.shockWave("gold_ring", (_layers.centre(a) + _layers.centre(b)) * 0.5, PAIRED);
}

void BombEffects::crossBombExplodes(Cell cell, bool isPaired) {
    _effects.play("booster_cross_bomb_expload", *_layers.bomb, _layers.centre(cell), isPaired ? 1.5 : 1);
    if (isPaired) _effects.shockWave("gold_ring", _layers.centre(cell), PAIRED);
}

void BombEffects::arrowStarts(int id, Direction direction, Cell from, Cell lane, bool isGliding) {
    // The way gives the flight, the lane minus the start gives the sideways shift of a gliding
    // arrow.
    const Cell way = offset(direction), aside = lane - from;
    const double unit = _layers.blockSize / Measures::CELL;
    const auto movie = _stock.movie("arrow_animation");
    _layers.effect->addChild(movie);
    _clock.add(movie.get());
    movie->setPosition(_layers.centre(from));
    // The picture points up when it isn't turned: a way of i = -1 gives -90 + 90 = 0 degrees, and
    // j = 1 gives 90.
    movie->setRotation(std::atan2(way.i, way.j) + pi / 2);
    Arrow arrow{id, movie, Point{double(way.j), double(way.i)} * (Measures::ARROW_SPEED * unit), {}, 0};
    if (isGliding) {
        movie->setPosition(movie->position() + Point{double(way.j), double(way.i)} * (Measures::ARROW_START * unit));
        // Split evenly over the glide, so that after ARROW_GLIDE steps the arrow has shifted by
        // exactly the cells between start and lane.
        arrow.glide = Point{double(aside.j), double(aside.i)} * (_layers.blockSize / Times::ARROW_GLIDE);
        arrow.glideSteps = Times::ARROW_GLIDE;
    }
    _arrows.push_back(std::move(arrow));
}

BombEffects::Arrow& BombEffects::arrow(int id) {
    // The id must belong to an arrow in flight, as the result of the search isn't checked. The
    // reference holds only until _arrows changes.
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
    // The tween above already has the movie, so it must be set up before this: afterwards the
    // reference means another arrow. Filling the gap with the last one changes their order, which
    // is harmless since they are found by id. Once out of the list, the arrow is no longer moved
    // by step().
    std::swap(gone, _arrows.back());
    _arrows.pop_back();
}

void BombEffects::colorBombStarts(const Tile& bomb, int partner) {
    const bool isGreatest = partner == TILE_BOMB3;
    const TileView& view = _tiles.view(bomb);
    view.movie()->setVisible(false);
    _effects.play("boost_colored__expload", *_layers.bomb, view.position(), isGreatest ? 1.5 : 1);
    // A partner of 0 means that the bomb goes off alone.
    _effects.shockWave("rainbow_ring", view.position(), isGreatest ? WHOLE_BOARD : partner ? PAIRED : ALONE);
    if (isGreatest) _effects.flash();
    _rayHead = isGreatest ? 0 : partner;
}

// They swirl out, all to the same side.
void BombEffects::rayStarts(Cell from, const Tile& to, int delay, int steps) {
    const Point start = _layers.centre(from), end = _layers.centre(to.cell()), way = end - start;
    const std::uint32_t light = TileFactory::getTileLightByNum(to.tileNum);
    // The middle point is pushed aside at a right angle by 0.3 of the distance: for a way of (100,
    // 0) it lies 30 above the centre of the line.
    Ray ray{{}, {start, (start + end) * 0.5 + Point{way.y, -way.x} * 0.3, end}, delay, steps};
    // From the tail to the head, so that the head is added last and lies on top.
    for (int k = int(ray.images.size()) - 1; k >= 0; --k) {
        const auto image = _stock.image(k > 0      ? k % 2 ? "color_glow" : "color_star"
                                        : _rayHead ? TileFactory::getTileStrByNum(_rayHead, _stock.mode())
                                                   : "color_bomb_ele");
        _layers.effect->addChild(image);
        image->setVisible(false);
        if (k > 0) image->setColor(light);
        // From 0.8 at the head down to 0.25 at the last light. For the head, fly() sets scale and
        // alpha anew once it is seen.
        image->setScale(std::lerp(0.8, 0.25, k / double(ray.images.size() - 1)) * _stock.scale());
        image->setAlpha(1 - 0.1 * k);
        ray.images[k] = image;
    }
    _rays.push_back(std::move(ray));
    TileView& target = _tiles.view(to);
    _layers.tile->setChildIndex(&target, _layers.tile->numChildren());
    // Given the same delay and duration as the ray, so the tile is charged while the ray is on its
    // way.
    target.charge(light, delay * STEP, steps * STEP);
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
    // Kept after its flight: the image stays until tileMade() reports a bomb growing on that cell.
    _spareMoves.push_back({to, image});
}

void BombEffects::tileMade(const Tile& tile, Entry entry) {
    if (entry != Entry::grows) return;
    std::erase_if(_spareMoves, [&](const SpareMove& move) {
        if (move.to != tile.cell()) return false;
        // Otherwise a tween still running would go on moving an image that the stock may have lent
        // out again.
        _clock.removeTweens(move.image.get());
        _stock.putBack(move.image);
        return true;
    });
}
