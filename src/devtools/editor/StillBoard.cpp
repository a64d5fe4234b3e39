/*
 * Draws a level with the game's own board parts, but as a still picture. onMake() sets up content,
 * clock and stock, which show() needs; each show() then drops the old layers and parts and builds
 * new ones, first the ground, then the tiles and pieces cell by cell.
 */
#include "devtools/editor/StillBoard.hpp"

#include "app/Application.hpp"
#include "board/BoardEffects.hpp"
#include "board/BoardGround.hpp"
#include "board/BoardPieces.hpp"
#include "board/BoardTiles.hpp"
#include "board/LevelLayers.hpp"
#include "board/SockView.hpp"
#include "board/Stock.hpp"
#include "devtools/editor/EditingLevelData.hpp"
#include "framework/TextUtil.hpp"

namespace {

constexpr double CELL = 152; // design units that the board's art is drawn for

Tile tileOf(const EditingLevelData& drawing, Cell cell) {
    Tile tile{.i = cell.i, .j = cell.j, .tileNum = drawing.kindAt(cell), .lockNum = drawing.groundAt(cell).lock};
    if (const OtherTileData* piece = drawing.pieceAt(cell)) {
        // The piece's one count serves both fields, whichever of them its kind reads.
        tile.startCount = tile.snowman.count = piece->sockCount;
        tile.hasSnowman = piece->hasSnowman;
    }
    return tile;
}

} // namespace

StillBoard::StillBoard(double blockSize, bool hasFrame) : _blockSize(blockSize), _hasFrame(hasFrame) {}
StillBoard::~StillBoard() = default;

void StillBoard::onMake() {
    createContent();
    _clock = make<Clock>();
    // The scale is the wanted cell against the art's cell: where a design unit equals a stage
    // unit, a block of 38 gives 38 / 152 = 0.25.
    _stock =
        std::make_unique<Stock>(app().commonAtlas(), app().gameLib(), _blockSize / adaptSize(CELL), GameMode::TEST);
}

void StillBoard::show(const EditingLevelData& drawing) {
    clear();
    // Each part is made with references to earlier ones, so this order can't change.
    _layers = make<LevelLayers>(*content(), _blockSize);
    _effects = make<BoardEffects>(*_stock, *_layers, *_clock);
    _tiles = make<BoardTiles>(*_stock, *_layers, *_effects, *_clock);
    _pieces = make<BoardPieces>(*_stock, *_layers, *_tiles, *_effects, *_clock);
    _ground = make<BoardGround>(*_stock, *_layers, *_clock);
    _ground->build(drawing.level);
    _layers->frame->setVisible(_hasFrame);

    const double scale = _stock->scale();
    for (int i = 0; i < drawing.level.rowCount(); ++i) {
        for (int j = 0; j < drawing.level.colCount(); ++j) {
            const OtherTileData* piece = drawing.pieceAt({i, j});
            const Tile tile = tileOf(drawing, {i, j});
            // A piece over several cells is drawn once, at the cell that it names as its own; the
            // others that it covers are passed over.
            if (tile.tileNum == TILE_NONE || (piece && Cell{piece->i, piece->j} != Cell{i, j})) continue;
            const auto view = _layers->tile->addChild(make<TileView>(*_stock, *_clock));
            view->setPosition(centre({i, j}));
            view->show(tile, _blockSize);
            if (view->sock()) view->sock()->childAt(0)->setRotation(0); // it began to rock
            _pieces->tileMade(tile, Entry::start);
            if (!piece || piece->tType != ItemType::fixedTile) continue;
            const auto mark = view->addChild(TextUtil::createTxt("f", {}, {.size = 40, .color = 0}));
            mark->alignPivot();
            // The letter's size is meant for a cell of full size, so it shrinks with the art.
            mark->setScale(scale);
        }
    }
    // Seen through what lies over them.
    _layers->container->setChildIndex(_layers->gift.get(), _layers->container->childIndex(_layers->tile.get()));
    _layers->gift->setAlpha(0.7);
}

Point StillBoard::centre(Cell cell) const {
    // The column gives x and the row y: with blocks of 40, row 1 and column 2 lie at x 100, y 60.
    return Point{cell.j + 0.5, cell.i + 0.5} * _blockSize;
}

void StillBoard::clear() {
    // In reverse order of making, so that no part outlives one that it was given. Before the first
    // show() all are empty and nothing happens.
    _ground.reset();
    _pieces.reset();
    _tiles.reset();
    _effects.reset();
    _layers.reset();
}

void StillBoard::onDestroy() {
    // The parts were made with the clock, so they go first.
    clear();
    _clock.reset();
    View::onDestroy();
}
