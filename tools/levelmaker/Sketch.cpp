/*
 * Holds a board while it is being designed, as a grid of ground cells and a list of pieces, and
 * converts it from and to LevelData. A sketch made from a mask finds its symmetry first; place,
 * setSnow, setLock and setBomb then repeat each change on the mirrored cell. order and figure rank
 * the cells by a layout to say where things could go, and the queries judge the ground as it is at
 * the moment of the call. finish writes the result, and later changes to the sketch don't reach
 * that level.
 */
#include "levelmaker/Sketch.hpp"

#include "rules/TileKind.hpp"

#include <algorithm>
#include <cmath>

namespace {

// getName uses the value of a Layout as the index, so the names must keep the order of the enum.
constexpr const char* LAYOUT_NAMES[LAYOUTS] = {
    "centre",  "rim",        "corners",       "cross", "diagonals", "top",     "bottom",
    "sides",   "middle row", "middle column", "ring",  "checkers",  "dots",    "stripes",
    "columns", "roof",       "bowl",          "slope", "around",    "narrows", "scattered",
};

constexpr double SAME_RANK = 0.08; // cells that close belong to one line of a figure

// Counts the cell itself too, so the result runs from 0 to 9.
int countPiecesAround(const Sketch& sketch, Cell cell) {
    int count = 0;
    for (int i = -1; i <= 1; ++i)
        for (int j = -1; j <= 1; ++j) {
            const auto& ground = sketch.at(cell + Cell{i, j});
            if (ground.hasPiece || ground.hasGift) ++count;
        }
    return count;
}

// The length of the unbroken run of playable cells through this one, along way and against it.
// Pieces don't interrupt it. The loops end only because at() gives a ground that isn't playable
// beyond the edge.
int widthAt(const Sketch& sketch, Cell cell, Cell way) {
    int width = 1;
    for (Cell next = cell + way; sketch.at(next).playable; next = next + way) ++width;
    for (Cell next = cell - way; sketch.at(next).playable; next = next - way) ++width;
    return width;
}

// The lower, the sooner a cell is taken. x and y run from -1 to 1 over the board.
double rank(const Sketch& sketch, Layout layout, Cell cell, double x, double y) {
    // Layouts that want the far cells first negate the distance, since low ranks win.
    const double fromCentre = std::hypot(x, y);
    switch (layout) {
    case Layout::centre: return fromCentre;
    case Layout::rim: return -std::max(std::abs(x), std::abs(y));
    case Layout::corners: return -std::abs(x) - std::abs(y);
    case Layout::cross: return std::min(std::abs(x), std::abs(y));
    case Layout::diagonals: return std::abs(std::abs(x) - std::abs(y));
    case Layout::top: return y;
    case Layout::bottom: return -y;
    case Layout::sides: return -std::abs(x);
    case Layout::middleRow: return std::abs(y);
    case Layout::middleColumn: return std::abs(x);
    case Layout::ring: return std::abs(fromCentre - 0.7);
    // The small share of the distance only sorts cells within one colour: it stays below 0.15,
    // while the colours lie 1 apart. The next three layouts work the same way.
    case Layout::checkers: return (cell.i + cell.j) % 2 + 0.1 * fromCentre;
    case Layout::dots: return cell.i % 2 + cell.j % 2 + 0.1 * fromCentre;
    case Layout::stripes: return cell.i % 3 + 0.1 * std::abs(y);
    case Layout::columns: return cell.j % 3 + 0.1 * std::abs(x);
    // The line y = |x| - 0.5, with its peak above the centre and falling to both sides.
    case Layout::roof: return std::abs(y + 0.5 - std::abs(x));
    // The line y = 0.6 - x * x, lowest in the middle and rising to both sides.
    case Layout::bowl: return std::abs(y - 0.6 + x * x);
    case Layout::slope: return std::abs(y - x);
    // Depends on what has been placed so far, so the same call can give another order later.
    case Layout::around: return -countPiecesAround(sketch, cell);
    case Layout::narrows: return std::min(widthAt(sketch, cell, {0, 1}), widthAt(sketch, cell, {1, 0}));
    // All cells rank alike, and only the disorder added by rankCells tells them apart.
    case Layout::scattered: break;
    }
    return 0;
}

// unfedCount takes these for closed even when it looks at the board for good, and fits keeps them
// off gifts.
bool isWallKind(ItemType type) {
    return type == ItemType::candle || type == ItemType::snowmanPlace || type == ItemType::propagator ||
           type == ItemType::emptyTile;
}

// Where a match has to lie to hit the piece; all sides but for firecrackers.
bool isLitFrom(const OtherTileData& piece, Cell side) {
    if (piece.tType != ItemType::firecracker) return true;
    // A firecracker is lit from behind: one that points right needs the match on its left, {0,
    // -1}.
    switch (piece.colorNum) {
    case FIRECRACKER_RIGHT: return side == Cell{0, -1};
    case FIRECRACKER_DOWN: return side == Cell{-1, 0};
    case FIRECRACKER_LEFT: return side == Cell{0, 1};
    default: return side == Cell{1, 0};
    }
}

} // namespace

const char* getName(Layout layout) {
    return LAYOUT_NAMES[static_cast<int>(layout)];
}

// The mask needs at least one row, as its first row gives the width.
Sketch::Sketch(const Mask& mask)
    : _rows(static_cast<int>(mask.size())),
      _cols(static_cast<int>(mask[0].size())),
      _cellCount(countCells(mask)),
      _ground(_rows * _cols) {
    for (int i = 0; i < _rows; ++i)
        for (int j = 0; j < _cols; ++j) ground({i, j}).playable = mask[i][j] == '#';

    // Boards read best from left to right, so that mirror comes first.
    for (Symmetry symmetry : {Symmetry::leftRight, Symmetry::upDown, Symmetry::turn, Symmetry::none}) {
        // Set before the test, because mirror reads it. The last choice, none, maps each cell to
        // itself and so passes.
        _symmetry = symmetry;
        bool isKept = true;
        for (int i = 0; i < _rows; ++i)
            for (int j = 0; j < _cols; ++j) isKept = isKept && at({i, j}).playable == at(mirror({i, j}, 1, 1)).playable;
        if (isKept) break;
    }
}

Sketch::Sketch(const LevelData& level) : _rows(level.rowCount()), _cols(level.colCount()), _ground(_rows * _cols) {
    for (int i = 0; i < _rows; ++i) {
        for (int j = 0; j < _cols; ++j) {
            const LevelCell cell = level.cell(i, j);
            // In the ground 0 means no bomb, so the mark for a random colour becomes 0.
            const int bomb = cell.startKind == LevelCell::RANDOM_COLOR ? 0 : cell.startKind;
            ground({i, j}) = {.playable = cell.playable, .snow = cell.snow, .lock = cell.lock, .bomb = bomb};
            _cellCount += cell.playable;
        }
    }
    // Only after the loop, which overwrites the whole ground of each cell. The level already has
    // both halves, so put is used and not place, which would mirror the pieces again.
    for (const OtherTileData& piece : level.otherTilesData) put(piece);
}

const Sketch::Ground& Sketch::at(Cell cell) const {
    static const Ground outside;
    const bool isInside = cell.i >= 0 && cell.i < _rows && cell.j >= 0 && cell.j < _cols;
    return isInside ? _ground[cell.i * _cols + cell.j] : outside;
}

int Sketch::blockedCount() const {
    return static_cast<int>(std::ranges::count_if(_ground, [](const Ground& ground) { return ground.isFixed; }));
}

// Snow and gifts don't matter here, only pieces, locks and bombs.
bool Sketch::isPlain(Cell cell) const {
    const Ground& ground = at(cell);
    return ground.playable && !ground.hasPiece && ground.lock == 0 && ground.bomb == 0;
}

// The cell itself is checked first, because canMatch counts it without asking.
bool Sketch::canMatchAt(Cell cell) const {
    return isOpen(cell.i, cell.j) && canMatch(cell.i, cell.j, [this](int i, int j) { return isOpen(i, j); });
}

// One suitable neighbour is enough. Cells of the piece itself are skipped, as a piece of two by
// two has some of its own beside each cell.
bool Sketch::hasMatchBeside(const OtherTileData& piece) const {
    for (int i = piece.i; i < piece.i + piece.rows(); ++i) {
        for (int j = piece.j; j < piece.j + piece.cols(); ++j) {
            for (Cell side : {Cell{0, -1}, Cell{-1, 0}, Cell{0, 1}, Cell{1, 0}}) {
                const Cell beside = Cell{i, j} + side;
                const bool isOwn = beside.i >= piece.i && beside.i < piece.i + piece.rows() && beside.j >= piece.j &&
                                   beside.j < piece.j + piece.cols();
                if (!isOwn && isLitFrom(piece, side) && canMatchAt(beside)) return true;
            }
        }
    }
    return false;
}

// Searches down and sideways but never up, as a falling piece can't climb. The bottom is the last
// row of the grid, not the lowest cell of a column.
bool Sketch::canReachBottom(Cell start) const {
    std::vector<bool> seen(_ground.size());
    std::vector<Cell> next{start};
    while (!next.empty()) {
        const Cell cell = next.back();
        next.pop_back();
        // isOpen has to come first: it turns away cells off the board before they are used as an
        // index. The marks in seen keep two neighbours from sending the search back and forth.
        if (!isOpen(cell.i, cell.j) || seen[cell.i * _cols + cell.j]) continue;
        if (cell.i == _rows - 1) return true;
        seen[cell.i * _cols + cell.j] = true;
        for (Cell way : {Cell{1, 0}, Cell{0, 1}, Cell{0, -1}}) next.push_back(cell + way);
    }
    return false;
}

// Goes from the top row down, so the three cells above are settled before they are asked. With
// forGood, locks and fixed pieces count as gone and only holes and walls stop the tiles. A full
// row of rocks in row 3 of a 9 by 9 board leaves 5 * 9 = 45 cells unfed now, and none for good.
int Sketch::unfedCount(bool forGood) const {
    const auto isFree = [&](int i, int j) {
        const Ground& ground = at({i, j});
        return ground.playable && !ground.isWall && (forGood || (!ground.isFixed && ground.lock == 0));
    };
    const auto isClosed = [&](int i, int j) { return !at({i, j}).playable || at({i, j}).isWall; };
    std::vector<bool> isFed(_ground.size());
    int unfed = 0;
    for (int i = 0; i < _rows; ++i) {
        for (int j = 0; j < _cols; ++j) {
            if (!isFree(i, j)) continue;
            // A cell is a source in the top row, or under a hole if both cells diagonally above
            // are closed as well.
            bool fed = i == 0 || (!at({i - 1, j}).playable && isClosed(i - 1, j - 1) && isClosed(i - 1, j + 1));
            for (int from = std::max(j - 1, 0); i > 0 && from <= std::min(j + 1, _cols - 1); ++from)
                fed = fed || isFed[(i - 1) * _cols + from];
            isFed[i * _cols + j] = fed;
            if (!fed) ++unfed;
        }
    }
    return unfed;
}

// rows and cols are the size of a piece whose upper left cell is given, and the result is the
// upper left cell of its mirror image. With 9 columns, a piece 2 wide at column 1 lands at 9 - 2 -
// 1 = 6.
Cell Sketch::mirror(Cell cell, int rows, int cols) const {
    const Cell opposite{_rows - rows - cell.i, _cols - cols - cell.j};
    switch (_symmetry) {
    case Symmetry::leftRight: return {cell.i, opposite.j};
    case Symmetry::upDown: return {opposite.i, cell.j};
    case Symmetry::turn: return opposite;
    case Symmetry::none: break;
    }
    return cell;
}

// Gives a single cell if the place is its own mirror image, so that nothing is put there twice.
std::vector<Cell> Sketch::mirrored(Cell cell, int rows, int cols) const {
    const Cell other = mirror(cell, rows, cols);
    return other == cell ? std::vector{cell} : std::vector{cell, other};
}

std::vector<Sketch::Ranked> Sketch::rankCells(Layout layout, double disorder, Random& random) const {
    std::vector<Ranked> cells;
    for (int i = 0; i < _rows; ++i) {
        for (int j = 0; j < _cols; ++j) {
            if (!at({i, j}).playable) continue;
            // Measured at the middle of the cell: of 9 columns, the first has x = 1 / 9 - 1 =
            // -0.89 and the fifth exactly 0.
            const double x = (2 * j + 1.0) / _cols - 1, y = (2 * i + 1.0) / _rows - 1;
            cells.push_back({rank(*this, layout, {i, j}, x, y) + disorder * random.unit(), {i, j}});
        }
    }
    // Stable, so cells of equal rank stay in reading order.
    std::ranges::stable_sort(cells, {}, &Ranked::rank);
    return cells;
}

std::vector<Cell> Sketch::order(Layout layout, Random& random) const {
    std::vector<Cell> order;
    // A little disorder varies the order among cells of nearly the same rank, without blurring the
    // layout.
    for (const Ranked& ranked : rankCells(layout, 0.05, random)) order.push_back(ranked.cell);
    return order;
}

// Takes whole groups of like rank, so a line isn't broken off halfway and count is only a target.
// The first group is taken whatever its size; after that the total may exceed count by 30 %. For a
// count of 10 and groups that end at 8, 12 and 16 cells, the limit is 13 and the figure has 12.
std::vector<Cell> Sketch::figure(Layout layout, int count, Random& random) const {
    const auto cells = rankCells(layout, layout == Layout::scattered ? 1 : 0, random);
    std::vector<Cell> figure;
    for (std::size_t first = 0, next; first < cells.size(); first = next) {
        next = first;
        while (next < cells.size() && cells[next].rank < cells[first].rank + SAME_RANK) ++next;
        const double size = static_cast<double>(next);
        if (!figure.empty() && size > 1.3 * count) break;
        for (std::size_t index = first; index < next; ++index) figure.push_back(cells[index].cell);
    }
    return figure;
}

// The same piece on its mirrored place: firecrackers turn with it.
OtherTileData Sketch::turned(const OtherTileData& piece, Cell cell) const {
    OtherTileData other = piece;
    other.i = cell.i;
    other.j = cell.j;
    // A piece that is its own mirror image keeps its direction. Without symmetry this always
    // applies.
    if (piece.tType != ItemType::firecracker || cell == Cell{piece.i, piece.j}) return other;
    const bool isAcross = piece.colorNum == FIRECRACKER_RIGHT || piece.colorNum == FIRECRACKER_LEFT;
    // A half turn reverses all directions, a left-right mirror only left and right, an upside-down
    // one only up and down. Subtracting from the sum of two opposite directions gives the other
    // one.
    const bool turns = _symmetry == Symmetry::turn || (_symmetry == Symmetry::leftRight) == isAcross;
    if (turns)
        other.colorNum = isAcross ? FIRECRACKER_RIGHT + FIRECRACKER_LEFT - piece.colorNum
                                  : FIRECRACKER_DOWN + FIRECRACKER_UP - piece.colorNum;
    return other;
}

// A gift may lie over pieces and locks, but not over another gift, a wall or a bomb. Other pieces
// need plain cells, where a gift is allowed unless the piece is a wall.
bool Sketch::fits(const OtherTileData& piece) const {
    for (int i = piece.i; i < piece.i + piece.rows(); ++i) {
        for (int j = piece.j; j < piece.j + piece.cols(); ++j) {
            const Ground& ground = at({i, j});
            const bool isFree =
                piece.tType == ItemType::gift ? !ground.hasGift && !ground.isWall && ground.bomb == 0 : isPlain({i, j});
            if (!ground.playable || !isFree || (isWallKind(piece.tType) && ground.hasGift)) return false;
        }
    }
    return true;
}

// Checks nothing, so callers that aren't sure of the place must ask fits before.
void Sketch::put(const OtherTileData& piece) {
    for (int i = piece.i; i < piece.i + piece.rows(); ++i) {
        for (int j = piece.j; j < piece.j + piece.cols(); ++j) {
            Ground& cell = ground({i, j});
            if (piece.tType == ItemType::gift) {
                cell.hasGift = true;
                // A gift brings at least one layer of snow; thicker snow stays as it is.
                cell.snow = std::max(cell.snow, 1);
                continue;
            }
            cell.hasPiece = true;
            // Drop-downs and fixed tiles don't count as fixed here.
            cell.isFixed = piece.tType != ItemType::dropDown && piece.tType != ItemType::fixedTile;
            cell.isWall = isWallKind(piece.tType);
        }
    }
    _pieces.push_back(piece);
}

// Places the piece and its mirror image, or neither: both are checked before the first is put.
// Returns how many were placed, 0 if one of them doesn't fit.
int Sketch::place(const OtherTileData& piece) {
    std::vector<Cell> cells = mirrored({piece.i, piece.j}, piece.rows(), piece.cols());
    // Drop-downs are doubled only from left to right; any other symmetry would move the second one
    // to another height.
    if (piece.tType == ItemType::dropDown && _symmetry != Symmetry::leftRight) cells.resize(1);
    for (std::size_t index = 0; index < cells.size(); ++index) {
        const OtherTileData other = turned(piece, cells[index]);
        // fits can't see this clash, as the first copy isn't on the ground yet. With 9 columns, a
        // piece 2 wide at column 3 has its image at column 4, and 1 < 2 means that they overlap.
        const bool overlaps = index > 0 && std::abs(cells[0].i - cells[1].i) < piece.rows() &&
                              std::abs(cells[0].j - cells[1].j) < piece.cols();
        if (overlaps || !fits(other)) return 0;
    }
    for (Cell cell : cells) put(turned(piece, cell));
    return static_cast<int>(cells.size());
}

// Replaces the layers and doesn't add to them.
void Sketch::setSnow(Cell cell, int layers) {
    for (Cell place : mirrored(cell))
        if (at(place).bomb == 0) ground(place).snow = layers;
}

// Cells that have a lock already aren't plain, so a second call leaves the first lock in place.
void Sketch::setLock(Cell cell, int lock) {
    for (Cell place : mirrored(cell))
        if (isPlain(place)) ground(place).lock = lock;
}

void Sketch::setBomb(Cell cell, int kind) {
    for (Cell place : mirrored(cell)) {
        // A bomb's cell has no snow of its own in the file.
        if (isPlain(place) && at(place).snow == 0) ground(place).bomb = kind;
    }
}

// Replaces the matrix and the pieces of the level, and leaves its other fields alone. Holes keep
// the 0 that assign gives them.
void Sketch::finish(LevelData& level) const {
    level.tileMatrix.assign(_rows, std::vector<int>(_cols));
    for (int i = 0; i < _rows; ++i) {
        for (int j = 0; j < _cols; ++j) {
            const Ground& cell = at({i, j});
            if (!cell.playable) continue;
            level.tileMatrix[i][j] =
                codeOf(cell.bomb > 0 ? LevelCell{true, 0, 0, cell.bomb}
                                     : LevelCell{true, cell.snow, cell.lock, LevelCell::RANDOM_COLOR});
        }
    }
    level.otherTilesData = _pieces;
    // As the editor writes them: piece by piece along the rows, gifts last.
    std::ranges::stable_sort(level.otherTilesData, {}, [](const OtherTileData& piece) {
        // false sorts before true, which puts the gifts after all other pieces.
        return std::tuple(piece.tType == ItemType::gift, piece.i, piece.j);
    });
}
