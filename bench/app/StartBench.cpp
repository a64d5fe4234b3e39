// How much of the processor and of the memory a start to the main menu takes.

#include "GameFolder.hpp"
#include "app/Launch.hpp"
#include "driver/Driver.hpp"
#include "platform/files/TemporaryFolder.hpp"

#include <benchmark/benchmark.h>
#include <ctime>
#include <fstream>
#include <unistd.h>

namespace {

double processorSeconds() { // of all threads
    timespec time{};
    clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &time);
    return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
}

double megabytes() { // resident, of this program alone
    std::ifstream file("/proc/self/statm");
    long all = 0, resident = 0, shared = 0;
    file >> all >> resident >> shared;
    return double(resident - shared) * double(sysconf(_SC_PAGESIZE)) / 1e6;
}

void StartToMenu(benchmark::State& state, int width, int height) {
    const TemporaryFolder folder;
    double memory = 0;
    for (auto _ : state) {
        const double begin = processorSeconds();
        auto game = make<Driver>(
            Launch{.width = width, .height = height, .install = GAME_FOLDER, .data = folder, .isHidden = true},
            dateOf("2026-04-01T12:00:00"));
        const Json answer = game->answer("until screen MainMenu");
        state.SetIterationTime(processorSeconds() - begin);
        if (!answer["ok"]) state.SkipWithError(answer.dump().c_str());
        memory = megabytes();
        game.reset();
        Object::freeDestroyed();
    }
    state.counters["MB on the menu"] = memory;
}

BENCHMARK_CAPTURE(StartToMenu, phone, 1080, 2340)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(3);
BENCHMARK_CAPTURE(StartToMenu, small, 768, 1365)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(3);

} // namespace
