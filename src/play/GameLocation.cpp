#include "play/GameLocation.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "board/BoardEffects.hpp"
#include "board/BoardGround.hpp"
#include "board/BoardPieces.hpp"
#include "board/BoardTiles.hpp"
#include "board/BombEffects.hpp"
#include "board/HintFrames.hpp"
#include "board/LevelLayers.hpp"
#include "board/TileFactory.hpp"
#include "events/SafeEventManager.hpp"
#include "framework/DeviceInfo.hpp"
#include "play/AdditionalMovesEffect.hpp"
#include "play/BalloonRabbit.hpp"
#include "play/BoardTouches.hpp"
#include "play/ContinueEffect.hpp"
#include "play/Flyers.hpp"
#include "play/GameMenu.hpp"
#include "play/GameModes.hpp"
#include "play/GrassUI.hpp"
#include "play/LevelNotices.hpp"
#include "play/LevelShow.hpp"
#include "play/TaskPanel.hpp"
#include "player/AppData.hpp"
#include "screens/AppLayers.hpp"
#include "sound/SoundManager.hpp"

#include <numbers>

namespace {

// Design units.
constexpr double CELL = 152; // that the board's art is drawn for
constexpr double CHIMNEYS = 110;

double roomBelow(const LevelData& level) {
    return BoardPieces::hasChimneys(level) ? adaptSize(CHIMNEYS) : 0;
}

} // namespace

GameLocation::GameLocation(LevelRun run, LevelData level, std::uint64_t seed)
    : _run(run), _level(std::move(level)), _seed(seed) {
    _instance = this;
}

GameLocation::~GameLocation() = default;

void GameLocation::onMake() {
    measure();
    _gameClock = make<Clock>();
    Main::instance().clock().add(_gameClock.get());
    View::levelClock = _gameClock.get();

    _stock = std::make_unique<Stock>(app().commonAtlas(), app().gameLib(), _blockScale, _run.mode);
    _layers = make<LevelLayers>(*app().layers().screen, blockSize());
    _effects = make<BoardEffects>(*_stock, *_layers, *_gameClock);
    _ground = make<BoardGround>(*_stock, *_layers, *_gameClock);
    _tiles = make<BoardTiles>(*_stock, *_layers, *_effects, *_gameClock);
    _pieces = make<BoardPieces>(*_stock, *_layers, *_tiles, *_effects, *_gameClock);
    _bombs = make<BombEffects>(*_stock, *_layers, *_tiles, *_effects, *_gameClock);
    _flyers = make<Flyers>(*_stock, *_layers->gameMenu, blockSize());
    _hints = make<HintFrames>(*_stock, *_layers);
    _grass = make<GrassUI>(*_layers->gameMenu);
    _rabbit = make<BalloonRabbit>(*this);

    _touches = make<BoardTouches>(*this, createTouchArea());
    fillStock();
    _notices = make<LevelNotices>(*this);
    _ground->build(_level);
    _pieces->createChimneys(_level, *_layers->gameMenu);
    _show = std::make_unique<LevelShow>(*this);
    BoardOptions options = getBoardOptions(_level.num);
    options.hasFinale = options.hasFinale && GameModes::dataOf(_run.mode).hasFinale;
    options.isTest = _run.mode == GameMode::TEST;
    options.hasSafeOverlay = GameModes::dataOf(_run.mode).isOnMap && app().get<SafeEventManager>().IsEventReady();
    options.hintTime = app().data().hintTime;
    const std::vector<BoardShow*> shows{_tiles.get(), _ground.get(),  _pieces.get(),
                                        _bombs.get(), _effects.get(), _show.get()};
    _board = std::make_unique<Board>(std::move(_level), _seed, shows, std::move(options));

    _gameMenu = make<GameMenu>(*this);
    _flyers->landedEvent.addListener(this, [this](Flyers*, int kind) { onLanded(kind); });
    _flyers->burstEvent.addListener(this, [this](Flyers*, Point stage) {
        const Point place = (stage - _boardPlace) * (1 / _boardScale);
        _effects->play("firerverk", *_layers->bomb, place);
        _effects->throwSparks(place);
        app().snd().playSound("FireworkExplS");
    });
    for (int step = 1; step <= 5; ++step) // with the wave of tiles
        _gameClock->call(this, 0.33 + 0.07 * step, [step] { app().snd().playStep("GoalTile", step); });
    alignLayers();
    Main::instance().stage().resizeEvent.addListener<&GameLocation::alignLayers>(this);
}

Ref<Image> GameLocation::createTouchArea() {
    const auto area = _layers->tile->addChild(_stock->image("blackBack"));
    area->setName("board");
    area->setTouchable(true);
    area->setAlpha(0);
    area->setPivot(0, 0);
    area->setPosition(0, 0);
    area->setWidth(_level.colCount() * blockSize());
    area->setHeight(_level.rowCount() * blockSize());
    return area;
}

// Made now, behind the gate, and not in the middle of the first cascade.
void GameLocation::fillStock() {
    constexpr int BURSTS = 20, EXPLOSIONS = 8, BOMBS = 8;
    for (int kind = TILE_CANDIE; kind <= LAST_COLOR; ++kind) {
        if (std::find(_level.colors.begin(), _level.colors.end(), kind) == _level.colors.end()) continue;
        const bool isGoal = std::any_of(_level.elementTasks.begin(), _level.elementTasks.end(),
                                        [kind](const ElementTask& task) { return task.colorNum == kind; });
        _stock->prepare(isGoal ? TileFactory::getTileAnimation2ByNum(kind, _run.mode)
                               : TileFactory::getTileAnimationByNum(kind, _run.mode),
                        BURSTS);
    }
    for (const int kind : {TILE_BOMB1, TILE_BOMB2, TILE_BOMB3})
        _stock->prepare(TileFactory::getTileMovieByNum(kind), BOMBS);
    _stock->prepare("boost_bomb_expload", EXPLOSIONS);
    _stock->prepare("bomb_birth", EXPLOSIONS);
    _stock->prepare("booster_cross_bomb_expload", EXPLOSIONS);
    _stock->prepare("arrow_animation", 4 * EXPLOSIONS);
    _effects->prepare();
}

// Cells are as large as the screen allows, up to a size that still looks like a board.
void GameLocation::measure() {
    const bool isPhone = DeviceInfo::isPhone();
    const double margin = adaptSize(isPhone ? 18 : 100), most = adaptSize(isPhone ? 220 : 190);
    const double width = Main::instance().stageWidth() - 2 * margin;
    const double height = Main::instance().stageHeight() - View::bannerHeight() -
                          adaptSize(TOP_MENU_HEIGHT + BOTTOM_MENU_HEIGHT + MARGIN_VER) - roomBelow(level());
    const double size =
        std::min({std::floor(width / level().colCount()), std::floor(height / level().rowCount()), most});
    if (_board) {
        _boardScale = std::min(1.0, size / _blockSize);
    } else {
        _blockSize = size;
        _blockScale = size / adaptSize(CELL);
    }
}

void GameLocation::alignLayers() {
    measure();
    const double height = Main::instance().stageHeight() - View::bannerHeight() - roomBelow(level());
    const Rect cells = _layers->tileBack->boundsAfter({});
    const Point size = Point{cells.width, cells.height} * _boardScale;
    _boardPlace = Point{std::round((Main::instance().stageWidth() - size.x) / 2), std::round((height - size.y) / 2)} -
                  Point{cells.x, cells.y} * _boardScale;
    _layers->place(_boardPlace, _boardScale);
    _pieces->placeChimneys(_boardPlace, _boardScale);
    std::array<Point, 4> corners;
    const double half = cellOnStage() / 2;
    for (size_t corner = 0; corner < corners.size(); ++corner)
        corners[corner] =
            centreOnStage(_ground->corners()[corner]) + Point{corner % 2 ? half : -half, corner < 2 ? -half : half};
    _grass->place({_boardPlace.x + cells.x * _boardScale, _boardPlace.y + cells.y * _boardScale, size.x, size.y},
                  corners);
    _rabbit->board(_grass->nearBalloon());
    _gameMenu->updatePositions();
}

// The strongest blast counts; each dies away.
void GameLocation::shake(double width) {
    constexpr double TIME = 0.4, SWINGS = 5;
    if (width < _shake) return;
    _shake = width;
    _gameClock->removeTweens(_layers.get());
    _gameClock->tween(_layers.get(), TIME).run([this, width](double t) {
        _shake = (1 - t) * width;
        const double angle = 2 * std::numbers::pi * SWINGS * t;
        const Point way = Point{std::sin(angle), std::cos(0.8 * angle)} * adaptSize(_shake);
        _layers->place(_boardPlace + way, _boardScale);
    });
}

void GameLocation::hopAll(double delay, double gap) {
    for (Cell cell : state().cells()) {
        const Tile* tile = state().tileAt(cell);
        if (!tile || !tile->isColor() || tile->lockNum > 0) continue;
        _tiles->hop(*tile, delay + gap * (cell.j + state().rowCount() - 1 - cell.i));
    }
}

// What arrives together rings one step higher each time; a whole swarm isn't a drum roll. No run begins like the last.
void GameLocation::onLanded(int kind) {
    constexpr int TOGETHER = 60, APART = 5; // steps; a cascade goes on climbing
    _gameMenu->taskPanel().onLanded(kind);
    const long now = Main::instance().clock().stepCount(), gap = now - _lastLanding;
    if (gap < APART) return;
    if (gap > TOGETHER) _landingStep = _firstLanding = _firstLanding % 3 + 1;
    _lastLanding = now;
    app().snd().playStep("GoalTile", _landingStep++);
}

double GameLocation::boardBottom() const {
    const Point last = centreOnStage({level().rowCount() - 1, 0});
    return last.y + cellOnStage() / 2 + roomBelow(level());
}

Point GameLocation::centreOnStage(Cell cell) const {
    return _boardPlace + _layers->centre(cell) * _boardScale;
}

Cell GameLocation::cellAt(Point screen) const {
    const Point place = _layers->tile->globalToLocal(screen);
    return {int(std::floor(place.y / blockSize())), int(std::floor(place.x / blockSize()))};
}

void GameLocation::step() {
    constexpr int HURRIED = 3; // times as quick
    for (int i = 0; i < HURRIED && !_isPaused; ++i) {
        if (i > 0) _gameClock->advanceTime(STEP);
        _bombs->step();
        _board->step();
        _show->update();
        _effects->step();
        _hints->step();
        _notices->step();
        _rabbit->step();
        if (!_isHurried || _board->phase() == Phase::complete) return;
    }
}

void GameLocation::skip() {
    _isHurried = _board->phase() != Phase::won;
    _board->skip();
}

void GameLocation::setPauseStatus(bool isPause) {
    if (_isPaused == isPause) return;
    _isPaused = isPause;
    Clock& clock = Main::instance().clock();
    if (isPause)
        clock.remove(_gameClock.get());
    else
        clock.add(_gameClock.get());
}

void GameLocation::continueLevel(Owned<AdditionalMovesEffect> picture, std::array<int, 3> bombs) {
    _boughtMoves = std::move(picture);
    _board->continueLevel(bombs);
}

void GameLocation::onDestroy() {
    _touches.reset();
    _continueEffect.reset();
    _notices.reset();
    _gameMenu.reset();
    _rabbit.reset();
    _grass.reset();
    _hints.reset();
    _flyers.reset();
    _bombs.reset();
    _pieces.reset();
    _tiles.reset();
    _ground.reset();
    _effects.reset();
    _board.reset();
    _show.reset();
    _layers.reset();
    if (View::levelClock == _gameClock.get()) View::levelClock = nullptr;
    _gameClock.reset();
    if (_instance == this) _instance = nullptr;
}
