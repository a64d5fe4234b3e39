/*
 * Turns rule events about special pieces into pictures and movement. Most handlers find the tile's
 * view and play a movie on it, while others animate objects of their own: snowmen with their
 * counters, one chimney per column, and images that fly between cells and go back to the stock
 * when they land. Snowmen are kept apart from the tiles and matched to a seat by tile id, so a
 * move has to change that id. Delays given in steps are turned into time by STEP, which keeps the
 * flights in pace with the rules.
 */
#include "board/BoardPieces.hpp"

#include "board/BoardEffects.hpp"
#include "board/BoardTiles.hpp"
#include "board/ElementCounter.hpp"
#include "board/LevelLayers.hpp"
#include "board/SockView.hpp"
#include "board/Stock.hpp"
#include "board/TileFactory.hpp"
#include "framework/DeviceAdapt.hpp"
#include "rules/Times.hpp"
#include "rules/levels/LevelData.hpp"

namespace {

constexpr int CHIMNEY_REST = 91; // the frame on which a basket waits

// By direction, right first, and by lights.
constexpr const char* FIRECRACKERS[][3] = {
    {"Candy_rocket_right", "Candy_rocket_right2", "Candy_rocket_right_3"},
    {"Candy_rocket_down", "Candy_rocket_down2", "Candy_rocket_down3"},
    {"Candy_rocket_left", "Candy_rocket_left2", "Candy_rocket_left3"},
    {"Candy_rocket_up", "Candy_rocket_up2", "Candy_rocket_up3"},
};

// Where a swallowed tile ends below the middle of a sock's first cell, in design units, and how small.
struct Sink {
    double depth, scale;
};
// Any kind other than small or middle gets the deepest sink, 176.
constexpr Sink sinkOf(int kind) {
    return kind == SOCK_SMALL ? Sink{0, 0.2} : kind == SOCK_MIDDLE ? Sink{70, 0.5} : Sink{176, 0.2};
}

} // namespace

// True both for drop-downs still to come and for those already placed in the level.
bool BoardPieces::hasChimneys(const LevelData& level) {
    const auto isDropDown = [](const OtherTileData& item) { return item.tType == ItemType::dropDown; };
    const auto& items = level.otherTilesData;
    return level.dropDownCount > 0 || std::any_of(items.begin(), items.end(), isDropDown);
}

void BoardPieces::createChimneys(const LevelData& level, Container& layer) {
    if (!hasChimneys(level)) return;
    _rowCount = level.rowCount();
    for (int j = 0; j < level.colCount(); ++j) {
        // Every column gets an entry, even a null one, so that a tile's j can be used as the
        // index. If the level has no drop-downs the list stays empty.
        _chimneys.emplace_back();
        if (!level.cell(_rowCount - 1, j).playable) continue;
        _chimneys.back() = _stock.movie("chimney_anim");
        _chimneys.back()->goTo(CHIMNEY_REST).stop();
        layer.addChild(_chimneys.back());
        _clock.add(_chimneys.back().get());
    }
}

// The chimneys are placed from the board's origin and scaled here by hand. With blocks of 80, 9
// rows and a scale of 0.5, column 2 lands 80 to the right and 360 down, plus half of the adapted
// gap of 10. Needs createChimneys first, for the row count.
void BoardPieces::placeChimneys(Point board, double scale) {
    for (int j = 0; j < int(_chimneys.size()); ++j) {
        if (!_chimneys[j]) continue;
        _chimneys[j]->setPosition(board +
                                  Point{j * _layers.blockSize, _rowCount * _layers.blockSize + adaptSize(10)} * scale);
        _chimneys[j]->setScale(_stock.scale() * scale);
    }
}

void BoardPieces::tileMade(const Tile& tile, Entry) {
    // A seat may be made empty; only one that already holds a snowman gets a view.
    if (tile.tileNum != SNOWMAN_PLACE || !tile.hasSnowman) return;
    Snowman snowman{tile.id, make<Container>(), {}, make<ElementCounter>(_stock)};
    _layers.effect->addChild(snowman.view);
    snowman.view->setTouchable(false);
    snowman.view->setPosition(_layers.centre(tile.cell()));
    snowman.view->addChild(snowman.counter);
    snowman.counter->update(tile.snowman.leftCount());
    const double half = _layers.blockSize / 2;
    // Puts the counter into the lower right corner of the cell, its edges on the cell's edges. It
    // is updated before this, so the size measured is that of the number shown.
    snowman.counter->setPosition(half - snowman.counter->width() / 2, half - snowman.counter->height() / 2);
    showSnowman(snowman, "buuterfly_static");
    _snowmen.push_back(std::move(snowman));
}

// The seat must hold a snowman, since the result is used without a check. The reference is good
// only until the list changes.
BoardPieces::Snowman& BoardPieces::snowman(const Tile& seat) {
    return *std::find_if(_snowmen.begin(), _snowmen.end(), [&](const Snowman& s) { return s.seat == seat.id; });
}

void BoardPieces::showSnowman(Snowman& snowman, const char* movie) {
    if (snowman.movie) _stock.putBack(snowman.movie);
    snowman.movie = _stock.movie(movie);
    // Index 0 keeps the movie below the counter, which was added earlier.
    snowman.view->addChild(snowman.movie, 0);
    _clock.add(snowman.movie.get());
}

void BoardPieces::snowmanHit(const Tile& seat) {
    snowman(seat).counter->update(seat.snowman.leftCount(), &_clock);
}

void BoardPieces::snowmanMoves(const Tile& from, const Tile& to, int steps) {
    Snowman& snowman = this->snowman(from);
    // The seat changes at take-off, not on landing, so a hit during the flight already finds the
    // snowman by its new tile.
    snowman.seat = to.id;
    showSnowman(snowman, "buuterfly_fly");
    _layers.effect->addChild(snowman.view);
    const Point place = _layers.centre(to.cell());
    _clock.tween(snowman.view.get(), steps * STEP, Ease::inOutSine)
        .moveTo(place.x, place.y)
        .onComplete(this, [this, id = to.id] {
            // Searches again by id instead of keeping the reference, as the list may have been
            // reordered during the flight. If the snowman has left or moved on to another seat by
            // then, nothing matches and nothing changes.
            for (Snowman& s : _snowmen)
                if (s.seat == id) showSnowman(s, "buuterfly_static");
        });
}

void BoardPieces::snowmanLeaves(const Tile& seat) {
    Snowman& gone = snowman(seat);
    _stock.putBack(gone.movie);
    gone.view->destroy();
    // The order of the list doesn't matter, so the last entry takes the freed place and the end is
    // cut off.
    std::swap(gone, _snowmen.back());
    _snowmen.pop_back();
}

void BoardPieces::candleLit(const Tile& tile) {
    _tiles.view(tile).playMovie("lilain_animation1");
}

void BoardPieces::bagHit(const Tile& tile) {
    static constexpr const char* HITS[] = {"rabbit_hat1_animation1", "rabbit_hat1_animation2", "rabbit_hat3_animation"};
    static constexpr const char* RESTS[] = {"rabbit_hat2", "rabbit_hat3", ""};
    // Expects the hit to be counted already: 1 to 3 select entries 0 to 2.
    const int hit = tile.matchedCount - 1;
    _tiles.view(tile).playMovie(HITS[hit], RESTS[hit]);
}

void BoardPieces::rockHit(const Tile& tile) {
    static constexpr int ROCKS[] = {TILE_ROCK1, TILE_ROCK2, TILE_ROCK3, TILE_ROCK4, TILE_ROCK5}; // by hits left
    // What remains after this hit. With 3 left the rock shows ROCKS[2], TILE_ROCK3; with none left
    // only the debris flies and the picture stays as it is.
    const int left = tile.rockNum;
    _effects.throwRock(_layers.centre(tile.cell()), left);
    if (left <= 0) return;
    TileView& view = _tiles.view(tile);
    view.showPicture(TileFactory::getTileStrByNum(ROCKS[left - 1], _stock.mode()));
    // A quick second hit would otherwise leave two tweens pulling at the same scale.
    _clock.removeTweens(view.body().get());
    view.body()->setScale(0.9);
    _clock.tween(view.body().get(), 0.25, Ease::outBack).scaleTo(1);
}

void BoardPieces::firecrackerLit(const Tile& tile) {
    // The table has pictures for 0, 1 and 2 lights only. Its rows are reached by the distance from
    // FIRECRACKER_RIGHT, so the four tile numbers must follow each other as right, down, left, up.
    if (tile.matchedCount > 2) return;
    _tiles.view(tile).showMovie(FIRECRACKERS[tile.tileNum - FIRECRACKER_RIGHT][tile.matchedCount]);
}

void BoardPieces::dropDownLeaves(const Tile& tile) {
    _tiles.view(tile).setVisible(false);
    Movie* chimney = tile.j < int(_chimneys.size()) ? _chimneys[tile.j].get() : nullptr;
    // Starts from the first frame even if the chimney is still busy with an earlier drop-down, and
    // ends on the frame where it waits.
    if (chimney) chimney->goTo(0).playTo(CHIMNEY_REST);
}

// It hops over the mouth and drops in.
void BoardPieces::tileFliesIntoSock(const Tile& sock, int colorNum, Cell from, int delay) {
    const auto image = _stock.image(TileFactory::getTileStrByNum(colorNum, _stock.mode()));
    _layers.tile->addChild(image);
    image->setPosition(_layers.centre(from));
    const double scale = _stock.scale();
    // The hop and the sinking are two tweens on one image, the second delayed by the whole first.
    // The hop ends 0.8 of a block above the mouth, and from there only y and the scale change. The
    // sock swallows between the two, and is asked for again at that moment because the tile's view
    // may no longer have one.
    const Sink sink = sinkOf(sock.tileNum);
    const Point mouth =
        _layers.centre(sock.cell()) + Point{(sock.tileNum == SOCK_SMALL ? 0.05 : 0.55) * _layers.blockSize, 0};
    const double in = delay * STEP, over = Times::SOCK_TILE_FLIES * STEP;
    _clock.tween(image.get(), over, Ease::inOutSine)
        .delay(in)
        .moveTo(mouth.x, mouth.y - 0.8 * _layers.blockSize)
        .scaleTo(0.8 * scale)
        .onComplete(this, [view = &_tiles.view(sock)] {
            if (view->sock()) view->sock()->swallow();
        });
    _clock.tween(image.get(), Times::SOCK_TILE_SINKS * STEP, Ease::in)
        .delay(in + over)
        .to(Property::y, mouth.y + adaptSize(sink.depth) * scale)
        .scaleTo(sink.scale * scale)
        .onComplete(this, _stock.puttingBack(image));
}

void BoardPieces::sockCounted(const Tile& sock) {
    _tiles.view(sock).sock()->count(sock.startCount);
}

void BoardPieces::propagatorHit(const Tile& tile, bool wasAwake) {
    _tiles.view(tile).playMovie(wasAwake ? "propagator_anim2" : "propagator_anim3", "evil_flover2");
}

void BoardPieces::propagatorWakes(const Tile& tile) {
    _tiles.view(tile).playMovie("propagator_anim4", "propagator");
}

void BoardPieces::propagatorShoots(const Tile& tile, Cell target) {
    _tiles.view(tile).playMovie("evil_flover_shoot", "propagator");
    // The order of the tests gives each diagonal to one side: {-1,-1} leaves to the left, {-1,1}
    // upwards, {1,1} to the right and {1,-1} downwards.
    const Cell way = target - tile.cell();
    // From the mouth, on the side of its target: to the left for the two on the left and so on, clockwise.
    const Point side = way.j < 0 && way.i <= 0   ? Point{-1, 0}
                       : way.i < 0               ? Point{0, -1}
                       : way.j > 0 && way.i >= 0 ? Point{1, 0}
                                                 : Point{0, 1};
    const Point start = _layers.centre(tile.cell()) + side * adaptSize(40);
    const Point end = _layers.centre(target);
    const auto seed = _stock.image("minion_s2");
    _layers.effect->addChild(seed);
    seed->setPivotX(seed->texture()->width * 0.6);
    seed->setPosition(start);
    // Points the seed along its path; y grows downwards, so a target straight below gives a
    // quarter turn clockwise.
    seed->setRotation(std::atan2(end.y - start.y, end.x - start.x));
    // Hidden while the flower's movie gets to the shot; the flight's own callback shows it once it
    // is under way.
    seed->setVisible(false);
    _clock.tween(seed.get(), Times::SNOWBALL * STEP)
        .delay(Times::PROPAGATOR_SHOOTS * STEP)
        .moveTo(end.x, end.y)
        .run([image = seed.get()](double) { image->setVisible(true); })
        .onComplete(this, _stock.puttingBack(seed));
}

void BoardPieces::minionVanishes(const Tile& tile) {
    _tiles.view(tile).playMovie("minion_s3");
}
