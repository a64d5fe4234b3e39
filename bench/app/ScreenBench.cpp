// What the player waits for in a running game: another screen, and the picture while the game is saved.

#include "../Frames.hpp"
#include "app/Application.hpp"
#include "platform/assets/AssetManager.hpp"
#include "platform/files/Records.hpp"
#include "player/AppData.hpp"
#include "screens/ScreenManager.hpp"
#include "screens/Ways.hpp"

namespace {

// From the tap until the gate has gone. A player waits for both: the time measured here, in which the machine works, and
// "gameSeconds", in which the gate moves.
void changeOfScreen(benchmark::State& state) {
    PlayedGame played;
    played.start();
    app().data().needShowStory = false;
    long steps = 0;
    for (auto _ : state) {
        bool isOpen = false;
        app().screens().onGateDestroyed.listenOnce(played.game.get(), [&] { isOpen = true; });
        const long before = played.game->main().clock().stepCount();
        app().screens().currentScreen()->name() == ScreenNames::MAIN_MENU ? Ways::toMap() : Ways::toMenu();
        while (!isOpen) {
            AssetManager::waitForFiles();
            played.game->main().step();
            played.game->main().draw();
        }
        steps += played.game->main().clock().stepCount() - before;
    }
    state.counters["gameSeconds"] = double(steps) * STEP / double(state.iterations());
}
BENCHMARK(changeOfScreen)->UseRealTime()->Unit(benchmark::kMillisecond)->Iterations(10);

// The picture's thread alone; the disk has its own.
void save(benchmark::State& state) {
    PlayedGame played;
    played.start();
    Records& records = played.game->main().records();
    for (auto _ : state) {
        app().data().diamondCount++;
        app().data().write();
        const double start = PlayedGame::seconds();
        records.step();
        state.SetIterationTime(PlayedGame::seconds() - start);
        records.wait();
    }
}
BENCHMARK(save)->UseManualTime()->Unit(benchmark::kMicrosecond)->Iterations(500);

} // namespace
