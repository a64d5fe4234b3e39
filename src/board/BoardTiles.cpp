/*
 * Turns what the rules tell about tiles into motion on the stage. tileMade() takes a view from the
 * spares and puts it into the tile's slot; later calls find it there until tileGone() empties the
 * slot and putAway() returns the view to the spares. Position is animated on the view itself and
 * scale on its body, so a fall and a squash can run together and one can be replaced without the
 * other. The flag isFalling joins the cells of a fall into one movement until tileLands() ends it.
 */
#include "board/BoardTiles.hpp"

#include "base/MathUtils.hpp"
#include "board/BoardEffects.hpp"
#include "board/LevelLayers.hpp"
#include "board/Stock.hpp"
#include "board/TileFactory.hpp"
#include "framework/DeviceAdapt.hpp"
#include "rules/Times.hpp"

#include <numbers>

namespace {

// A tile gathers speed as it leaves its place; from the second cell on it keeps it.
double start(double t) {
    // The ends stay at 0 and 1 while the slope rises from 0.6 to 1.4: at half the time the tile
    // has made 0.5 * 0.8 = 0.4 of the way.
    return t * (0.6 + 0.4 * t);
}

constexpr double GROW_TIME = 0.6;
constexpr double WAVE_START = 0.35, WAVE_GAP = 0.02;

} // namespace

void BoardTiles::tileMade(const Tile& tile, Entry entry) {
    // Slots may come in any order, so the list grows up to the one asked for; slots skipped on the
    // way stay null.
    if (tile.slot >= int(_views.size())) _views.resize(tile.slot + 1);
    if (_spare.empty()) _spare.push_back(make<TileView>(_stock, _clock));
    _views[tile.slot] = std::move(_spare.back());
    _spare.pop_back();

    TileView& view = *_views[tile.slot];
    _layers.tile->addChild(&view);
    view.setPosition(_layers.centre(tile.cell()));
    view.show(tile, _layers.blockSize);
    switch (entry) {
    case Entry::start: // a wave of them, while the leaves before the board part
        view.body()->setScale(0);
        // The sum of row and column makes the wave run diagonally: the tile at i = 3, j = 4 waits
        // 0.35 + 0.02 * 7 = 0.49 seconds.
        _clock.tween(view.body().get(), 0.25, Ease::outBack)
            .delay(WAVE_START + WAVE_GAP * (tile.i + tile.j))
            .scaleTo(1);
        break;
    case Entry::above:
        view.setY(view.y() - _layers.blockSize);
        // Already counted as falling, so a tileFalls() that follows goes on linearly and doesn't
        // start slowly or stretch the body again.
        view.isFalling = true;
        move(view, _layers.centre(tile.cell()), Times::MOVE, Ease::linear);
        view.picture()->setAlpha(0);
        // Hardly seen above the frame.
        _clock.tween(view.picture().get(), 0.6 * Times::MOVE * STEP).delay(0.4 * Times::MOVE * STEP).fadeTo(1);
        break;
    case Entry::grows: grow(tile, view); break;
    case Entry::appears: view.playMovie(TileFactory::getTileMovieByNum(tile.tileNum)); break;
    }
}

// The rarer the bomb, the more light it brings.
void BoardTiles::grow(const Tile& tile, TileView& view) {
    // Counts from 0 at TILE_BOMB1, so ranks 0, 1 and 2 throw 3, 7 and 11 sparks. The lowest rank
    // gets neither the birth movie nor the ring.
    const int rank = tile.tileNum - TILE_BOMB1;
    const Point place = view.position();
    view.body()->setScale(0);
    _clock.tween(view.body().get(), GROW_TIME, Ease::outBounce).scaleTo(1);
    _effects.arrowTrace(place);
    _effects.throwSparks(place, 3 + 4 * rank);
    if (rank > 0) {
        _effects.play("bomb_birth", *_layers.tile, place, 0.75 + 0.25 * rank);
        _layers.tile->addChild(&view); // above it
    }
    if (rank > 1) _effects.shockWave("rainbow_ring", place, 2);
}

void BoardTiles::move(TileView& view, Point to, int steps, Easing easing) {
    // Dropping the old tweens first lets a new target take over from wherever the view is now;
    // otherwise two tweens would pull at the same position.
    _clock.removeTweens(&view);
    _clock.tween(&view, steps * STEP, easing).moveTo(to.x, to.y);
}

void BoardTiles::tileFalls(const Tile& tile, Cell) {
    TileView& view = this->view(tile);
    // The tile already holds its new cell here, so that is the target. Only the first cell of a
    // fall uses start().
    move(view, _layers.centre(tile.cell()), Times::MOVE, view.isFalling ? Ease::linear : start);
    if (view.isFalling) return;
    view.isFalling = true;
    Container* body = view.body().get();
    // Replacing the tweens now would stop the growth that brings the body up from zero, and the
    // tile would be stretched out of nothing.
    if (body->scaleX() == 0) return; // a bomb that has only begun to grow
    _clock.removeTweens(body);
    _clock.tween(body, 0.2).to(Property::scaleX, 0.92).to(Property::scaleY, 1.08);
}

// It is pressed flat, hops a little and settles.
void BoardTiles::tileLands(const Tile& tile) {
    TileView& view = this->view(tile);
    view.isFalling = false;
    Container* body = view.body().get();
    _clock.removeTweens(body);
    _clock.tween(body, 0.06, Ease::out).to(Property::scaleX, 1.1).to(Property::scaleY, 0.88);
    _clock.tween(body, 0.22, Ease::outBack).delay(0.06).scaleTo(1);

    const Point place = _layers.centre(tile.cell());
    const double height = adaptSize(MathUtils::getRandomInt(10, 20)) * _stock.scale();
    const double time = 0.01 * MathUtils::getRandomInt(10, 17);
    // Whatever is left of the fall is cut off and the view set exactly on its cell, so that the
    // hop starts from there and comes back to the same height.
    _clock.removeTweens(&view);
    view.setPosition(place);
    _clock.tween(&view, time, Ease::out).to(Property::y, place.y - height);
    _clock.tween(&view, time, Ease::in).delay(time).to(Property::y, place.y);
}

void BoardTiles::tileLoosens(const Tile& tile) {
    if (_effects.isBlastGreat()) view(tile).tremble(Times::LOOSE * STEP);
}

void BoardTiles::tilesSwap(const Tile& top, const Tile& below) {
    const double half = Times::CHANGE / 2 * STEP;
    // Each tile is sent to the cell that the other one still holds, so this has to be called
    // before the two cells are exchanged. The upper tile swells to 1.3 and the lower shrinks to
    // 0.7 at half time, which looks like one passing over the other.
    const auto change = [&](const Tile& tile, Cell to, double scale) {
        TileView& view = this->view(tile);
        const Point end = _layers.centre(to);
        move(view, end, Times::CHANGE, Ease::inOutSine);
        Container* body = view.body().get();
        _clock.removeTweens(body);
        _clock.tween(body, half, Ease::out).scaleTo(scale);
        _clock.tween(body, half, Ease::in).delay(half).scaleTo(1);
    };
    change(top, below.cell(), 1.3);
    change(below, top.cell(), 0.7);
    _layers.tile->setChildIndex(&view(top), _layers.tile->numChildren());
}

// Wherever they are by now: a swap may have begun before the hint.
void BoardTiles::stopHints() {
    // Slots whose tile is gone hold null.
    for (const auto& view : _views)
        if (view) view->stopHint();
}

void BoardTiles::tileGone(const Tile& tile, Exit exit) {
    // Moving the view out leaves the slot null at once, so a new tile may take it even while the
    // old view still stands and waits. From here on view() must not be asked for this tile.
    Ref<TileView> view = std::move(_views[tile.slot]);
    const Point pos = view->position();
    // In the finale it stands until its bomb's turn comes.
    const double wait = exit == Exit::hidden ? _effects.finaleDelay(tile.cell()) : 0;
    if (wait > 0)
        _clock.tween(view.get(), wait).onComplete(this, [this, view = view.get()] { putAway(view); });
    else
        putAway(view.get());
    if (exit == Exit::matched)
        _effects.play(TileFactory::getTileAnimationByNum(tile.tileNum, _stock.mode()), *_layers.tile, pos);
    else if (exit == Exit::collected && tile.isColor())
        _effects.play(TileFactory::getTileAnimation2ByNum(tile.tileNum, _stock.mode()), *_layers.tile, pos);
}

// The spares take their reference before the view leaves its parent, so that removing it can't
// drop the last one. After this the view may be handed to another tile.
void BoardTiles::putAway(TileView* view) {
    _spare.push_back(Ref<TileView>(view));
    view->clear();
    view->removeFromParent();
}

void BoardTiles::lockBroken(const Tile& tile) {
    view(tile).showLock(tile.lockNum);
    _effects.throwLock(_layers.centre(tile.cell()), tile.lockNum);
}

// It crouches, leaps and lands softly.
void BoardTiles::hop(const Tile& tile, double delay) {
    constexpr double CROUCH = 0.08, LEAP = 0.16, HEIGHT = 0.32; // seconds; cells
    TileView* view = &this->view(tile);
    Container* body = view->body().get();
    // The tweens below assume a view at rest on its cell with its body at full scale, and they
    // would fight with those already running. A busy tile simply doesn't hop.
    if (_clock.hasTweens(view) || _clock.hasTweens(body)) return; // on its way to another cell, or still growing
    // With no delay it crouches until 0.08 seconds, is highest at 0.24, lands at 0.40, is pressed
    // flat until 0.48 and has settled at 0.68.
    const double y = _layers.centre(tile.cell()).y, landing = delay + CROUCH + 2 * LEAP;
    _clock.tween(body, CROUCH, Ease::out).delay(delay).to(Property::scaleX, 1.12).to(Property::scaleY, 0.84);
    _clock.tween(body, LEAP, Ease::out).delay(delay + CROUCH).to(Property::scaleX, 0.92).to(Property::scaleY, 1.12);
    _clock.tween(view, LEAP, Ease::out).delay(delay + CROUCH).to(Property::y, y - HEIGHT * _layers.blockSize);
    _clock.tween(view, LEAP, Ease::in).delay(delay + CROUCH + LEAP).to(Property::y, y);
    _clock.tween(body, CROUCH, Ease::out).delay(landing).to(Property::scaleX, 1.1).to(Property::scaleY, 0.88);
    _clock.tween(body, 0.2, Ease::outBack).delay(landing + CROUCH).scaleTo(1);
}

// A swirl of light passes over it; behind that it changes.
void BoardTiles::tileRecolored(const Tile& tile, int delay) {
    constexpr double TIME = 0.4;
    const double wait = delay * STEP;
    const Ref<Image> swirl = _stock.image("shufflingEffect");
    _layers.effect->addChild(swirl);
    swirl->setPosition(_layers.centre(tile.cell()));
    swirl->setScale(0);
    _clock.tween(swirl.get(), TIME)
        .delay(wait)
        .scaleTo(4 * _stock.scale())
        .to(Property::rotation, 2 * std::numbers::pi)
        .onComplete(this, _stock.puttingBack(swirl));
    // Fading starts 0.24 seconds after the wait and takes 0.12, so the swirl is gone at 0.36,
    // before the tween above ends at 0.4 and puts the image back.
    _clock.tween(swirl.get(), 0.3 * TIME).delay(wait + 0.6 * TIME).fadeTo(0);
    TileView* view = &this->view(tile);
    const char* picture = TileFactory::getTileStrByNum(tile.tileNum, _stock.mode());
    // This tween changes no property and serves as a timer: the picture is exchanged at 0.24
    // seconds, just as the swirl starts to fade. Removing the tweens of the picture before then
    // would also cancel the exchange.
    _clock.tween(view->picture().get(), 0.6 * TIME).delay(wait).onComplete(view, [view, picture] {
        view->showPicture(picture);
    });
}

void BoardTiles::pressRefused(const Tile& tile) {
    // No shift, only a tilt: there is no direction to lean to.
    view(tile).lean({}, 0.12);
    glint(tile);
}

// It bumps into what is in its way.
void BoardTiles::moveRefused(const Tile& tile, const Tile& obstacle, Cell way) {
    constexpr double BUMP = 0.2, GIVES_WAY = 0.06, CONTACT = 0.05; // cells; seconds
    // Columns (j) give x and rows (i) give y.
    const Point there = Point{double(way.j), double(way.i)} * _layers.blockSize;
    _layers.tile->setChildIndex(&view(tile), _layers.tile->numChildren());
    // The sign of the tilt follows the way: one column on gives 0.12, one row on gives -0.12.
    view(tile).lean(there * BUMP, 0.12 * (way.j - way.i));
    view(obstacle).lean(there * GIVES_WAY, 0, CONTACT);
    glint(obstacle);
}

void BoardTiles::glint(const Tile& tile) {
    // Does nothing for a tile without a lock, so callers needn't check.
    if (tile.lockNum > 0) _effects.play("ice_glint", *_layers.effect, _layers.centre(tile.cell()));
}
