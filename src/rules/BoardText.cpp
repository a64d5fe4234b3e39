/*
 * Writes a board as JSON or as rows of text, and reads a level from text. For reading, readLevel()
 * sets defaults and takes each line as a setting or as a row of cells; both write into the same
 * level, where the matrix holds the cells and a separate list holds the pieces with a kind of
 * their own. The level is checked as a whole at the end. Text that can't be understood as a
 * number, kind, goal or setting ends in std::invalid_argument, with the line added to the message.
 */
#include "rules/BoardText.hpp"

#include <algorithm>
#include <charconv>
#include <nlohmann/json.hpp>
#include <sstream>
#include <stdexcept>

using nlohmann::json;

json describeCell(Cell cell) {
    return {cell.i, cell.j};
}

namespace {

json describePiece(const Tile& tile) {
    json piece{{"cell", describeCell(tile.cell())}, {"kind", tile.tileNum}};
    const int kind = tile.tileNum;
    if (isRock(kind)) piece["left"] = tile.rockNum;
    if (isSock(kind)) piece["left"] = tile.startCount;
    // Here the rest is worked out from the hits made, while the rock and the sock above hold a
    // number that is passed on as it is.
    if (kind == RABBIT_HAT || isFirecracker(kind)) piece["left"] = Tile::HITS - tile.matchedCount;
    if (kind == SNOWMAN_PLACE) piece["guest"] = tile.hasSnowman;
    if (kind == SNOWMAN_PLACE && tile.hasSnowman) piece["left"] = tile.snowman.leftCount();
    if (kind == TILE_CANDLE) piece["lit"] = tile.isFired;
    if (kind == TILE_PROPAGATOR) piece["asleep"] = !tile.waitingForNewMinion;
    return piece;
}

int getHand(const BoardState& state) {
    // Gives the numbers that Board::takeBooster() uses: TILE_BOMB1 becomes 1, the mitten is 4, and
    // an empty hand is 0.
    return state.isTakenMitten ? 4 : state.takenBombNum > 0 ? state.takenBombNum - TILE_BOMB1 + 1 : 0;
}

int getKind(const BoardState& state, int i, int j) {
    const Tile* tile = state.tileMatrix.getValue(i, j);
    // 0 is a playable cell without a tile, -1 a cell that isn't playable. readCell() takes the
    // same two numbers.
    return tile ? tile->tileNum : state.isPlayable(i, j) ? 0 : -1;
}

} // namespace

json describeBoard(const Board& board) {
    const BoardState& state = board.state();
    json rows = json::array(), locks = json::array(), snow = json::array(), pieces = json::array();
    for (int i = 0; i < state.rowCount(); ++i) {
        json kindRow = json::array(), lockRow = json::array(), snowRow = json::array();
        for (int j = 0; j < state.colCount(); ++j) {
            const Tile* tile = state.tileMatrix.getValue(i, j);
            kindRow.push_back(getKind(state, i, j));
            lockRow.push_back(tile ? tile->lockNum : 0);
            snowRow.push_back(state.backMatrix.getValue(i, j).matchNum);
            // A piece can be found from more than one cell, so only the cell that it names as its
            // own lists it.
            if (tile && (tile->isFixed() || tile->isDropDown()) && tile->cell() == Cell{i, j})
                pieces.push_back(describePiece(*tile));
        }
        rows.push_back(std::move(kindRow));
        locks.push_back(std::move(lockRow));
        snow.push_back(std::move(snowRow));
    }
    json gifts = json::array(), goals = json::array(), hint = json::array();
    for (const Gift& gift : state.gifts)
        gifts.push_back({{"cell", {gift.i, gift.j}}, {"shape", gift.num}, {"free", gift.isWaitingForRemove}});
    for (const TaskCell& task : state.goals.taskCells) {
        goals.push_back({{"kind", task.colorNum},
                         {"need", task.goalCount},
                         {"have", task.grabbedDataCount},
                         {"shown", task.grabbedViewCount}});
    }
    for (Cell cell : state.hintPoints) hint.push_back(describeCell(cell));
    return {{"level", state.levelData.num},      {"phase", getPhaseName(board.phase())},
            {"rest", board.isAtRest()},          {"actions", board.getActionNames()},
            {"rows", std::move(rows)},           {"locks", std::move(locks)},
            {"snow", std::move(snow)},           {"pieces", std::move(pieces)},
            {"gifts", std::move(gifts)},         {"goals", std::move(goals)},
            {"moves", state.leftMoves},          {"made", state.doneMoveCount()},
            {"score", state.levelScore},         {"stars", state.goals.starCount},
            {"hint", std::move(hint)},           {"hand", getHand(state)},
            {"reshuffles", state.shufflingCount}};
}

json describeSwaps(const Board& board) {
    json swaps = json::array();
    // Both elements are arrays that begin with a number, so the pair becomes an array and not a
    // JSON object.
    for (const auto& [from, to] : board.getSwaps()) swaps.push_back({describeCell(from), describeCell(to)});
    return swaps;
}

std::string drawBoard(const BoardState& state) {
    std::string text;
    for (int i = 0; i < state.rowCount(); ++i) {
        for (int j = 0; j < state.colCount(); ++j) {
            // A tile of kind 3 with lock level 1 on two layers of snow is written as 3+1~2, with
            // the marks that readCell() knows. The count of a piece, which follows = there, isn't
            // written.
            std::string cell = std::to_string(getKind(state, i, j));
            if (const Tile* tile = state.tileMatrix.getValue(i, j); tile && tile->lockNum > 0)
                cell += "+" + std::to_string(tile->lockNum);
            if (const int snow = state.backMatrix.getValue(i, j).matchNum) cell += "~" + std::to_string(snow);
            if (j > 0) text += ' ';
            text += cell;
        }
        text += '\n';
    }
    return text;
}

namespace {

int readNumber(const std::string& text) {
    int number = 0;
    const char* end = text.data() + text.size();
    const auto [rest, error] = std::from_chars(text.data(), end, number);
    // The number has to fill the whole text: 12x stops before the end, while an empty text or one
    // too large for an int reports an error.
    if (error != std::errc{} || rest != end) throw std::invalid_argument("no number: " + text);
    return number;
}

std::vector<int> readNumbers(std::istream& line, char separator) {
    std::vector<int> numbers;
    // Spaces before a number are skipped, so "1, 2" is read well, but "1 ,2" throws because the
    // space stays with the 1. A comma at the very end adds nothing, and an empty line gives an
    // empty list.
    for (std::string piece; std::getline(line >> std::ws, piece, separator);) numbers.push_back(readNumber(piece));
    return numbers;
}

ItemType getItemType(int kind) {
    // Plain tiles and bombs share one type, and so do the firecrackers. For the rest the position
    // in ITEM_TYPES is the type itself, so that table must keep the order of ItemType.
    if (kind <= TILE_BOMB3) return ItemType::fixedTile;
    if (isFirecracker(kind)) return ItemType::firecracker;
    const auto* type = std::ranges::find(ITEM_TYPES, kind, &ItemTypeData::kind);
    if (type == std::end(ITEM_TYPES)) throw std::invalid_argument("no such kind: " + std::to_string(kind));
    return ItemType(type - std::begin(ITEM_TYPES));
}

int readCell(std::string text, LevelData& level, Cell place) {
    const auto cut = [&](char mark) {
        const auto at = text.find(mark);
        if (at == std::string::npos) return 0;
        const int number = readNumber(text.substr(at + 1));
        text.resize(at);
        return number;
    };
    // Each cut takes everything behind its mark, so the cuts run from the last mark to the first.
    // 3+1~2 gives snow 2, then lock 1, and leaves 3. Written as 3~2+1 it throws, because "2+1" is
    // no number. A missing mark counts as 0.
    const int count = cut('=');
    const int snow = cut('~');
    const int lock = cut('+');
    if (text == "?") return codeOf({true, snow, lock, LevelCell::RANDOM_COLOR});
    const int kind = readNumber(text);
    // A cell out of play loses its snow and lock; the empty cell below keeps its snow.
    if (kind < 0) return 0;
    if (kind == 0) return codeOf({true, snow, 0, 0});
    if (isBomb(kind) && lock > 0) throw std::invalid_argument("a bomb can't be locked");
    // The code of the cell can't name the kind here, so even a plain colour goes into the list of
    // pieces with its place, and the matrix gets a random colour.
    OtherTileData item{getItemType(kind), place.i, place.j, kind, count};
    // For a snowman's seat the count also tells whether a guest is there: without =, or with =0,
    // it is empty.
    item.hasSnowman = kind == SNOWMAN_PLACE && count > 0;
    level.otherTilesData.push_back(item);
    return codeOf({true, snow, lock, LevelCell::RANDOM_COLOR});
}

void readSetting(const std::string& name, std::istream& line, TextLevel& text) {
    LevelData& level = text.level;
    if (name == "moves") {
        line >> level.moves;
    } else if (name == "num") {
        line >> level.num;
    } else if (name == "colors") {
        level.colors = readNumbers(line, ',');
    } else if (name == "refill") {
        text.options.fixedFallingTiles = readNumbers(line, ',');
    } else if (name == "percents") {
        const auto percents = readNumbers(line, ',');
        // Surplus values are dropped and missing ones keep their default: "percents 80,90" gives
        // 80, 90 and 150.
        std::copy_n(percents.begin(), std::min(percents.size(), level.percents.size()), level.percents.begin());
    } else if (name == "goals") {
        // Replaces the default goal, and the goals of an earlier such line too.
        level.elementTasks.clear();
        for (std::string goal; std::getline(line >> std::ws, goal, ',');) {
            const auto colon = goal.find(':');
            if (colon == std::string::npos) throw std::invalid_argument("no goal: " + goal);
            // 3:20 asks for 20 of kind 3.
            level.elementTasks.push_back({readNumber(goal.substr(0, colon)), readNumber(goal.substr(colon + 1))});
        }
    } else if (name == "dropdowns") {
        line >> level.dropDownCount >> level.minMoves >> level.maxMoves >> level.maxOnStage;
    } else if (name == "gift") {
        // Its numbers are parted by spaces, not commas. Each such line adds another gift.
        OtherTileData gift{ItemType::gift};
        line >> gift.i >> gift.j >> gift.colorNum >> gift.sockCount;
        level.otherTilesData.push_back(gift);
    } else {
        throw std::invalid_argument("unknown: " + name);
    }
}

void expectSound(const LevelData& level) {
    for (const auto& row : level.tileMatrix) {
        if (row.size() != level.tileMatrix.front().size()) throw std::invalid_argument("rows of different length");
    }
    // Checked before the game draws from the list: "colors" with nothing behind it leaves it
    // empty.
    if (level.colors.empty() || !std::all_of(level.colors.begin(), level.colors.end(), isColor))
        throw std::invalid_argument("no colours from 1 to 7");
    for (const OtherTileData& piece : level.otherTilesData) {
        // A piece is placed by its top left cell, so one of two rows at row 3 ends at row 4. Gifts
        // are let through whatever their place.
        const int bottom = piece.i + piece.rows() - 1, right = piece.j + piece.cols() - 1;
        if (piece.tType != ItemType::gift && !level.cell(bottom, right).playable)
            throw std::invalid_argument("a piece beyond the edge");
    }
}

} // namespace

TextLevel readLevel(std::string_view text) {
    TextLevel result;
    LevelData& level = result.level;
    // The defaults come first, so that bare rows already make a level and a setting replaces only
    // what it names.
    level.num = 100;
    level.moves = 25;
    level.colors = {1, 2, 3, 4, 5};
    level.percents = {100, 125, 150};
    level.elementTasks = {{TILE_BOW, 999}};
    std::istringstream lines{std::string(text)};
    for (std::string line; std::getline(lines, line);) {
        std::istringstream words(line);
        std::string word;
        if (!(words >> word)) continue;
        try {
            // A cell begins with a digit, a minus or a question mark, so a letter can only be a
            // setting. The cast is needed because isalpha() is undefined for negative characters.
            if (std::isalpha(static_cast<unsigned char>(word.front()))) {
                readSetting(word, words, result);
                continue;
            }
            std::vector<int> row;
            // The row joins the matrix only after its last cell, so the row count is still the
            // index of this row, and the size of the row is the column. Settings may therefore
            // stand between rows.
            do row.push_back(readCell(word, level, {level.rowCount(), int(row.size())}));
            while (words >> word);
            level.tileMatrix.push_back(std::move(row));
        } catch (const std::invalid_argument& error) {
            throw std::invalid_argument(std::string(error.what()) + " in line \"" + line + "\"");
        }
    }
    // Waits for the last line, since colours and pieces may come before or after the rows they are
    // checked with.
    expectSound(level);
    return result;
}
