#include "rules/levels/LevelCheck.hpp"

#include "rules/TileKind.hpp"
#include "rules/levels/LevelData.hpp"
#include "rules/levels/TaskData.hpp"

#include <algorithm>
#include <bitset>
#include <set>

namespace {

constexpr int LAST_CODE = 18;
constexpr int PLAIN_CODE = 4;
constexpr std::size_t MIN_COLORS = 3; // with fewer, cascades need not end
constexpr int MAX_COUNT = 9999;       // of moves, goals, percents
constexpr int GIFT_SHAPES = 4;
constexpr std::array<double, 3> USUAL_PERCENTS{100, 125, 150};

class Check {
public:
    Check(LevelData& level, std::vector<std::string>& problems) : _level(level), _problems(problems) {}

    void run() {
        mendGrid();
        mendColors();
        mendNumbers();
        dropBadPieces();
        dropCoveredPieces();
    }

private:
    void report(const std::string& problem) {
        _problems.push_back("level " + std::to_string(_level.num) + ": " + problem);
    }

    void mendGrid() {
        if (_level.rowCount() > MAX_BOARD_SIZE || _level.colCount() > MAX_BOARD_SIZE) report("grid too large");
        if (_level.rowCount() > MAX_BOARD_SIZE) _level.tileMatrix.resize(MAX_BOARD_SIZE);
        const auto width = static_cast<std::size_t>(std::min(_level.colCount(), MAX_BOARD_SIZE));
        for (auto& row : _level.tileMatrix) {
            if (row.size() < width) report("rows of different lengths");
            row.resize(width);
            for (int& code : row) {
                if ((code >= 0 && code <= LAST_CODE) || isChocolate(code)) continue;
                report("unknown cell code " + std::to_string(code));
                code = code > 0 ? PLAIN_CODE : 0;
            }
        }
    }

    void mendColors() {
        if (std::erase_if(_level.colors, [](int color) { return !isColor(color); }) > 0) report("unknown colour");
        const auto isBad = [](const ElementTask& task) {
            return !(isColor(task.colorNum) || task.colorNum == TaskData::CHOCOLATE) || task.count < 0 ||
                   task.count > MAX_COUNT;
        };
        if (std::erase_if(_level.elementTasks, isBad) > 0) report("impossible colour goal");
    }

    void mendNumbers() {
        const auto isPercent = [](double percent) { return percent >= 0 && percent <= MAX_COUNT; };
        if (!std::ranges::all_of(_level.percents, isPercent)) {
            report("star percents are not three numbers");
            _level.percents = USUAL_PERCENTS;
        }
        _level.moves = std::min(_level.moves, MAX_COUNT);
        for (int* count : {&_level.dropDownCount, &_level.minMoves, &_level.maxMoves, &_level.maxOnStage})
            *count = std::clamp(*count, 0, MAX_COUNT);
        _level.maxMoves = std::max(_level.minMoves, _level.maxMoves);
    }

    template <class Visit> static void eachCell(const OtherTileData& piece, Visit visit) {
        for (int i = piece.i; i < piece.i + piece.rows(); ++i)
            for (int j = piece.j; j < piece.j + piece.cols(); ++j) visit(i, j);
    }

    void dropBadPieces() {
        std::erase_if(_level.otherTilesData, [this](const OtherTileData& piece) {
            const int number = piece.colorNum;
            bool isSound = true;
            if (piece.tType == ItemType::fixedTile) isSound = isColor(number);
            if (piece.tType == ItemType::firecracker) isSound = isFirecracker(number);
            if (piece.tType == ItemType::gift) isSound = number >= 1 && number <= GIFT_SHAPES;
            // Before any sum with i and j: they may be huge.
            isSound = isSound && _level.cell(piece.i, piece.j).playable;
            if (isSound) eachCell(piece, [&](int i, int j) { isSound = isSound && _level.cell(i, j).playable; });
            if (!isSound) report("impossible piece in " + std::to_string(piece.i) + "," + std::to_string(piece.j));
            return !isSound;
        });
        for (OtherTileData& piece : _level.otherTilesData) piece.sockCount = std::clamp(piece.sockCount, 0, MAX_COUNT);
    }

    // A later piece takes the place of an earlier one, which nobody could collect any more.
    void dropCoveredPieces() {
        std::bitset<MAX_BOARD_SIZE * MAX_BOARD_SIZE> taken;
        std::vector<OtherTileData> kept;
        for (auto piece = _level.otherTilesData.rbegin(); piece != _level.otherTilesData.rend(); ++piece) {
            if (piece->tType != ItemType::fixedTile && piece->tType != ItemType::gift) {
                bool isCovered = false;
                eachCell(*piece, [&](int i, int j) { isCovered = isCovered || taken[i * MAX_BOARD_SIZE + j]; });
                if (isCovered) {
                    report("two pieces in " + std::to_string(piece->i) + "," + std::to_string(piece->j));
                    continue;
                }
                eachCell(*piece, [&](int i, int j) { taken.set(i * MAX_BOARD_SIZE + j); });
            }
            kept.push_back(*piece);
        }
        std::ranges::reverse(kept);
        _level.otherTilesData = std::move(kept);
    }

    LevelData& _level;
    std::vector<std::string>& _problems;
};

} // namespace

void mendLevel(LevelData& level, std::vector<std::string>& problems) {
    Check(level, problems).run();
}

bool isPlayable(const LevelData& level) {
    const bool hasCells = std::ranges::any_of(
        level.tileMatrix, [](const auto& row) { return std::ranges::any_of(row, [](int code) { return code > 0; }); });
    const std::set<int> colors(level.colors.begin(), level.colors.end());
    return hasCells && level.moves > 0 && colors.size() >= MIN_COLORS;
}
