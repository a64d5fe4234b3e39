/*
 * Builds one SVG picture with boards in a grid, each in a slot of nine by nine cells with its
 * caption below. drawSheet works out the slots, drawLevel centres a level in its slot and adds
 * pieces and caption, and Drawing collects the elements as text. SVG paints in the order of
 * writing, so whatever is drawn later covers what came before.
 */
#include "levelmaker/Sheet.hpp"

#include "rules/TileKind.hpp"

#include <algorithm>
#include <sstream>

namespace {

constexpr int CELL = 16;
constexpr int BOARD = 9 * CELL;
constexpr int GAP = 14;
// Room for two lines of text, whose baselines lie 9 and 18 below the board.
constexpr int CAPTION = 22;
constexpr int LINE = 32; // characters

struct Look {
    const char* color;
    std::string text;
};

Look lookOf(const OtherTileData& piece) {
    switch (piece.tType) {
    case ItemType::dropDown: return {"#ff9d2e", "D"};
    case ItemType::candle: return {"#ffe26b", "C"};
    case ItemType::bag: return {"#b06ad4", "B"};
    case ItemType::rock1: return {"#a9b0c6", "1"};
    case ItemType::rock2: return {"#949cb5", "2"};
    case ItemType::rock3: return {"#7f88a3", "3"};
    case ItemType::rock4: return {"#6a7390", "4"};
    case ItemType::rock5: return {"#555e7d", "5"};
    case ItemType::sock1:
    case ItemType::sock2:
    case ItemType::sock3: return {"#5f8ff0", std::to_string(piece.sockCount)};
    case ItemType::firecracker: {
        // Indexed by the distance from FIRECRACKER_RIGHT, so the four directions have to be
        // consecutive numbers in the order right, down, left, up.
        static constexpr const char* ARROWS[] = {"→", "↓", "←", "↑"};
        return {"#f0524f", ARROWS[piece.colorNum - FIRECRACKER_RIGHT]};
    }
    case ItemType::snowmanPlace: return {"#8fd6e8", piece.hasSnowman ? std::to_string(piece.sockCount) : "_"};
    case ItemType::propagator: return {"#2f7d4a", "P"};
    default: return {"#000000", "?"};
    }
}

class Drawing {
public:
    void rect(double x, double y, double width, double height, const char* fill, const char* more = "") {
        _out << "<rect x='" << x << "' y='" << y << "' width='" << width << "' height='" << height << "' fill='" << fill
             << "' " << more << "/>";
    }
    void text(double x, double y, double size, const std::string& text, const char* more = "") {
        _out << "<text x='" << x << "' y='" << y << "' font-size='" << size << "' " << more << ">" << text << "</text>";
    }
    std::string str() const { return _out.str(); }

private:
    std::ostringstream _out;
};

void drawCell(Drawing& drawing, const LevelCell& cell, double x, double y, bool isDark) {
    if (!cell.playable) return;
    drawing.rect(x, y, CELL, CELL, isDark ? "#8fce6a" : "#a5dd80");
    // One layer lets the ground shine through, more layers are solid white.
    if (cell.snow > 0) drawing.rect(x + 1, y + 1, CELL - 2, CELL - 2, "white", cell.snow > 1 ? "" : "opacity='0.6'");
    // Each lock adds a bar 2 high, 4 below the one before: at 3, 7 and 11 in a cell of 16.
    for (int bar = 0; bar < cell.lock; ++bar) drawing.rect(x + 2, y + 3 + 4 * bar, CELL - 4, 2, "#7a4a26");
    if (cell.startKind >= TILE_BOMB1) {
        drawing.rect(x + 3, y + 3, CELL - 6, CELL - 6, "#3b3350", "rx='5'");
        static constexpr const char* SIGNS[] = {"●", "✚", "★"};
        drawing.text(x + CELL / 2, y + 11, 9, SIGNS[cell.startKind - TILE_BOMB1], "fill='white' text-anchor='middle'");
    }
}

void drawLevel(Drawing& drawing, const SheetEntry& entry, double left, double top) {
    const LevelData& level = entry.level;
    // Half of the unused room goes on either side: 7 columns leave 2 cells, so the board starts 16
    // to the right.
    const double x = left + (9 - level.colCount()) * CELL / 2.0, y = top + (9 - level.rowCount()) * CELL / 2.0;
    for (int i = 0; i < level.rowCount(); ++i)
        for (int j = 0; j < level.colCount(); ++j)
            drawCell(drawing, level.cell(i, j), x + j * CELL, y + i * CELL, (i + j) % 2 == 1);
    for (const OtherTileData& piece : level.otherTilesData) {
        // The inset of 1.5 on each side keeps neighbours apart: a piece one cell wide is drawn 13
        // wide, one of two cells 29.
        const double pieceX = x + piece.j * CELL + 1.5, pieceY = y + piece.i * CELL + 1.5;
        const double width = piece.cols() * CELL - 3, height = piece.rows() * CELL - 3;
        // A gift is only a frame, so that pieces and snow within it stay visible.
        if (piece.tType == ItemType::gift) {
            drawing.rect(pieceX, pieceY, width, height, "none", "stroke='#e0218a' stroke-width='2' rx='2'");
        } else if (piece.tType != ItemType::fixedTile) {
            const Look look = lookOf(piece);
            drawing.rect(pieceX, pieceY, width, height, look.color, "rx='4' stroke='#333' stroke-width='0.6'");
            drawing.text(pieceX + width / 2, pieceY + height / 2 + 4, 10, look.text, "text-anchor='middle'");
        }
    }
    const std::string& caption = entry.caption;
    // Breaks at the last blank that leaves at most 32 characters before it. If there is none,
    // rfind gives npos and the whole caption stays on one line. The second line ends after 32
    // characters, and the rest is dropped.
    const std::size_t cut = caption.size() > LINE ? caption.rfind(' ', LINE) : caption.size();
    drawing.text(left, top + BOARD + 9, 8, caption.substr(0, cut));
    if (cut < caption.size()) drawing.text(left, top + BOARD + 18, 8, caption.substr(cut + 1, LINE));
}

} // namespace

std::string drawSheet(const std::vector<SheetEntry>& entries, int columns) {
    const int count = static_cast<int>(entries.size());
    const int width = GAP + columns * (BOARD + GAP);
    // Rounds the rows up: 8 boards in 6 columns need (8 + 5) / 6 = 2 rows, so the height is 14 + 2
    // * 180 = 374. columns must not be zero.
    const int height = GAP + (count + columns - 1) / columns * (BOARD + CAPTION + GAP);
    Drawing drawing;
    drawing.rect(0, 0, width, height, "#f7f3ea");
    for (int index = 0; index < count; ++index)
        drawLevel(drawing, entries[index], GAP + index % columns * (BOARD + GAP),
                  GAP + index / columns * (BOARD + CAPTION + GAP));
    std::ostringstream out;
    out << "<svg xmlns='http://www.w3.org/2000/svg' width='" << width << "' height='" << height
        << "' font-family='sans-serif'>" << drawing.str() << "</svg>\n";
    return out.str();
}
