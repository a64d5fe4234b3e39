// The running level, by cells and as data.

#include "app/Application.hpp"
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

GameLocation& level() {
    if (!loc()) throw std::runtime_error("no level is running");
    loc()->board().setLog(&boardLog);
    return *loc();
}

Cell readCell(std::istringstream& line) {
    const int row = int(number(line, "row")), column = int(number(line, "column"));
    return {row, column};
}

Point onScreen(Cell cell) {
    return Main::instance().root().localToGlobal(level().centreOnStage(cell));
}

// No swap, action, fall, refill or reshuffle; on the map nothing that glides, walks or opens; and no screen change.
bool isAtRest() {
    if (app().screens().gate()) return false;
    if (const auto* map = dynamic_cast<LevelPack*>(app().screens().currentScreen())) return map->isAtRest();
    if (const auto* garden = dynamic_cast<BuildEventLocationScreen*>(app().screens().currentScreen()))
        return garden->isAtRest();
    return loc() && loc()->board().isAtRest();
}

} // namespace

void Driver::addBoardCommands() {
    add("level", [this](auto& line) {
        awaitFirstScreen();
        if (!Ways::toLevel(GameModes::fromNum(int(number(line, "level")))))
            throw std::runtime_error("a screen change is under way");
        until(
            "the level", [] { return loc() && !app().screens().gate(); }, 20);
        boardLog.take();
        level();
        return Json::object();
    });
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
        for (int i = 1; i <= STEPS; ++i) {
            step();
            const Point finger = start + (end - start) * (double(i) / STEPS);
            stage.move(0, finger.x, finger.y);
        }
        stage.release(0, end.x, end.y);
        const bool isSwapping = level().state().isChangingProcess;
        const int moves = level().state().leftMoves;
        awaitAnswer();
        return Json{{"accepted", isSwapping && loc() && loc()->state().leftMoves != moves}};
    });
    add("tapcell", [this, awaitAnswer](auto& line) {
        const Point place = onScreen(readCell(line));
        _main->stage().press(0, place.x, place.y);
        const bool isAccepted = level().board().isTouched();
        run(0.05);
        _main->stage().release(0, place.x, place.y);
        awaitAnswer();
        return Json{{"accepted", isAccepted}};
    });
    add("board", [](auto&) { return Json(describeBoard(level().board())); });
    add("swaps", [](auto&) { return Json{{"swaps", describeSwaps(level().board())}}; });
    add("log", [](auto&) {
        level();
        return Json{{"log", boardLog.take()}};
    });
    addCondition("rest", [](auto&) { return isAtRest(); });
}
