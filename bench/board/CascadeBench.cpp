// What a level costs the processor: a full board at rest, and one that two colour bombs clear among other bombs.
// The renderer takes every call and fills nothing.

#include "../Allocations.hpp"
#include "GameFolder.hpp"
#include "app/Launch.hpp"
#include "driver/Driver.hpp"
#include "platform/files/TemporaryFolder.hpp"
#include "platform/window/Window.hpp"
#include "play/GameLocation.hpp"

#include <benchmark/benchmark.h>
#include <cstdlib>
#include <fstream>

namespace {

// Nine by nine cells under snow, two colour bombs side by side, and bombs around them.
void writeLevel(const std::filesystem::path& file) {
    std::ofstream out(file);
    out << R"(<levels count="1"><level num="60" levelId="0" name="1" version="1" moveCount="99" colors="1,2,3,4" )"
           R"(percents="100,125,150" elementTasks="1:9999,2:9999" dropDownCount="0" minMoves="0" maxMoves="0" )"
           R"(maxOnStage="0">)";
    for (int i = 0; i < 9; ++i) {
        out << "<row>";
        for (int j = 0; j < 9; ++j) {
            const bool isPair = i == 4 && (j == 4 || j == 5), isBomb = i % 3 == 1 && j % 3 == 1;
            out << (isPair ? 18 : isBomb ? 16 + j / 3 % 2 : 5) << (j < 8 ? "," : "</row>");
        }
    }
    out << "</level></levels>";
}

struct Level {
    Level() {
        setenv("GALLIUM_NOOP", "1", 0);
        writeLevel(folder / "levels.xml");
        game = make<Driver>(Launch{.width = 1080,
                                   .height = 2340,
                                   .install = GAME_FOLDER,
                                   .data = folder,
                                   .levels = folder / "levels.xml",
                                   .seed = 3,
                                   .isHidden = true},
                            dateOf("2026-04-01T12:00:00"));
        game->answer("until screen MainMenu");
        game->answer("answer 0"); // the privacy policy
        game->answer("run 1");
        game->answer("level 60");
        game->answer("until rest");
    }
    ~Level() {
        game.reset();
        Object::freeDestroyed();
    }
    void frame() {
        game->main().step();
        game->main().draw();
    }
    TemporaryFolder folder;
    Owned<Driver> game;
};

double seconds() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
}

void measure(benchmark::State& state, Level& level) {
    loc()->board().setLog(nullptr); // only the driver writes one
    const long before = allocations;
    long frames = 0, allocatingFrames = 0;
    double worst = 0;
    for (auto _ : state) {
        const long allocated = allocations;
        const double start = seconds();
        level.frame();
        const double time = seconds() - start;
        state.SetIterationTime(time);
        worst = std::max(worst, time);
        ++frames;
        allocatingFrames += allocations != allocated;
    }
    state.counters["worstMs"] = worst * 1e3;
    state.counters["drawCalls"] = level.game->main().window().painter()->drawCalls();
    state.counters["allocationsPerFrame"] = double(allocations - before) / double(frames);
    state.counters["framesThatAllocate"] = double(allocatingFrames);
}

// Bombs breathe, and a hint appears once.
void boardAtRest(benchmark::State& state) {
    Level level;
    measure(state, level);
}
BENCHMARK(boardAtRest)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(600);

void cascade(benchmark::State& state) {
    Level level;
    if (level.game->answer("swap 4 4 4 5")["accepted"] == true)
        measure(state, level);
    else
        state.SkipWithError("the bombs weren't swapped");
}
BENCHMARK(cascade)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(600);

} // namespace
