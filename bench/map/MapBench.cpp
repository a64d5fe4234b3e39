// What the map costs: at rest, and while a finger throws it on until thirty parts have passed by.

#include "../Frames.hpp"
#include "app/Application.hpp"
#include "player/AppData.hpp"
#include "screens/Ways.hpp"

namespace {

struct Map : PlayedGame {
    Map() {
        start();
        app().data().maxDoneLevel = 1000;
        app().data().stars.assign(AppData::LEVEL_COUNT, 3);
        Ways::toMap();
        game->answer("until rest");
    }
};

void mapAtRest(benchmark::State& state) {
    Map map;
    map.measure(state);
}
BENCHMARK(mapAtRest)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(600);

void thirtyPartsPassBy(benchmark::State& state) {
    constexpr int SWIPE = 14, SPEED = 70, START = 1000; // frames; pixels in a frame, from there on
    Map map;
    Stage& stage = map.game->main().stage();
    map.measure(state, [&](int frame) {
        const int step = frame % SWIPE;
        const double x = START - SPEED * step;
        step == 0 ? stage.press(0, x, 1200) : stage.move(0, x, 1200);
        if (step == SWIPE - 1) stage.release(0, x, 1200);
    });
}
BENCHMARK(thirtyPartsPassBy)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(650);

} // namespace
