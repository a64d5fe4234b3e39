#include "board/BoardEffects.hpp"

#include "app/Main.hpp"
#include "base/MathUtils.hpp"
#include "board/LevelLayers.hpp"
#include "board/Stock.hpp"
#include "board/TileFactory.hpp"
#include "framework/DeviceAdapt.hpp"
#include "framework/TextUtil.hpp"
#include "platform/display/TextField.hpp"
#include "rules/Times.hpp"

using MathUtils::DEGREE;
using MathUtils::getRandom;
using MathUtils::getRandomInt;

namespace {

constexpr double GRAVITY = 1.5; // design units a step, each step
constexpr double SNOW_GRAVITY = 1.2;
constexpr double SPARK_GRAVITY = 0.3;

// A thrown piece and where it starts, in design units from the middle of its cell.
struct Piece {
    const char* image;
    double x, y;
};

constexpr Piece ROCK0[] = {{"rock3_e1", -72, -60}, {"rock3_e2", -22, -72}, {"rock3_e1", 16, -60},
                           {"rock3_e3", -20, 28},  {"rock3_e3", 44, -14},  {"rock3_e2", -56, 26}};
constexpr Piece ROCK1[] = {{"rock3_e1", -72, -60}, {"rock3_e1", 16, -60},  {"rock3_e3", 32, 34},
                           {"rock2_e4", -22, -72}, {"rock2_e3", -20, -28}, {"rock2_e4", -56, 26}};
constexpr Piece ROCK2[] = {{"rock3_e1", -72, -60}, {"rock2_e4", -22, -72}, {"rock2_e4", -56, 26},
                           {"rock3_e5", -20, -28}, {"rock3_e5", 16, -60},  {"rock3_e5", 28, 20}};
constexpr Piece ROCK3[] = {{"rock3_e5", -72, -60}, {"rock2_e4", -22, -72}, {"rock2_e4", -56, 26},
                           {"rock3_e5", -20, -28}, {"rock3_e5", 16, -60},  {"rock3_e5", 28, 20},
                           {"rock4_e5", -34, 6},   {"rock4_e7", 26, -16},  {"rock4_e6", 6, 8}};
constexpr Piece ROCK4[] = {{"rock5_e2", -66, -64}, {"rock5_e3", -66, 4}, {"rock5_e1", 16, -6}}; // besides those of 3

constexpr Piece LOCK_SHARDS[] = {
    {"lock_e2", -46, -82}, {"lock_e2", -22, -26}, {"lock_e2", 48, -70}, {"lock_e2", -74, -46}, {"lock_e2", 32, 16}};
constexpr Piece LOCK_PARTS[] = {
    {"lockPart1", -82, -78}, {"lockPart2", -28, -80}, {"lockPart3", -80, 10}, {"lockPart4", -8, -34}};

// Thrown only while fewer than so many pieces of snow are in the air.
constexpr struct {
    bool isSmall;
    double x, y, scaleX, scaleY;
    int limit;
} SNOW[] = {
    {false, -44, -52, 1.6, 2, 1 << 30}, {false, -54, -24, 2, 2, 1 << 30}, {false, 50, -46, 2, 1, 40},
    {false, 42, 38, 1.6, 2, 40},        {true, 12, -32, 2, 2, 30},        {true, -34, 34, 2.68, 2.9, 20},
    {true, 6, 74, 1.68, 1.68, 20},
};

constexpr struct {
    double x, y, angle;
    std::uint32_t color;
} SPARKS[] = {
    {0, -40, 90, 0xff5d8f},   {20, -34, 60, 0xffd23f},   {36, -18, 30, 0x7ae582},   {40, 0, 0, 0x5fc9f8},
    {36, 18, -30, 0xc77dff},  {-8, 40, -100, 0xff5d8f},  {-26, 30, -130, 0xffd23f}, {-40, 6, -180, 0x7ae582},
    {-40, -6, 180, 0x5fc9f8}, {-34, -20, 150, 0xc77dff}, {-26, -30, 130, 0xff9e3d},
};

} // namespace

struct BoardEffects::Score : Container {
    void setCrowded(bool on) { // it is one of so many that they would hide the board
        body->setScale(on ? 0.6 : 1);
        body->setAlpha(on ? 0.7 : 1);
    }

    Ref<Container> body;
    Ref<TextField> text;
};

void BoardEffects::prepare() {
    constexpr int SCORES = 110, TWEENS = 600, DEBRIS = 256, IMAGES = 800;
    std::vector<Ref<Image>> images;
    for (int k = 0; k < IMAGES; ++k) images.push_back(_layers.effect->addChild(_stock.image("sprinkle")));
    for (const auto& image : images) _stock.putBack(image);
    for (int k = 0; k < SCORES; ++k) _spareScores.push_back(createScore());
    for (int k = 0; k < TWEENS; ++k) _clock.tween(this, 0); // over at once: their memory stays for others
    _debris.reserve(DEBRIS);
    _sprinkles.reserve(DEBRIS);
}

Movie& BoardEffects::play(std::string_view name, Container& layer, Point pos, double scale) {
    _movies.push_back(_stock.movie(name));
    Movie& movie = *_movies.back();
    movie.playTo(movie.numFrames() - 1);
    movie.setPosition(pos);
    movie.setScale(scale * _stock.scale());
    layer.addChild(&movie);
    _clock.add(&movie);
    return movie;
}

void BoardEffects::step() {
    std::erase_if(_movies, [this](const Ref<Movie>& movie) {
        if (movie->isPlaying()) return false;
        _stock.putBack(movie);
        return true;
    });

    std::erase_if(_sprinkles, [this](Sprinkle& sprinkle) { return !bounce(sprinkle); });

    const Point origin = _layers.effect->position();
    const double width = Main::instance().stageWidth(), height = Main::instance().stageHeight();
    std::erase_if(_debris, [&](Debris& piece) {
        Image& image = *piece.image;
        piece.dy += piece.gravity;
        image.setPosition(image.x() + piece.dx, image.y() + piece.dy);
        image.setRotation(image.rotation() + piece.spin);
        const Point at = image.position() * _layers.effect->scaleX() + origin;
        const double margin = image.texture()->width * image.scaleX();
        if (at.y < height + margin && at.x > -margin && at.x < width + margin) return false;
        _snowCount -= piece.isSnow;
        _stock.putBack(piece.image);
        return true;
    });
}

void BoardEffects::mittenStarts(Cell cell) {
    constexpr int TRACES = 18;
    constexpr int STEPS = 33; // of a trace's way
    const Point pos = _layers.centre(cell);
    play("booster_rabbit_hand_animation", *_layers.score, pos);
    _clock.call(this, Times::MITTEN_STRIKES * STEP, [this, pos] {
        for (int i = 0; i < TRACES; ++i) {
            const Ref<Image> trace = _stock.image("strikeTrace");
            _layers.effect->addChild(trace);
            const double angle = getRandomInt(0, 360) * DEGREE, way = adaptSize(getRandomInt(5, 10)) * STEPS;
            trace->setPosition(pos);
            trace->setScale(0.1 * getRandomInt(15, 30));
            trace->setRotation(angle);
            _clock.tween(trace.get(), STEPS * STEP)
                .moveTo(pos.x + way * std::cos(angle), pos.y + way * std::sin(angle))
                .fadeTo(0)
                .onComplete(this, _stock.puttingBack(trace));
        }
    });
}

void BoardEffects::arrowTrace(Point pos) {
    const Ref<Image> ring = _stock.image("glow_ring2");
    _layers.effect->addChild(ring);
    ring->setPosition(pos);
    const double scale = 3 * _stock.scale();
    ring->setScale(0.42 * scale);
    _clock.tween(ring.get(), 7 / 60.).scaleTo(1.11 * scale);
    _clock.tween(ring.get(), 0.3)
        .delay(7 / 60.)
        .scaleTo(1.53 * scale)
        .fadeTo(0)
        .onComplete(this, _stock.puttingBack(ring));
}

void BoardEffects::shockWave(std::string_view name, Point pos, double cells) {
    const Ref<Image> ring = _stock.image(name);
    _layers.bomb->addChild(ring);
    ring->setPosition(pos);
    ring->setScale(0);
    const double time = 0.25 + 0.05 * cells, scale = 2 * cells * _layers.blockSize / ring->texture()->width;
    _clock.tween(ring.get(), time, Ease::out).scaleTo(scale);
    _clock.tween(ring.get(), time / 2).delay(time / 2).fadeTo(0).onComplete(this, _stock.puttingBack(ring));
}

void BoardEffects::flash() {
    constexpr Look WHITE{{127, 127, 127}, false};
    const Ref<Image> light = _stock.image("blackBack");
    light->setLook(WHITE);
    _layers.bomb->addChild(light);
    const double size = 2 * Main::instance().stageHeight(); // covers the screen wherever the board stands
    light->setWidth(size);
    light->setHeight(size);
    light->setAlpha(0.8);
    _clock.tween(light.get(), 0.25).fadeTo(0).onComplete(this, _stock.puttingBack(light));
}

Ref<BoardEffects::Score> BoardEffects::createScore() {
    const auto score = make<Score>();
    score->setTouchable(false);
    score->body = score->addChild(make<Container>());
    const auto glow = score->body->addChild(_stock.image("score_glow"));
    glow->setScale(2.6);
    glow->setAlpha(0.4); // a blast shows many: the board has to be seen through them
    score->text = score->body->addChild(
        TextUtil::createTxt("000000", {}, {.size = 52, .horizontal = "left", .font = TextUtil::SCORE}));
    return score;
}

void BoardEffects::flyingScore(Point pos, int score, double delay) {
    constexpr int CROWD = 20;
    if (_spareScores.empty()) _spareScores.push_back(createScore());
    const Ref<Score> view = std::move(_spareScores.back());
    _spareScores.pop_back();
    view->text->setText(std::to_string(score));
    view->text->alignPivot();
    view->text->setPosition(0, 0);
    _layers.score->addChild(view);
    view->setCrowded(++_scoreCount > CROWD);
    if (_scoreCount == CROWD)
        for (int i = 0; i < _layers.score->numChildren(); ++i)
            if (auto* other = dynamic_cast<Score*>(_layers.score->childAt(i))) other->setCrowded(true);
    view->setPosition(pos);
    view->setScale(delay > 0 ? 0 : _stock.scale());
    view->setAlpha(1);
    const double up = adaptSize(_stock.scale());
    _clock.tween(view.get(), 0.2, Ease::out)
        .delay(delay)
        .to(Property::y, pos.y - 44 * up)
        .scaleTo(1.44 * _stock.scale());
    _clock.tween(view.get(), 28 / 60., Ease::out).delay(delay + 0.2).to(Property::y, pos.y - 102 * up);
    _clock.tween(view.get(), 10 / 60.)
        .delay(delay + 0.2 + 28 / 60.)
        .fadeTo(0)
        .onComplete(this, [this, view = view.get()] {
            _spareScores.push_back(Ref<Score>(view));
            view->removeFromParent();
        });
}

// The booster in the hand can't be used on it: a cross on its middle says so.
void BoardEffects::notAllowed(const Tile& tile) {
    const Ref<Image> cross = _stock.image("icon_off");
    _layers.score->addChild(cross);
    cross->setPosition(_layers.centre(tile.i + (tile.rows() - 1) / 2., tile.j + (tile.cols() - 1) / 2.));
    cross->setWidth(adaptSize(122));
    cross->setScaleY(cross->scaleX());
    Main::instance().clock().tween(cross.get(), 0.5).delay(0.5).fadeTo(0).onComplete(this, _stock.puttingBack(cross));
}

BoardEffects::Debris& BoardEffects::throwPiece(std::string_view name, Point pos, double scale, int minAngle,
                                               int maxAngle, int minSpeed, int maxSpeed, double gravity) {
    const double unit = adaptSize(1);
    const double angle = getRandomInt(minAngle, maxAngle) * DEGREE;
    const int speed = int(getRandomInt(minSpeed, maxSpeed) * unit);
    const Ref<Image> image = _stock.image(name);
    _layers.effect->addChild(image);
    image->setPosition(pos);
    image->setScale(scale * _stock.scale());
    _debris.push_back({image, speed * std::cos(angle), -speed * std::sin(angle), 0, gravity * unit, false});
    return _debris.back();
}

void BoardEffects::throwRandom(std::string_view image, Point pos) {
    Debris& piece = throwPiece(image, pos, getRandomInt(100, 200) / 100., 60, 120, 10, 30, GRAVITY);
    piece.image->setRotation(getRandomInt(0, 360) * DEGREE);
    piece.spin = getRandom(-6, 6) * DEGREE;
}

void BoardEffects::throwRock(Point middle, int levelLeft) {
    const double unit = adaptSize(_stock.scale());
    const auto throwAll = [&](const auto& pieces) {
        for (const Piece& piece : pieces) throwRandom(piece.image, middle + Point{piece.x, piece.y} * unit);
    };
    switch (levelLeft) {
    case 0: throwAll(ROCK0); break;
    case 1: throwAll(ROCK1); break;
    case 2: throwAll(ROCK2); break;
    case 4: throwAll(ROCK4); [[fallthrough]];
    case 3: throwAll(ROCK3); break;
    }
}

void BoardEffects::throwLock(Point middle, int levelLeft) {
    const double unit = adaptSize(_stock.scale());
    if (levelLeft > 0) {
        for (const Piece& piece : LOCK_SHARDS) throwRandom(piece.image, middle + Point{piece.x, piece.y} * unit);
    } else {
        for (const Piece& piece : LOCK_PARTS)
            throwPiece(piece.image, middle + Point{piece.x, piece.y} * unit, 2, 60, 120, 10, 30, GRAVITY);
    }
}

void BoardEffects::snowCleared(Cell cell, int left) {
    const Point middle = _layers.centre(cell);
    const double unit = adaptSize(_stock.scale());
    for (const auto& flake : SNOW) {
        if (_snowCount >= flake.limit) continue;
        const char* image =
            flake.isSmall ? (left > 0 ? "snow2_e1" : "snow2_e1_2") : (left > 0 ? "snow2_e2" : "snow2_e2_2");
        Debris& piece = throwPiece(image, middle + Point{flake.x, flake.y} * unit, 1, 70, 110, 10, 15, SNOW_GRAVITY);
        piece.image->setScaleX(flake.scaleX * _stock.scale());
        piece.image->setScaleY(flake.scaleY * _stock.scale());
        piece.image->setRotation(getRandom(0, 360) * DEGREE);
        piece.spin = getRandom(-3, 3) * DEGREE;
        piece.isSnow = true;
        ++_snowCount;
    }
}

void BoardEffects::throwSparks(Point pos, int count) {
    const double unit = adaptSize(1);
    const int all = int(std::size(SPARKS));
    for (int k = 0; k < std::min(count, all); ++k) {
        const auto& spark = SPARKS[k * all / count]; // to all sides
        Debris& piece = throwPiece("firerverk_e4", pos + Point{spark.x, spark.y} * unit, 1, int(spark.angle),
                                   int(spark.angle), 10, 15, SPARK_GRAVITY);
        piece.image->setScale(2.2);
        piece.image->setColor(spark.color);
        piece.spin = 0.01 * getRandomInt(-10, 10);
    }
}

void BoardEffects::tileGone(const Tile& tile, Exit exit) {
    if (!tile.isColor() || (exit == Exit::hidden && !_isFinale)) return;
    const std::pair gone{tile.cell(), TileFactory::getTileLightByNum(tile.tileNum)};
    const auto scatter = [this](const std::pair<Cell, std::uint32_t>& gone) {
        throwSprinkles(_layers.centre(gone.first), gone.second, int(60 * finaleDelay(gone.first)));
    };
    if (_goneCount < GREAT) _firstGone[_goneCount] = gone;
    if (++_goneCount == GREAT) std::for_each(_firstGone.begin(), _firstGone.end(), scatter);
    if (_goneCount > GREAT) scatter(gone);
}

void BoardEffects::tileMade(const Tile& tile, Entry entry) {
    if (entry == Entry::above) _goneCount = 0;
    if (entry != Entry::grows) return;
    // The cell isn't bare.
    const auto isHere = [&](const std::pair<Cell, std::uint32_t>& gone) { return gone.first == tile.cell(); };
    const auto first = _firstGone.begin();
    if (_goneCount < GREAT) _goneCount = int(std::remove_if(first, first + _goneCount, isHere) - first);
    for (Sprinkle& sprinkle : _sprinkles)
        if (sprinkle.middle == _layers.centre(tile.cell())) sprinkle.left = 1;
}

void BoardEffects::throwSprinkles(Point middle, std::uint32_t color, int delay) {
    constexpr int COUNT = 3;
    const double unit = adaptSize(_stock.scale());
    for (int k = 0; k < COUNT; ++k) {
        const Ref<Image> image = _stock.image("sprinkle");
        _layers.effect->addChild(image);
        image->setVisible(false);
        image->setColor(color);
        image->setPosition(middle);
        image->setRotation(getRandomInt(0, 360) * DEGREE);
        _sprinkles.push_back({image, middle, Point{getRandom(-4, 4), getRandom(-14, -5)} * unit,
                              middle.y + getRandom(10, 66) * unit, delay});
    }
}

bool BoardEffects::bounce(Sprinkle& sprinkle) {
    constexpr double GRAVITY = 0.9, SPRING = 0.5, WALL = 62; // design units
    constexpr int FADES = 20, RESTS = 40;                    // steps
    const double unit = adaptSize(_stock.scale());
    Image& image = *sprinkle.image;
    if (sprinkle.delay > 0) {
        --sprinkle.delay;
        return true;
    }
    image.setVisible(true);
    if (_goneCount == 0 && sprinkle.left == 0) sprinkle.left = FADES;
    if (sprinkle.left > 0) {
        image.setAlpha(double(--sprinkle.left) / FADES);
        if (sprinkle.left == 0) {
            _stock.putBack(sprinkle.image);
            return false;
        }
    }
    Point& speed = sprinkle.speed;
    if (speed == Point{}) { // it lies, and soon hops again
        if (getRandomInt(0, RESTS) == 0) speed = Point{getRandom(-2, 2), getRandom(-9, -4)} * unit;
        return true;
    }
    speed.y += GRAVITY * unit;
    Point place = image.position() + speed;
    if (std::abs(place.x - sprinkle.middle.x) > WALL * unit) speed.x = -speed.x;
    if (place.y > sprinkle.floor) {
        place.y = sprinkle.floor;
        speed = speed.y > 2.5 * unit ? Point{0.7 * speed.x, -SPRING * speed.y} : Point{};
    }
    image.setPosition(place);
    image.setRotation(image.rotation() + 0.02 * speed.x / unit);
    return true;
}

void BoardEffects::onDestroy() {
    _sprinkles.clear();
    _movies.clear();
    _debris.clear();
}
