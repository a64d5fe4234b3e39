// What a level costs: a full board at rest, and one that two colour bombs clear among other bombs.

#include "../Frames.hpp"
#include "play/GameLocation.hpp"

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

struct Level : PlayedGame {
    Level() {
        writeLevel(folder / "level.xml");
        start(folder / "level.xml");
        game->answer("level 60");
        game->answer("until rest");
        game->answer("run 2"); // by then its music has begun
    }
    void measure(benchmark::State& state) {
        loc()->board().setLog(nullptr); // only the driver writes one
        PlayedGame::measure(state);
    }
};

// Bombs breathe, and a hint appears once.
void boardAtRest(benchmark::State& state) {
    Level level;
    level.measure(state);
}
BENCHMARK(boardAtRest)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(600);

void cascade(benchmark::State& state) {
    Level level;
    if (level.game->answer("swap 4 4 4 5")["accepted"] == true)
        level.measure(state);
    else
        state.SkipWithError("the bombs weren't swapped");
}
BENCHMARK(cascade)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(600);

} // namespace
