// The processor's part of a frame: thousands of moving sprites of two atlases, stepped and handed to the renderer, which
// takes every call and fills nothing. Also events and tweens.

#include "../Allocations.hpp"
#include "platform/display/Image.hpp"
#include "platform/window/Window.hpp"

#include <benchmark/benchmark.h>
#include <cstdlib>

namespace {

TextureRef page(int size) {
    auto source = [size] { return Pixels{size, size, std::vector<std::uint8_t>(size_t(size) * size * 4, 255)}; };
    return Texture::whole(std::make_shared<TexturePage>(size, size, source));
}

struct Scene {
    Scene() {
        setenv("GALLIUM_NOOP", "1", 0);
        window = make<Window>(Window::Options{768, 1365, true, true, "bench"});
        stage = make<Stage>(768, 1365);
    }
    ~Scene() {
        stage = nullptr;
        window.reset();
        Object::freeDestroyed();
    }
    Owned<Window> window;
    Ref<Stage> stage;
};

void movingSprites(benchmark::State& state) {
    Scene scene;
    if (!scene.window->painter()) return state.SkipWithError(scene.window->rendererProblem().c_str());
    const TextureRef pages[2] = {page(64), page(32)};
    std::vector<Image*> sprites;
    for (int i = 0; i < state.range(0); ++i) {
        auto sprite = make<Image>(pages[i % 2]);
        sprite->setPosition(i * 37 % 768, i * 91 % 1365);
        sprites.push_back(sprite.get());
        scene.stage->addChild(sprite);
    }
    const auto frame = [&] {
        for (Image* sprite : sprites) sprite->setPosition(sprite->x() + 0.25, sprite->y() + 0.5);
        scene.stage->step();
        scene.stage->paint(*scene.window->painter());
    };
    frame();
    const long before = allocations;
    long frames = 0;
    for (auto _ : state) {
        frame();
        ++frames;
    }
    state.counters["drawCalls"] = scene.window->painter()->drawCalls();
    state.counters["allocationsPerFrame"] = double(allocations - before) / double(frames);
}
BENCHMARK(movingSprites)->Arg(1000)->Arg(10000)->Unit(benchmark::kMicrosecond);

struct Listener : Object {
    void hear() { ++heard; }
    long heard = 0;
};

void eventDispatch(benchmark::State& state) {
    auto sender = make<Listener>();
    auto listener = make<Listener>();
    EventSender<Listener> event(sender.get());
    event.addListener<&Listener::hear>(listener.get());
    for (auto _ : state) event.dispatch();
}
BENCHMARK(eventDispatch);

void tenThousandTweens(benchmark::State& state) {
    auto clock = make<Clock>();
    const TextureRef picture = page(8);
    std::vector<Ref<Image>> images;
    for (int i = 0; i < 10'000; ++i) {
        images.push_back(make<Image>(picture));
        clock->tween(images.back().get(), 1e6, Ease::outBack).moveTo(100, 200);
    }
    for (auto _ : state) clock->advanceTime(STEP);
}
BENCHMARK(tenThousandTweens)->Unit(benchmark::kMicrosecond);

} // namespace
