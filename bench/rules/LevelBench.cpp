// Whole levels a second, played by somebody who takes any swap that he sees: the level maker needs thousands of games.

#include "base/Random.hpp"
#include "rules/BoardText.hpp"

#include <benchmark/benchmark.h>

#include <thread>

namespace {

const char* const PLAIN = "goals 1:999\n"
                          "? ? ? ? ? ? ? ?\n? ? ? ? ? ? ? ?\n? ? ? ? ? ? ? ?\n? ? ? ? ? ? ? ?\n"
                          "? ? ? ? ? ? ? ?\n? ? ? ? ? ? ? ?\n? ? ? ? ? ? ? ?\n? ? ? ? ? ? ? ?\n";
const char* const FULL = "goals 1:999\ndropdowns 3 5 10 1\ngift 5 3 2 1\n"
                         "-1 ? ? 21 ? ? ? ? -1\n? ? ? ? ? ? ? ? ?\n? 27 ? ? ? ? ? 27 ?\n? ? ?+1 ? 37 ? ?+1 ? ?\n"
                         "24 ? ? ? ? ? ? ? 33\n? ? ? ?~1 ?~1 ? ? ? ?\n? 28=10 ? ?~1 ?~1 ? ? 22 ?\n"
                         "? ? ? ? ? ? ? ? ?\n36=3 ? ? ? ? ? ? ? 36\n";

void playLevel(const TextLevel& level, std::uint64_t seed) {
    Random random(seed);
    Board board(level.level, seed, {}, level.options);
    const auto rest = [&] {
        do board.step();
        while (!board.isAtRest());
    };
    for (rest(); board.phase() == Phase::play; rest()) {
        const auto swaps = board.getSwaps();
        if (swaps.empty()) break;
        const auto& [from, to] = swaps[random.below(int(swaps.size()))];
        board.swap(from, to);
    }
    benchmark::DoNotOptimize(board.state().levelScore);
}

void play(benchmark::State& state, const char* text) {
    const TextLevel level = readLevel(text);
    std::uint64_t seed = 1000000 * std::uint64_t(state.thread_index() + 1);
    for (auto _ : state) playLevel(level, ++seed);
    state.SetItemsProcessed(state.iterations());
}

const int CORES = int(std::thread::hardware_concurrency());

} // namespace

BENCHMARK_CAPTURE(play, plain, PLAIN)->Threads(1)->Threads(CORES)->UseRealTime()->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(play, full, FULL)->Threads(1)->Threads(CORES)->UseRealTime()->Unit(benchmark::kMicrosecond);
