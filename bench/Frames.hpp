#pragma once

// A game on a large phone, played frame by frame: what each costs the processor and how often it asks for memory. The
// renderer takes every call and fills nothing. Include it in one file of each program.

#include "Allocations.hpp"
#include "GameFolder.hpp"
#include "app/Launch.hpp"
#include "driver/Driver.hpp"
#include "platform/files/TemporaryFolder.hpp"
#include "platform/window/Window.hpp"

#include <benchmark/benchmark.h>
#include <cstdlib>

struct PlayedGame {
    void start(const std::filesystem::path& levels = {}) { // to the menu
        setenv("GALLIUM_NOOP", "1", 0);
        game = make<Driver>(Launch{.width = 1080,
                                   .height = 2340,
                                   .install = GAME_FOLDER,
                                   .data = folder,
                                   .levels = levels,
                                   .seed = 3,
                                   .isHidden = true},
                            dateOf("2026-04-01T12:00:00"));
        game->answer("until screen MainMenu");
        game->answer("answer 0"); // the privacy policy
        game->answer("run 1");
    }
    ~PlayedGame() {
        game.reset();
        Object::freeDestroyed();
    }

    static double seconds() {
        timespec time{};
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
    }

    void measure(benchmark::State& state, const std::function<void(int frame)>& touch = {}) {
        game->main().draw(); // which hands new pictures to the renderer
        const long before = allocations;
        long frames = 0, allocatingFrames = 0;
        double worst = 0;
        for (auto _ : state) {
            const long allocated = allocations;
            const double start = seconds();
            if (touch) touch(int(frames));
            game->main().step();
            game->main().draw();
            const double time = seconds() - start;
            state.SetIterationTime(time);
            worst = std::max(worst, time);
            ++frames;
            allocatingFrames += allocations != allocated;
        }
        state.counters["worstMs"] = worst * 1e3;
        state.counters["drawCalls"] = game->main().window().painter()->drawCalls();
        state.counters["allocationsPerFrame"] = double(allocations - before) / double(frames);
        state.counters["framesThatAllocate"] = double(allocatingFrames);
    }

    TemporaryFolder folder;
    Owned<Driver> game;
};
