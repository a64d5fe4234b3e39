// The running level, by cells and as data.

#include "app/Application.hpp"
#include "devtools/editor/EditorLocation.hpp"
#include "devtools/editor/EditorScreen.hpp"
#include "devtools/editor/LevelWorkshop.hpp"
#include "driver/Driver.hpp"
#include "garden/BuildEventLocationScreen.hpp"
#include "map/LevelPack.hpp"
#include "play/GameLocation.hpp"
#include "play/GameModes.hpp"
#include "player/AppData.hpp"
#include "rules/BoardLog.hpp"
#include "rules/BoardText.hpp"
#include "screens/ScreenManager.hpp"
#include "screens/Ways.hpp"

namespace {

BoardLog boardLog; // of the running level, since its first command

// Attaches the log each time, so a level gets it with the first command that comes through here.
// Throws if no level runs, which spares the commands a check of their own.
GameLocation& level() {
    if (!loc()) throw std::runtime_error("no level is running");
    loc()->board().setLog(&boardLog);
    return *loc();
}

Cell readCell(std::istringstream& line) {
    // Both readings move the stream on, so the row must come first in the line and here.
    const int row = int(number(line, "row")), column = int(number(line, "column"));
    return {row, column};
}

// Null on any other screen, so it also serves as the test for being in the editor.
const EditorScreen* editor() {
    return dynamic_cast<const EditorScreen*>(app().screens().currentScreen());
}

Point onScreen(Cell cell) {
    // In the editor the place comes from the drawing, and no level need run; elsewhere level()
    // throws without one.
    const Point place = editor() ? editor()->location().centreOnStage(cell) : level().centreOnStage(cell);
    return Main::instance().root().localToGlobal(place);
}

// In the words of describeBoard(), as far as they fit what doesn't move.
Json describe(const EditingLevelData& drawing) {
    const LevelData& level = drawing.level;
    Json rows = Json::array(), locks = Json::array(), snow = Json::array(), pieces = Json::array(),
         gifts = Json::array(), goals = Json::array();
    for (int i = 0; i < level.rowCount(); ++i) {
        Json kindRow = Json::array(), lockRow = Json::array(), snowRow = Json::array();
        for (int j = 0; j < level.colCount(); ++j) {
            const LevelCell ground = level.cell(i, j);
            // A cell out of play is told by -1 here; its lock and snow are listed all the same, so
            // the three tables keep one shape.
            kindRow.push_back(ground.playable ? drawing.kindAt({i, j}) : -1);
            lockRow.push_back(ground.lock);
            snowRow.push_back(ground.snow);
        }
        rows.push_back(std::move(kindRow));
        locks.push_back(std::move(lockRow));
        snow.push_back(std::move(snowRow));
    }
    // A piece is listed once, by its own cell, even if it covers several.
    for (const OtherTileData& item : level.otherTilesData) {
        if (item.tType == ItemType::gift)
            gifts.push_back({{"cell", {item.i, item.j}}, {"shape", item.colorNum}, {"turn", item.sockCount}});
        else
            pieces.push_back({{"cell", {item.i, item.j}}, {"kind", item.kind()}, {"left", item.sockCount}});
    }
    // A colour with nothing asked for is no goal and is left out.
    for (const ElementTask& task : level.elementTasks)
        if (task.count > 0) goals.push_back({{"kind", task.colorNum}, {"need", task.count}});
    return {{"level", level.num},        {"phase", "drawing"},        {"rows", std::move(rows)},
            {"locks", std::move(locks)}, {"snow", std::move(snow)},   {"pieces", std::move(pieces)},
            {"gifts", std::move(gifts)}, {"goals", std::move(goals)}, {"moves", level.moves}};
}

// No swap, action, fall, refill or reshuffle; on the map nothing that glides, walks or opens; and no screen change.
bool isAtRest() {
    // Comes first, since during a screen change the answer is no, whatever the screen itself would
    // say.
    if (app().screens().gate()) return false;
    if (const auto* map = dynamic_cast<LevelPack*>(app().screens().currentScreen())) return map->isAtRest();
    if (const auto* garden = dynamic_cast<BuildEventLocationScreen*>(app().screens().currentScreen()))
        return garden->isAtRest();
    // On the remaining screens only a running level can be at rest; without one the answer is no.
    return loc() && loc()->board().isAtRest();
}

} // namespace

void Driver::addBoardCommands() {
    add("level", [this](auto& line) {
        awaitFirstScreen();
        // A false result means that the change wasn't begun, so waiting for the level would be in
        // vain.
        if (!Ways::toLevel(GameModes::fromNum(int(number(line, "level")))))
            throw std::runtime_error("a screen change is under way");
        until(
            "the level", [] { return loc() && !app().screens().gate(); }, 20);
        // Emptied before level() attaches it to the new board, so that nothing from an earlier
        // level is reported.
        boardLog.take();
        level();
        return Json::object();
    });
    // Also ends when the level has gone, and at once in the editor if none is running.
    const auto awaitAnswer = [this] {
        until(
            "the answer", [] { return !loc() || !loc()->state().isChangingProcess; }, 2);
    };
    add("swap", [this, awaitAnswer](auto& line) {
        const Cell from = readCell(line), to = readCell(line);
        const Point start = onScreen(from), end = onScreen(to);
        Stage& stage = _main->stage();
        constexpr int STEPS = 4;
        stage.press(0, start.x, start.y);
        // The finger moves in quarters with a step of the game before each, so that it sees a drag
        // and not a jump: from x 100 to 180 it passes 120, 140 and 160.
        for (int i = 1; i <= STEPS; ++i) {
            step();
            const Point finger = start + (end - start) * (double(i) / STEPS);
            stage.move(0, finger.x, finger.y);
        }
        stage.release(0, end.x, end.y);
        // Both are read right after the release, before the waiting, as the answer may change
        // them.
        const bool isSwapping = level().state().isChangingProcess;
        const int moves = level().state().leftMoves;
        awaitAnswer();
        // Accepted means that a process began and the moves left have changed since. A swap that
        // costs no move counts as refused, and so does one after which the level is gone.
        return Json{{"accepted", isSwapping && loc() && loc()->state().leftMoves != moves}};
    });
    add("tapcell", [this, awaitAnswer](auto& line) {
        const Point place = onScreen(readCell(line));
        _main->stage().press(0, place.x, place.y);
        // Must be asked while the finger is down. In the editor every tap counts as accepted.
        const bool isAccepted = editor() || level().board().isTouched();
        run(0.05);
        _main->stage().release(0, place.x, place.y);
        awaitAnswer();
        return Json{{"accepted", isAccepted}};
    });
    add("board", [](auto&) {
        // The editor is asked first, because level() would throw where only a drawing is open.
        return editor() ? describe(LevelWorkshop::instance().drawing()) : Json(describeBoard(level().board()));
    });
    add("swaps", [](auto&) { return Json{{"swaps", describeSwaps(level().board())}}; });
    add("log", [](auto&) {
        // Called for its effects: it throws without a level and attaches the log if no command has
        // yet.
        level();
        return Json{{"log", boardLog.take()}};
    });
    addCondition("rest", [](auto&) { return isAtRest(); });
}
