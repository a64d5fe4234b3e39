// The game as a player starts it.

#include "app/Main.hpp"
#include "app/Launch.hpp"
#include "platform/files/Files.hpp"
#include "platform/window/Window.hpp"

#include <chrono>
#include <cstdio>

int main() {
    try {
        auto program = make<Main>(Launch{.install = Files::installFolder()});
        if (const auto& problem = program->window().rendererProblem(); !problem.empty())
            throw std::runtime_error("no window: " + problem);
        const auto start = std::chrono::steady_clock::now();
        while (!program->isOver())
            program->frame(std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
        if (!program->problem().empty()) return 1; // it has been told
    } catch (const std::exception& e) {
        std::fprintf(stderr, "Florim Vostrel can't go on: %s\n", e.what());
        return 1;
    }
    Object::freeDestroyed();
    return 0;
}
