#include "levelmaker/Soundness.hpp"

#include "levelmaker/Sketch.hpp"
#include "rules/Board.hpp"
#include "rules/TileKind.hpp"
#include "rules/levels/LevelCheck.hpp"
#include "rules/levels/LevelsFile.hpp"
#include "rules/levels/TaskData.hpp"

#include <algorithm>
#include <map>
#include <set>

namespace {

constexpr int SMALLEST = 4; // rows and columns
constexpr int MOST_GOALS = 4;
constexpr int STARTS = 20;
constexpr int LAST_WITHOUT_FINALE = 3; // nobody collects more than the goals there

class Review {
public:
    Review(const LevelData& level) : _level(level) {}

    std::vector<std::string> run() {
        LevelData mended = _level;
        mendLevel(mended, _faults);
        if (!isPlayable(mended)) fault("not playable");
        if (_level.rowCount() < SMALLEST || _level.colCount() < SMALLEST) fault("board too small");
        checkColors();
        checkGoals();
        checkStars();
        checkGifts();
        checkDropDowns();
        checkSeats();
        checkFixedTiles();
        if (_faults.empty()) checkPlay();
        return _faults;
    }

private:
    void fault(const std::string& text) { _faults.push_back(text); }

    bool isInPlay(int color) const { return std::ranges::find(_level.colors, color) != _level.colors.end(); }

    int count(ItemType type) const {
        return static_cast<int>(std::ranges::count(_level.otherTilesData, type, &OtherTileData::tType));
    }

    void checkColors() {
        const std::set<int> colors(_level.colors.begin(), _level.colors.end());
        if (colors.size() < 4 || colors.size() > 6) fault("not 4 to 6 colours");
    }

    void checkGoals() {
        if (_level.elementTasks.empty()) fault("no colour goal");
        for (const ElementTask& task : _level.elementTasks)
            if (!isInPlay(task.colorNum) || task.count <= 0) fault("a colour goal that can't be met");
        if (getTasks(_level).size() > MOST_GOALS) fault("too many goals");
        const bool isEvent = _level.num >= LevelsFile::FIRST_EVENT_LEVEL;
        const bool hasCurrency = std::ranges::count(_level.elementTasks, int(TILE_STAR), &ElementTask::colorNum) > 0;
        if (isEvent && !hasCurrency) fault("an event level without its currency");
    }

    void checkStars() {
        const auto& percents = _level.percents;
        const bool isRising = percents[0] < percents[1] && percents[1] < percents[2];
        const bool endsWithGoals = _level.num <= LAST_WITHOUT_FINALE;
        if (!isRising || percents[0] > 100 || (endsWithGoals ? percents[2] > 100 : percents[2] <= 100))
            fault("stars that come too soon or never");
    }

    void checkGifts() {
        std::set<std::pair<int, int>> covered;
        std::map<std::pair<int, int>, bool> walls;
        for (const OtherTileData& piece : _level.otherTilesData)
            if (piece.tType == ItemType::candle || piece.tType == ItemType::snowmanPlace ||
                piece.tType == ItemType::propagator || piece.tType == ItemType::emptyTile)
                walls[{piece.i, piece.j}] = true;
        for (const OtherTileData& piece : _level.otherTilesData) {
            if (piece.tType != ItemType::gift) continue;
            int snow = 0;
            for (int i = piece.i; i < piece.i + piece.rows(); ++i) {
                for (int j = piece.j; j < piece.j + piece.cols(); ++j) {
                    snow += _level.cell(i, j).snow;
                    if (!covered.emplace(i, j).second) fault("gifts that overlap");
                    if (walls.contains({i, j})) fault("a gift under a piece that stays");
                }
            }
            if (snow == 0) fault("a gift without snow");
        }
    }

    void checkDropDowns() {
        if (count(ItemType::dropDown) + _level.dropDownCount == 0) return;
        const int last = _level.rowCount() - 1;
        bool hasExit = false;
        for (int j = 0; j < _level.colCount(); ++j) hasExit = hasExit || _level.cell(last, j).playable;
        if (!hasExit) fault("no way out for drop-downs");
        if (_level.dropDownCount > 0 && (_level.maxOnStage < 1 || _level.minMoves > _level.maxMoves))
            fault("drop-downs that never enter");
        for (const OtherTileData& piece : _level.otherTilesData)
            if (piece.tType == ItemType::dropDown && piece.i == last) fault("a drop-down that has already arrived");
    }

    void checkSeats() {
        const auto isTaken = [](const OtherTileData& piece) { return piece.hasSnowman; };
        const auto snowmen = std::ranges::count_if(_level.otherTilesData, isTaken);
        if (snowmen > 0 && count(ItemType::snowmanPlace) <= snowmen) fault("no free seat for a snowman");
    }

    void checkPlay() {
        const Sketch sketch(_level);
        if (sketch.unfedCount(true) > 0) fault("cells that new tiles can't get to");
        for (const OtherTileData& piece : _level.otherTilesData) {
            if (piece.tType == ItemType::fixedTile || piece.tType == ItemType::gift) continue;
            const bool isDropDown = piece.tType == ItemType::dropDown;
            if (isDropDown ? !sketch.canReachBottom({piece.i, piece.j}) : !sketch.hasMatchBeside(piece))
                fault("a piece that can't be reached in " + std::to_string(piece.i) + "," + std::to_string(piece.j));
        }
        // Chance fills the board: now and then it has to be shuffled at once, but not often.
        int stuck = 0;
        for (int seed = 1; seed <= STARTS; ++seed) stuck += Board(_level, seed).getSwaps().empty();
        if (stuck > STARTS / 10) fault("often no move at the start");
    }

    void checkFixedTiles() {
        std::map<std::pair<int, int>, int> colors;
        for (const OtherTileData& piece : _level.otherTilesData)
            if (piece.tType == ItemType::fixedTile) colors[{piece.i, piece.j}] = piece.colorNum;
        const auto colorAt = [&](int i, int j) {
            const auto found = colors.find({i, j});
            return found == colors.end() ? 0 : found->second;
        };
        for (const auto& [cell, color] : colors) {
            const auto [i, j] = cell;
            if ((colorAt(i, j + 1) == color && colorAt(i, j + 2) == color) ||
                (colorAt(i + 1, j) == color && colorAt(i + 2, j) == color))
                fault("three fixed tiles in a row");
        }
    }

    const LevelData& _level;
    std::vector<std::string> _faults;
};

} // namespace

std::vector<std::string> findFaults(const LevelData& level) {
    return Review(level).run();
}

std::vector<std::string> findFaults(const LevelsFile& file) {
    std::vector<std::string> faults;
    const auto checkLevel = [&](int num) {
        std::vector<std::string> problems;
        const auto level = file.getLevelByNum(num, problems);
        if (level)
            std::ranges::move(findFaults(*level), std::back_inserter(problems));
        else
            problems.push_back("missing");
        for (const std::string& problem : problems) faults.push_back(std::to_string(num) + ": " + problem);
    };
    for (int num = 1; num <= LevelsFile::LAST_MAP_LEVEL; ++num) checkLevel(num);
    for (int num = LevelsFile::FIRST_EVENT_LEVEL; num <= LevelsFile::LAST_EVENT_LEVEL; ++num) checkLevel(num);
    return faults;
}
